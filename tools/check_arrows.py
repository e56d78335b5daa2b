"""Rooms of src/ stand on floors: a file may include its own room, those below, and neighbours of the features' floor.
Features use each other's controllers and events, never each other's windows: OpenWindow names those. The engine's
folders stand on floors of their own; what lies beside them is below them all."""
import pathlib
import re
import sys

FLOORS = [["engine"], ["startup"], ["framework"], ["protocol", "tables"], ["clock"], ["rules"], ["ui"], ["world"],
          ["login", "battle", "scenes", "features"], ["element"]]
FLOOR = {room: height for height, rooms in enumerate(FLOORS) for room in rooms}
NEIGHBOURS_MEET = FLOOR["features"]
ENGINE = {folder: height for height, folder in
          enumerate([None, "draw", "templates", "world", "ui", "system", "journey"])}


def allowed(room, other):
    return room == other or FLOOR[other] < FLOOR[room] or FLOOR[other] == FLOOR[room] == NEIGHBOURS_MEET


def folder_of(path):
    """The engine's folder that a file stands in, by its parts from "engine" on."""
    return path[1] if len(path) > 2 else None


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
        if room == other[0] == "features":
            bad = other[1] != file.parts[2] and re.search(r"Wnd(_\w+)?\.h$", path)
        if bad:
            wrong.append(f"{file}: {line}")
print("\n".join(wrong))
sys.exit(1 if wrong else 0)
