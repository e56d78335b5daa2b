"""Measures what the client costs in the town: python3 tools/measure.py [--window] [--log] [BUILD-FOLDER]

Logs in as a new player on a practice server of its own and prints how long it took to the first window, what the frames
up to the town cost, the memory there, what one core does while the player stands there with a window open, and how
memory grows over an hour of town, played 60 times as fast, in which the window closes and opens again every minute.
The journey ten_runs tells what dungeon runs leave in memory."""
import argparse
import os
import pathlib
import re
import subprocess
import sys
import tempfile
import time

NEW_PLAYER = pathlib.Path(__file__).parents[1] / "tests/journeys/shared/new_player.txt"
LOGIN = f"""speed 1
wait PrivacyWnd
sleep 0.1 # login
play {NEW_PLAYER.resolve()} hero 阿雾
sleep 2
frames "the way into the town"
"""
TOWN = """
sleep 5
click Button_Setting
wait SettingWnd
sleep 2
sleep 20 # idle
speed 60
"""
MINUTES = "".join(f"""sleep 58 # minute {minute}
click SettingWnd/Button_Cloese
gone SettingWnd
click Button_Setting
wait SettingWnd
frames "minute {minute}"
""" for minute in range(1, 61)) + "sleep 0.1 # end\n"

TICKS = os.sysconf("SC_CLK_TCK")

parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
parser.add_argument("build", nargs="?", default="build", type=pathlib.Path, metavar="BUILD-FOLDER")
parser.add_argument("--window", action="store_true",
                    help="draw to a real screen (Xvfb does) and leave out the hour; else a frame is the same work, unseen")
parser.add_argument("--log", action="store_true", help="show the client's log, too")
options = parser.parse_args()


def memory(process):
    """Returns the megabytes that are the process's own, and these with those of its files."""
    text = pathlib.Path(f"/proc/{process}/status").read_text()
    anonymous, file = (int(re.search(rf"{name}:\s+(\d+)", text)[1]) / 1024 for name in ("RssAnon", "RssFile"))
    return anonymous, anonymous + file


def seconds_busy(process):
    fields = pathlib.Path(f"/proc/{process}/stat").read_text().rsplit(")", 1)[1].split()
    return (int(fields[11]) + int(fields[12])) / TICKS


def main():
    drawn, build = options.window, options.build.resolve()
    with tempfile.TemporaryDirectory() as folder:
        journey = pathlib.Path(folder) / "hour.txt"
        journey.write_text(LOGIN + TOWN + ("" if drawn else MINUTES))
        environment = dict(os.environ, SDL_AUDIODRIVER="dummy", XDG_DATA_HOME=folder)
        server = subprocess.Popen([build / "practice", "--port", "0"], cwd=folder, stdout=subprocess.PIPE,
                                  stderr=subprocess.DEVNULL, text=True)
        command = [build / "client", "--server", server.stdout.readline().strip(), "--journey", journey, "--pictures",
                   folder] + ([] if drawn else ["--headless"])
        client = subprocess.Popen(command, cwd=folder, env=environment, stdout=subprocess.PIPE,
                                  stderr=subprocess.STDOUT, text=True, errors="replace")
        try:
            return watch(client)
        finally:
            client.kill()
            server.kill()


def watch(client):
    started = time.monotonic()
    busy = last = None
    for line in client.stdout:
        if options.log:
            print(line, end="")
        if "the way into the town: " in line:
            print(line.split("] ", 2)[-1], end="")
        if "journey hour: " not in line:
            continue
        now, step = time.monotonic(), line.split("journey hour: ", 1)[1].strip()
        if step.endswith("# login"):
            print(f"first window after {now - started:.2f} s, {seconds_busy(client.pid):.2f} s of them busy")
        elif step == "click Button_Setting" and not busy:
            print("town: {:.0f} MB own, {:.0f} MB with the program's file".format(*memory(client.pid)))
        elif step.endswith("# idle"):
            busy, last = seconds_busy(client.pid), now
        elif step == "speed 60":
            print(f"idle with a window open: {(seconds_busy(client.pid) - busy) / (now - last):.1%} of one core", flush=True)
            last = now
        elif re.search(r"# (minute \d*[1-2]|end)$", step):
            print(f"{step.split('# ')[1]}: {memory(client.pid)[0]:.1f} MB, after {now - last:.0f} s", flush=True)
    return client.wait()


sys.exit(main())
