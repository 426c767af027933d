#!/usr/bin/env python3
"""Finds routines that g++ 12 miscompiles. Sound are only `co_await F(a, b);` and `x = co_await F(a, b);`.

An await inside a condition, or braces or `?:` inside an await, crashes or frees twice without a warning: name the
value in a statement of its own. ./test runs this.
"""
import re
import sys
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent

BLOCK = re.compile(r'(\)|;|\{|\}|:|\belse|\bdo|\btry|\bconst|\bnoexcept|\bmutable|\boverride|->\s*[\w:<>]+|^|\b(struct|class|namespace|enum|union)\b[^;{}()=]*)\s*$')
BY_REFERENCE = re.compile(r'\[\s*((&\s*\w*|this)\s*,?\s*)*\]\s*\{[^{}]*\}')
BEFORE = re.compile(r'^\s*((if|for|while)\s*\((?:(?!co_await)[^()]|\([^()]*\))*\)|else\b|do\b|case [^:]*:|default:|\w+:(?!:))\s*')
SOUND = re.compile(r'\s*(\(void\)\s*|[^=?{}]*[^=?{}!<>]=\s*)?co_await\b((?!co_await|&&|\|\||[?{}]|\[\s*[\w=]).)*$', re.S)
DEFAULT = re.compile(r'\b(Routine|Result<.*>)\s+[\w:]+\(.*=[^,]*\{', re.S)

def statements(text):
    """Splits at ; and at the braces of blocks. The braces of objects stay in their statement."""
    start, open = 0, []
    for i, c in enumerate(text):
        if c == '(': open.append(c)
        elif c == ')' and open: open.pop()
        elif c == '{':
            open.append('block' if BLOCK.search(text[max(0, i - 60):i]) else 'object')
            if open[-1] == 'block': yield start, text[start:i]; start = i + 1
        elif c == '}' and open and open.pop() == 'block' or c == ';' and 'object' not in open and '(' not in open[-1:]:
            yield start, text[start:i]; start = i + 1

found = 0
for path in sorted(file for pattern in ('src/**/*.cpp', 'src/**/*.h', 'tests/**/*.cpp', 'tests/**/*.h') for file in ROOT.glob(pattern)):
    text = path.read_text('utf-8')
    if not re.search(r'co_await|Routine|Result<', text): continue
    text = re.sub(r'//[^\n]*|^[ \t]*#.*', '', text, flags=re.M)
    text = re.sub(r'"(\\.|[^"\\\n])*"', '""', text)
    for at, s in statements(text):
        bare = BY_REFERENCE.sub('', s)
        while BEFORE.search(bare): bare = BEFORE.sub('', bare)
        if DEFAULT.search(s) or re.search(r'\bco_await\b', s) and not SOUND.match(bare):
            found += 1
            print(f'{path.relative_to(ROOT)}:{text.count(chr(10), 0, at + len(s) - len(s.lstrip())) + 1}: g++ 12 would miscompile this: {" ".join(s.split())[:100]}')
sys.exit(found > 0)
