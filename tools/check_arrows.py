"""Checks which files of src/ include which rooms. Rooms stand on floors: a file may include its own room, those below,
and neighbours of the features' floor. Features use each other's controllers and events, never each other's windows,
except to derive from them: OpenWindow opens windows by name. The engine's folders stand on floors of their own; files
beside the folders are below them all. The practice server includes nothing above rules: what both reckon by stands
there."""
import pathlib
import re
import sys

FLOORS = [["engine"], ["startup"], ["framework"], ["protocol", "tables"], ["clock"], ["rules"], ["ui"], ["world"],
          ["login", "battle", "scenes", "features"], ["element"]]
FLOOR = {room: height for height, rooms in enumerate(FLOORS) for room in rooms}
NEIGHBOURS_MEET = FLOOR["features"]
ENGINE = {folder: height for height, folder in
          enumerate([None, "draw", "templates", "world", "ui", "system", "journey"])}


def feature(path):
    """Returns what a player would call one thing: a folder of features, or another room of the same floor."""
    return tuple(path[:2] if path[0] == "features" else path[:1])


def derives(file, window):
    """Returns whether the classes of a file, or of the header beside it, are built on this window."""
    texts = [part.read_text() for part in (file, file.with_suffix(".h")) if part.exists()]
    return any(re.search(rf"public {window}\b", text) for text in texts)


def allowed(room, other):
    return room == other or FLOOR[other] < FLOOR[room] or FLOOR[other] == FLOOR[room] == NEIGHBOURS_MEET


def folder_of(path):
    """Returns the engine's folder that a file stands in; path holds the file's parts from "engine" on."""
    return path[1] if len(path) > 2 else None


def without_floor(place, table, name):
    """Returns a line for each folder of a place that the table with this name lacks."""
    return [f"{folder}/ has no floor yet: add it to {name} in tools/check_arrows.py"
            for folder in sorted(pathlib.Path(place).iterdir()) if folder.is_dir() and folder.name not in table]


if new := without_floor("src", FLOOR, "FLOORS") + without_floor("src/engine", ENGINE, "ENGINE"):
    print("\n".join(new))
    sys.exit(1)
wrong = []
for file in sorted(pathlib.Path("src").rglob("*.*")):
    room = file.parts[1]
    if room not in FLOOR or file.suffix not in (".h", ".cpp"):
        continue
    for line, path in re.findall(r'^(#include "([^"]+)")', file.read_text(), re.M):
        other = path.split("/")
        bad = other[0] in FLOOR and not allowed(room, other[0])
        if room == other[0] == "engine":
            bad = ENGINE[folder_of(other)] > ENGINE[folder_of(file.parts[1:])]
        if FLOOR[room] == FLOOR.get(other[0]) == NEIGHBOURS_MEET and feature(other) != feature(file.parts[1:]):
            window = re.fullmatch(r"(\w*Wnd(?:_\w+|Ex)?)\.h", other[-1])
            bad |= bool(window) and not derives(file, window[1])
        if bad:
            wrong.append(f"{file}: {line}")
SHARED = FLOOR["rules"]
for file in sorted(pathlib.Path("practice").rglob("*.*")):
    if file.suffix in (".h", ".cpp"):
        for line, room in re.findall(r'^(#include "(\w+)/[^"]+")', file.read_text(), re.M):
            if FLOOR.get(room, 0) > SHARED:
                wrong.append(f"{file}: {line}")
print("\n".join(wrong))
sys.exit(1 if wrong else 0)
