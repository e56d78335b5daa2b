"""Rooms of src/ stand on floors: a file may include its own room, those below, and neighbours of the features' floor.
Features use each other's controllers and events, never each other's windows: OpenWindow names those."""
import pathlib
import re
import sys

FLOORS = [["engine"], ["startup"], ["framework"], ["protocol", "tables"], ["clock"], ["ui"],
          ["login", "world", "battle", "features"], ["element"]]
FLOOR = {room: height for height, rooms in enumerate(FLOORS) for room in rooms}
NEIGHBOURS_MEET = FLOOR["features"]


def allowed(room, other):
    return room == other or FLOOR[other] < FLOOR[room] or FLOOR[other] == FLOOR[room] == NEIGHBOURS_MEET


wrong = []
for file in sorted(pathlib.Path("src").rglob("*.*")):
    room = file.parts[1]
    if room in FLOOR and file.suffix in (".h", ".cpp"):
        wrong += [f"{file}: {line}" for line, other in re.findall(r'^(#include "(\w+)/.*)$', file.read_text(), re.M)
                  if other in FLOOR and not allowed(room, other)]
    if room == "features":
        wrong += [f"{file}: {line}" for line, other in re.findall(r'^(#include "features/(\w+)/\w*Wnd(?:_\w+)?\.h")$', file.read_text(), re.M)
                  if other != file.parts[2]]
print("\n".join(wrong))
sys.exit(1 if wrong else 0)
