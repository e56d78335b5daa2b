"""All figures as the game wants them: the skeleton with its pictures, and the poses of a fight's close view."""
from beasts import FIGURES as BEASTS, STRAYS
from cast import FIGURES as PEOPLE

FOLDER = "."
PICTURES, TEXTS = {}, {}
EFFECT_OFFSET = 0.6  # the tables raise effects by this much, so that they reach a figure's middle
PORTRAITS_ONLY = range(4000, 5000)  # people who speak, but are never seen to walk


def template(name, figure):
    height = round(figure.height * figure.size / 100, 2)
    poses = "".join(f'    <Node name="{pose}" position="0 0"> <Node name="picture" position="0 0"> <SpriteRenderer sprite="{pose}" sortingLayer="Unit"/> </Node> </Node>\n'
                    for pose in figure.poses)
    return (f'<Node name="{name}" layer="Unit" position="0 0">\n  <BoxCollider size="0.9 {height}" offset="0 {round(height / 2, 2)}"/>\n'
            f'  <Node name="animation" position="0 0"/>\n  <Node name="actions" position="0 0">\n{poses}  </Node>\n'
            f'  <Node name="hudNode" position="0 0"> <Node name="top" position="0 {round(height + 0.1, 2)}"/> <Node name="buttom" position="0 -0.12"/> </Node>\n'
            f'  <Node name="effectNode" position="0 {round(height / 2 - EFFECT_OFFSET, 2)}"/>\n</Node>\n')


for name, figure in (PEOPLE | BEASTS | STRAYS).items():
    if name.isdigit() and int(name) in PORTRAITS_ONLY:
        continue
    for part in figure.parts:
        if part.shapes:
            PICTURES[f"skeletons/{name}/{part.name}"] = part
    for pose, turns in figure.poses.items():
        PICTURES[f"units/{name}/{pose}"] = figure.pose(turns)
    TEXTS[f"skeletons/{name}/{name}.skeleton.json"] = figure.skeleton()
    TEXTS[f"units/{name}/{name}.xml"] = template(name, figure)
