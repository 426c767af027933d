#!/usr/bin/env python3
"""Checks ./play and tools/build.sh: ./test runs it.

In a tiny project of their own they have to cope with what happens on players' machines.
"""
import os
import shlex
import shutil
import signal
import subprocess
import sys
import tempfile
import time
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
PROJECT = """
cmake_minimum_required(VERSION 3.25)
project(Tiny NONE)
set(game ${CMAKE_BINARY_DIR}/bin/campus)
add_custom_command(OUTPUT part.o DEPENDS ${CMAKE_SOURCE_DIR}/source ${CMAKE_SOURCE_DIR}/part.cpp VERBATIM
    COMMAND sh -c "mkdir busy && sleep $(cat '${CMAKE_SOURCE_DIR}/source') && rmdir busy"
    COMMAND ccache clang++-19 -c ${CMAKE_SOURCE_DIR}/part.cpp)
add_custom_command(OUTPUT ${game} DEPENDS part.o VERBATIM
    COMMAND sh -c "test -s part.o && mkdir -p bin && cp '${CMAKE_SOURCE_DIR}/game' bin/campus")
add_custom_target(campus-program DEPENDS ${game})
add_custom_target(sounds)
"""
faults = []


def expect(holds, what, output=""):
    if not holds:
        faults.append(what)
        print(f"{what}\n{output}".strip(), flush=True)


def play(folder, **options):
    return subprocess.Popen([folder / "play"], stdout=subprocess.PIPE, stderr=subprocess.STDOUT, text=True, **options)


def expect_game(process, what):
    output = process.communicate()[0]
    expect(process.returncode == 0 and "played" in output, what, output)
    return output


def with_tools(folder, tools):
    """The environment of a machine that has these scripts in place of its own tools."""
    folder.mkdir(exist_ok=True)
    for name, script in tools.items():
        (folder / name).write_text(f"#!/bin/sh\n{script}\n")
        (folder / name).chmod(0o755)
    return {**os.environ, "PATH": f"{folder}:{os.environ['PATH']}"}


def check_builds(folder):
    both = [play(folder), play(folder)]
    for process in both:
        expect_game(process, "Two at once don't both start.")
    output = expect_game(play(folder), "A finished build doesn't start.")
    expect("Preparing" not in output, "A finished build is prepared anew.", output)

    build = folder / "build/play"
    for name, text in [("part.o", ""), ("build.ninja", ""), ("bin/campus", ""), ("build.ninja", "half a li"),
                       ("build.ninja", "\0" * 4096)]:
        (build / name).write_text(text)
        expect_game(play(folder), f"The game stops for good over a {name} with {text[:9]!r}.")

    (build / "part.o").unlink()
    expect_game(play(folder, env={**os.environ, "CCACHE_DIR": "/dev/null/none"}),
                "A compiler cache that can't be written stops the game.")

    newer = with_tools(folder / "newer", {"clang++-19": f'exec {shutil.which("clang++-19")} "$@"'})
    output = expect_game(play(folder, env=newer), "A newer compiler doesn't build.")
    expect("Preparing" in output, "A newer compiler is given headers that only the older one can read.", output)

    (folder / "source").write_text("60")
    process = play(folder, start_new_session=True)
    while not (build / "busy").exists() and process.poll() is None:
        time.sleep(0.01)
    if process.poll() is None:
        os.killpg(process.pid, signal.SIGINT)
    output = process.communicate()[0]
    expect(process.returncode == 130 and "failed" not in output, "Ctrl-C passes for a failure.", output)
    shutil.rmtree(build / "busy", ignore_errors=True)
    (folder / "source").write_text("0")

    # The source is newer than the game, which can't be built any more.
    other = {"user": 65534, "group": 65534, "extra_groups": []} if os.getuid() == 0 else {}
    for path in [folder, *folder.rglob("*")]:
        path.chmod(0o555)
    expect_game(play(folder, **other), "A game of another user doesn't start.")
    for path in [folder, *folder.rglob("*")]:
        path.chmod(0o755)


def run_functions(folder, script, **options):
    words = ["bash", "-c", f'root={shlex.quote(str(folder))}; source "$root/tools/build.sh"; {script}']
    return subprocess.run(words, stdout=subprocess.PIPE, stderr=subprocess.STDOUT, text=True, **options)


def check_reasons(folder):
    output = run_functions(folder, "build play absent-tests").stdout
    expect("absent-tests" in output, "A target that doesn't exist isn't named.", output)
    output = run_functions(folder, 'here=$root; root="$root [old]"; source "$here/tools/build.sh"').stdout
    expect("rename" in output, "Nobody says in which folders nothing can be built.", output)


def check_installing(folder):
    """No package is installed here, and apt-get update fails, as it does if only one source of many is gone."""
    environment = with_tools(folder / "bare", {
        "dpkg-query": "", "sudo": 'exec "$@"', "apt-get": '[ "$1" = install ] && echo "$@" >&2'})
    done = run_functions(folder, "packages=no-such-package; install_missing", env=environment)
    expect(done.returncode == 0 and "--no-install-recommends no-such-package" in done.stdout,
           "One dead package source keeps all packages away.", done.stdout)

    with_tools(folder / "bare", {"apt-get": "exit 1"})
    expect_game(play(folder, env=environment), "A game that is built doesn't start without all packages.")
    (folder / "part.cpp").write_text("#include <gone>")
    expect_game(play(folder, env=environment), "A game that was built needs packages that can't be had.")


def main():
    signal.signal(signal.SIGINT, signal.default_int_handler)  # a shell's background job ignores it, and so would ./play
    with tempfile.TemporaryDirectory(prefix="a$b (c) ") as temporary:
        folder = Path(temporary)
        (folder / "tools").mkdir()
        shutil.copy(ROOT / "play", folder)
        shutil.copy(ROOT / "tools/build.sh", folder / "tools")
        (folder / "CMakeLists.txt").write_text(PROJECT)
        (folder / "source").write_text("0.2")
        (folder / "part.cpp").write_text("int part;")
        (folder / "game").write_text("#!/bin/sh\necho played\n")
        (folder / "game").chmod(0o755)
        check_builds(folder)
        check_reasons(folder)
        check_installing(folder)
    return 1 if faults else 0


if __name__ == "__main__":
    sys.exit(main())
