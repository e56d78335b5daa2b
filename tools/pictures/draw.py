"""Draws every picture that the modules of this folder describe: python3 tools/pictures/draw.py FOLDER

A module has PICTURES, by name, and the FOLDER they go to, laid out as assets/ is. Names may hold a folder of their own.
atlas/NAME.py draws the atlas of that name and needs no FOLDER.
TEXTS go there too: what belongs to the pictures, by file name.
Only what changed is written, so that only its bundles are packed anew."""
import importlib
import json
import pathlib
import sys

sys.dont_write_bytecode = True


def described():
    """Returns the pictures by their paths without ending, and the texts by their paths."""
    found, texts = {}, {}
    here = pathlib.Path(__file__).parent
    for module in sorted([*here.glob("*.py"), *here.glob("atlas/*.py")]):
        if module.stem in ("draw", "svg"):
            continue
        name = ".".join(module.relative_to(here).with_suffix("").parts)
        part = importlib.import_module(name)
        folder = getattr(part, "FOLDER", name.replace(".", "/"))
        for name, picture in getattr(part, "PICTURES", {}).items():
            path = str(pathlib.PurePosixPath(folder, name))
            if path in found:
                sys.exit(f"{module.name}: somebody else draws {path} too")
            found[path] = picture
        texts |= {str(pathlib.PurePosixPath(folder, name)): text for name, text in getattr(part, "TEXTS", {}).items()}
    return found, texts


def files(pictures, others):
    """Returns texts by their paths: an SVG file for each picture, and what a folder's sprites need to know of them."""
    texts, about = dict(others), {}
    for path, picture in pictures.items():
        texts[f"{path}.svg"] = picture.text()
        told = {key: value for key in ("border", "pivot", "pixelsPerUnit") if (value := getattr(picture, key, None)) is not None}
        if told:
            folder, name = path.rsplit("/", 1)
            about.setdefault(f"{folder}/sprites.json", {})[name] = told
    return texts | {path: json.dumps(told, indent=0) for path, told in about.items()}


def write(target, texts):
    for path, text in texts.items():
        file = target / path
        if not file.exists() or file.read_text() != text:
            file.parent.mkdir(parents=True, exist_ok=True)
            file.write_text(text)
    for file in target.rglob("*.*"):
        if file.is_file() and file.relative_to(target).as_posix() not in texts:
            file.unlink()


if __name__ == "__main__":
    write(pathlib.Path(sys.argv[1]), files(*described()))
