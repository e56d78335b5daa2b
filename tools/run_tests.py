"""Runs the test programs of a build folder, the journeys and the check of the rooms side by side, and closes
with one line: N passed, N failed. With --targets it only says what must be built for the names it is given. The
journeys of tests/journeys/long/ take many minutes: they run only when their names are given. Those of
tests/journeys/shared/ are steps that others play."""
import concurrent.futures
import json
import os
import pathlib
import re
import shutil
import signal
import subprocess
import sys
import tempfile
import threading

build = pathlib.Path(sys.argv[1])
names = [word for word in sys.argv[2:] if word != "--targets"]
TEST = re.compile(r"^TEST(?:_[FP])?\((\w+), *(\w+)\)", re.M)
CLOCK = os.environ.get("CLOCK", "morning")  # the game's time when a journey begins, like "2028-02-29 23:50"
WHIMS = os.environ.get("WHIMS", "")  # habits of other servers that the practice server takes on, like "mute"
STALLS = os.environ.get("STALLS", "")  # after this many clicks, the connection of a journey for one player stalls
EXPECTED = re.compile("HTTP 404|silent|TcpConnect|背包没有数据")  # errors that a server may well cause
TIMED_OUT = 124  # exit code of a program whose time was over
groups = set()  # process groups of the programs that are running
is_interrupted = threading.Event()


def chosen(program):
    """Returns the filter for one program: all of it when its room was named, else the tests whose names fit."""
    room = program.name.removeprefix("test_")
    if not names or room in names:
        return "*"
    return ":".join(f"*{name}*" for name in names)


def has_tests(room, names):
    """Returns whether a named test may stand in tests/ROOM."""
    return not names or room.name in names or any(
        name in f"{suite}.{test}" for file in room.rglob("*.cpp") for suite, test in TEST.findall(file.read_text())
        for name in names)


def is_chosen(journey, names):
    title = journey.name.split(".")[0]
    if journey.parent.name == "long":
        return title in names
    return not names or "journeys" in names or any(name in title for name in names)


def run_to_end(command, environment, patience):
    """Runs a program; returns what it says, and its exit code. All that the program has started ends with it, at the
    latest when its time is over."""
    with tempfile.TemporaryFile() as output:
        program = subprocess.Popen(command, env=environment, stdin=subprocess.DEVNULL, stdout=output, stderr=output,
                                   start_new_session=True)
        groups.add(program.pid)
        late = ""
        try:
            program.wait(0 if is_interrupted.is_set() else patience)
        except subprocess.TimeoutExpired:
            late = f"\n{pathlib.Path(command[0]).name} did not end in time\n"
        finally:
            end_group(program.pid)
            program.wait()
        output.seek(0)
        return output.read().decode(errors="replace") + late, TIMED_OUT if late else program.returncode


def end_group(group):
    groups.discard(group)
    try:
        os.killpg(group, signal.SIGKILL)
    except ProcessLookupError:  # the whole group has ended already
        pass


def run(program):
    """Runs a test program. After a crash it starts again, and goes on with the tests that have not run yet;
    not so when its time was over."""
    begun, passed, failed, crashes = [], 0, 0, ""
    with tempfile.TemporaryDirectory() as folder:
        report = pathlib.Path(folder) / "report.json"
        environment = dict(os.environ, SDL_VIDEODRIVER="dummy", SDL_AUDIODRIVER="dummy", XDG_DATA_HOME=folder)
        while True:
            command = [str(program.resolve()), f"--gtest_filter={chosen(program)}-{':'.join(begun)}",
                       f"--gtest_output=json:{report}"]
            output, code = run_to_end(command, environment, 1800)
            if report.exists():
                break
            start, *tests = output.split("[ RUN      ] ")  # what each test says, from its name on
            bad = [test for test in tests if "[       OK ] " not in test]
            begun += [test.split()[0] for test in tests]
            passed, failed = passed + len(tests) - len(bad), failed + max(len(bad), 1)
            crashes += "\n".join([*(bad or [start, *tests][-1:]), f"{program.name} crashed (exit {code}) in the last of",
                                  *(test.split()[0] for test in bad), ""])
            if not tests or code == TIMED_OUT or is_interrupted.is_set():
                return program.name, passed, failed, crashes
        totals = json.loads(report.read_text())
        wrong = totals["failures"] + totals.get("errors", 0)
        return program.name, passed + totals["tests"] - wrong, failed + max(wrong, 1 if code else 0), output + crashes


