"""Lets a child's finger loose on the whole client (src/engine/journey/Finger.h).

  python3 tools/fiddle.py 1-40 [--minutes 5] [--from tower] [--whims slow+stern] [--players 3]
  python3 tools/fiddle.py 17 --shorten

Each number is a game of its own: the first steps of one of tests/journeys, then the finger; without --whims the server
has some by chance (practice/Whims.h). Every kind of error is shown once, with its game. --shorten plays a game again with
ever fewer steps and leaves the journey that still shows its last error, with a picture, in build/fiddle/."""
import argparse
import concurrent.futures
import os
import pathlib
import random
import re
import shutil
import subprocess

BUILD = pathlib.Path("build").resolve()
JOURNEYS = pathlib.Path("tests/journeys").resolve()
WHIMS = ["slow", "stern", "late", "bare", "terse", "zero", "busy", "twice", "shaky", "mute", "stall"]
EXPECTED = re.compile("HTTP 404|silent|TcpConnect|空值")  # errors that a server may well cause
UNTOLD = ("#", "picture", "sheet", "frames", "memory")

parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
parser.add_argument("games", help="a number, or two with a dash")
parser.add_argument("--minutes", type=float, default=5)
parser.add_argument("--from", dest="start", default="", help="part of a journey's name")
parser.add_argument("--whims")
parser.add_argument("--players", type=int, default=3, help="side by side")
parser.add_argument("--shorten", action="store_true")
options = parser.parse_args()


def beginning(game):
    """Returns the first steps of some journey that one player plays, and of the server's whims."""
    chance = random.Random(game)

    def fits(file):
        text = file.read_text()
        return ("." not in file.stem and options.start in file.stem and not file.with_suffix("").is_dir()
                and "new_player" in text and "server silent" not in text and "\nfiddle " not in text)

    files = sorted(filter(fits, JOURNEYS.glob("*.txt")))
    file = chance.choice(files)
    steps = [re.sub(r"^play (\S+)", lambda play: f"play {JOURNEYS / play[1]}", line)
             for line in file.read_text().splitlines() if line and not line.startswith(UNTOLD)]
    whims = options.whims if options.whims is not None else "+".join(chance.sample(WHIMS, chance.randint(0, 2)))
    steps = steps[:chance.randint(1, len(steps))]
    fixed = "+".join(whim for whim in ("terse", "zero", "mute") if whim in whims)  # with these whims no step fails
    entered = next((at + 1 for at, line in enumerate(steps) if "new_player" in line), len(steps))
    return steps[:entered] + [f"server whims:{fixed}"] + steps[entered:] + [f"server whims:{whims}"]


def play(name, steps):
    """Plays the steps, and returns the lines that the client logged, its end included. Server and client keep one pace
    and have the same chance each time, so a game can be played again."""
    folder = BUILD / "fiddle" / name
    shutil.rmtree(folder, ignore_errors=True)
    folder.mkdir(parents=True)
    journey = folder / "game.txt"
    journey.write_text("\n".join(steps) + "\n")
    environment = dict(os.environ, SDL_VIDEODRIVER="dummy", SDL_AUDIODRIVER="dummy", XDG_DATA_HOME=str(folder),
                       XDG_CACHE_HOME=str(folder / "cache"))
    with open(folder / "practice.log", "w") as log:
        server = subprocess.Popen([BUILD / "practice", "--port", "0", "--clock", "morning", "--seed", "1"], cwd=folder, stdout=subprocess.PIPE, stderr=log,
                                  text=True)
    try:
        address = server.stdout.readline().strip()
        client = subprocess.run([BUILD / "client", "--headless", "--pace", "--server", address, "--journey", journey,
                                 "--pictures", folder], env=environment, capture_output=True, text=True,
                                errors="replace", timeout=3600)
    finally:
        server.terminate()
        server.wait()
    (folder / "client.log").write_text(client.stdout + client.stderr)
    end = [f"[error] the client ended with {client.returncode}"] if client.returncode not in (0, 1) else []
    return (client.stdout + client.stderr).splitlines() + end


def errors(lines):
    """Returns what went wrong, without the numbers that differ from game to game."""
    told = [re.sub(r"journey \w+: line.*?: ", "", line.split("[error] ")[1]) for line in lines if "[error] " in line]
    return [re.sub(r"\d{3,}", "N", error) for error in told if not EXPECTED.search(error)]


def fiddle(game):
    return game, errors(play(str(game), beginning(game) + [f"fiddle {options.minutes * 60:g} {game}"]))


def shorten(game):
    """Leaves steps out, first many at once, as long as the same error comes."""
    first, log = beginning(game), play(str(game), beginning(game) + [f"fiddle {options.minutes * 60:g} {game}"])
    if not errors(log):
        return print(f"{game}: nothing went wrong this time")
    error = errors(log)[-1]
    is_stuck = "finger" in error or "touch" in error  # this error comes only after a minute in which nothing changed
    last = max(number for number, line in enumerate(log) if errors([line]) == [error])
    start = next(number for number, line in enumerate(log) if ": fiddle " in line)
    steps = [line.split("journey game: ")[1] for line in log[start + 1:last] if "[info] journey game: " in line]
    rest = ["fiddle 62"] if is_stuck else ["sleep 3", "picture shown.png"]

    def shows(some):
        return error in errors(play(f"{game}-short", first + some + rest))

    if not shows(steps):
        return print(f"{game}: {error}\n  does not come again by the same steps")
    size = len(steps) // 2
    while size:
        at = 0
        while at < len(steps):
            fewer = steps[:at] + steps[at + size:]
            if shows(fewer):
                steps = fewer
            else:
                at += size
        size //= 2
    shows(steps)
    print(f"{game}: {error}\n  after {len(steps)} steps: build/fiddle/{game}-short/game.txt")


numbers = [int(number) for number in options.games.split("-")]
games = range(numbers[0], numbers[-1] + 1)
known = set()
with concurrent.futures.ThreadPoolExecutor(options.players) as players:
    if options.shorten:
        list(players.map(shorten, games))
    else:
        for game, told in players.map(fiddle, games):
            for error in told:
                if error not in known:
                    print(f"{game}: {error}", flush=True)
                known.add(error)
