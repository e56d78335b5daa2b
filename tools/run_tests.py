"""Runs the test programs of a build folder side by side and closes with one line: N passed, N failed."""
import concurrent.futures
import json
import os
import pathlib
import subprocess
import sys
import tempfile

build = pathlib.Path(sys.argv[1])
names = sys.argv[2:]


def chosen(program):
    """The filter for one program: all of it when its room was named, else the tests whose names fit."""
    room = program.name.removeprefix("test_")
    if not names or room in names:
        return "*"
    return ":".join(f"*{name}*" for name in names)


def run(program):
    with tempfile.TemporaryDirectory() as folder:
        report = pathlib.Path(folder) / "report.json"
        environment = dict(os.environ, SDL_VIDEODRIVER="dummy", SDL_AUDIODRIVER="dummy", XDG_DATA_HOME=folder)
        command = [str(program.resolve()), f"--gtest_filter={chosen(program)}", f"--gtest_output=json:{report}"]
        try:
            result = subprocess.run(command, env=environment, capture_output=True, text=True, errors="replace",
                                    timeout=1800)
            output, code = result.stdout + result.stderr, result.returncode
        except subprocess.TimeoutExpired as late:
            output, code = f"{program.name} did not end in time\n{(late.stdout or b'').decode(errors='replace')}", 1
        if not report.exists():  # crashed: everything up to there is lost, so the run counts as one failure
            return program.name, 0, 1, output
        totals = json.loads(report.read_text())
        failed = totals["failures"] + totals.get("errors", 0)
        return program.name, totals["tests"] - failed, max(failed, 1 if code else 0), output


programs = sorted(path for path in build.glob("test_*") if os.access(path, os.X_OK) and path.is_file())
passed = failed = 0
with concurrent.futures.ThreadPoolExecutor(os.cpu_count()) as pool:
    for name, good, bad, output in pool.map(run, programs):
        passed, failed = passed + good, failed + bad
        if bad:
            print(f"==== {name}\n{output[-20000:]}")
        elif good:
            print(f"{name}: {good}")
print(f"{passed} passed, {failed} failed")
sys.exit(1 if failed or not passed else 0)
