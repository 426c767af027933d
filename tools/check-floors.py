#!/usr/bin/env python3
"""Finds includes that point up the house. The order of the floors is the list `house` in CMakeLists.txt.

./test runs this: such an include compiles, and often links too.
"""
import re
import sys
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
HOUSE = re.search(r"set\(house ([^)]*)\)", (ROOT / "CMakeLists.txt").read_text("utf-8"))[1].split()


def faults_of(path):
    floor = path.relative_to(ROOT / "src").parts[0]
    if floor not in HOUSE:
        yield f"1: {floor} is no floor; CMakeLists.txt lists them"
        return
    for number, line in enumerate(path.read_text("utf-8").splitlines(), 1):
        included = re.match(r'\s*#\s*include\s*(?:"([^"]*)"|<([^>]*)>)', line)
        if not included:
            continue
        used = (included[1] or included[2]).split("/")[0]
        if used in HOUSE[HOUSE.index(floor) + 1:]:
            yield f"{number}: {floor} can't use {used}, which stands above it; tell it by an Event, or ask through an interface"
        elif included[1] and (used not in HOUSE or ".." in included[1]):
            yield f'{number}: name "{included[1]}" by its path from src/'


faults = [f"{path.relative_to(ROOT)}:{fault}"
          for path in sorted([*ROOT.glob("src/**/*.h"), *ROOT.glob("src/**/*.cpp")]) for fault in faults_of(path)]
print(*faults, sep="\n", end="\n" if faults else "")
sys.exit(bool(faults))