def play(journey):
    """Plays a journey with the whole client on a new device, against a practice server of its own; a pair of files is
    played by two. A folder of the journey's name holds what the server has for installed clients. Where a child's
    finger plays or the line stands still, the server keeps pace and has the same chance each time, so that the game is
    always the same."""
    name, files = journey
    steps = files[0].read_text()
    stalls = ["--stalls", STALLS] if STALLS and len(files) == 1 and "\nserver stall" not in steps else []
    is_restless = bool(stalls or re.search("^(fiddle|server stall)", steps, re.M))
    extra = ["--pace", *stalls] if is_restless else []
    folder = build.resolve() / "journeys" / name
    shutil.rmtree(folder, ignore_errors=True)
    folder.mkdir(parents=True)
    with open(folder / "practice.log", "w") as log:
        updates = files[0].resolve().parent / name
        server = subprocess.Popen([build.resolve() / "practice", "--port", "0", "--clock", CLOCK, "--whims", WHIMS,
                                   *(["--seed", "1"] if is_restless else []),
                                   *(["--update", updates] if updates.is_dir() else [])],
                                  cwd=folder, stdout=subprocess.PIPE, stderr=log, text=True)
    try:
        address = server.stdout.readline().strip()
        with concurrent.futures.ThreadPoolExecutor(len(files)) as players:
            failures = list(players.map(lambda file: play_one(file, folder, address, extra), files))
    finally:
        server.terminate()
        server.wait()
    told = [line for failure in failures for line in failure]
    return f"journey {name}", 0 if told else 1, 1 if told else 0, "\n".join(told + [f"pictures and logs: {folder}"])


def play_one(file, folder, address, extra):
    """Plays one file, and returns what went wrong, line by line; in a game that keeps pace every error counts."""
    device = folder / f"{file.stem}-device"
    device.mkdir()
    environment = dict(os.environ, SDL_VIDEODRIVER="dummy", SDL_AUDIODRIVER="dummy", XDG_DATA_HOME=str(device),
                       XDG_CACHE_HOME=str(device / "cache"))
    command = [build / "client", "--headless", "--server", address, "--journey", file, "--pictures", folder,
               *extra]
    patience = 3600 if file.parent.name == "long" else 600
    output, code = run_to_end(command, environment, patience)
    (folder / f"{file.stem}.log").write_text(output)
    errors = [line for line in output.splitlines() if "[error]" in line and not EXPECTED.search(line)]
    if extra and errors:
        return errors
    if not code:
        return []
    return [line for line in output.splitlines() if f"journey {file.stem}: line" in line] or output.splitlines()[-20:]


def arrows():
    result = subprocess.run([sys.executable, "tools/check_arrows.py"], capture_output=True, text=True)
    return "arrows between rooms", 1 - result.returncode, result.returncode, result.stdout


rooms = [room for room in sorted(pathlib.Path("tests").iterdir())
         if room.name not in ("support", "journeys") and room.is_dir()]
played = [path for path in sorted(pathlib.Path("tests/journeys").rglob("*.txt")) if path.parent.name != "shared"]
for name in names:
    if not any(has_tests(room, [name]) for room in rooms) and not any(is_chosen(path, [name]) for path in played):
        sys.exit(f"No room, test or journey is called {name}.")
programs = [build / f"test_{room.name}" for room in rooms if has_tests(room, names)]
journeys = {}  # a journey's files: NAME.txt, or NAME.a.txt and NAME.b.txt
for path in played:
    if is_chosen(path, names):
        journeys.setdefault(path.name.split(".")[0], []).append(path)
if "--targets" in sys.argv:
    print("products", *(program.name for program in programs), *(["client", "practice"] if journeys else []))
    sys.exit(0)
passed = failed = 0
signal.signal(signal.SIGTERM, signal.default_int_handler)
with concurrent.futures.ThreadPoolExecutor(len(os.sched_getaffinity(0))) as pool:
    running = [pool.submit(play, journey) for journey in journeys.items()] + [pool.submit(run, program) for program in programs]
    running += [pool.submit(arrows)] if not names else []
    try:
        for task in running:
            name, good, bad, output = task.result()
            passed, failed = passed + good, failed + bad
            if bad:
                print(f"==== {name}\n{output[-20000:]}")
            elif good:
                print(f"{name}: {good}")
    except KeyboardInterrupt:
        is_interrupted.set()
        pool.shutdown(wait=False, cancel_futures=True)
        for group in list(groups):
            end_group(group)
        raise
print(f"{passed} passed, {failed} failed")
sys.exit(1 if failed or not passed else 0)
