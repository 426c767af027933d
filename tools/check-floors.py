#!/usr/bin/env python3
"""Finds includes that point up the house. Two lists in CMakeLists.txt give the order: `house` that of the floors, and
`campus` that of the features in src/campus/.

./test runs this: such an include compiles, and often links too.
"""
import re
import sys
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent


def places(name):
    """The place of each folder in the list. Those in quotes share one."""
    folders = re.search(rf"set\({name} ([^)]*)\)", (ROOT / "CMakeLists.txt").read_text("utf-8"))[1]
    groups = re.findall(r'"[^"]*"|[^\s"]+', folders)
    return {folder: place for place, group in enumerate(groups) for folder in group.strip('"').split()}


HOUSE, CAMPUS = places("house"), places("campus")


def feature_of(path):
    """None outside src/campus/, and for what all its tests share."""
    return path[1] if path[0] == "campus" and len(path) > 2 else None


def faults_of(path):
    user = path.relative_to(ROOT / "src").parts
    for order, folder in ((HOUSE, user[0]), (CAMPUS, feature_of(user))):
        if folder and folder not in order:
            yield f"1: {folder} has no place in the house; give it one in CMakeLists.txt"
            return
    for number, line in enumerate(path.read_text("utf-8").splitlines(), 1):
        included = re.match(r'\s*#\s*include\s*(?:"([^"]*)"|<([^>]*)>)', line)
        if not included:
            continue
        used = (included[1] or included[2]).split("/")
        if included[1] and (used[0] not in HOUSE or ".." in used):
            yield f'{number}: name "{included[1]}" by its path from src/'
        for order, above, below in ((HOUSE, used[0], user[0]), (CAMPUS, feature_of(used), feature_of(user))):
            if below and order.get(above, 0) > order[below]:
                yield (f"{number}: {below} can't use {above}, which stands above it; "
                       "tell it by an Event, or ask through an interface")


faults = [f"{path.relative_to(ROOT)}:{fault}"
          for path in sorted([*ROOT.glob("src/**/*.h"), *ROOT.glob("src/**/*.cpp")]) for fault in faults_of(path)]
print(*faults, sep="\n", end="\n" if faults else "")
sys.exit(bool(faults))
