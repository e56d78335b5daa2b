"""The icons of items: which thing, in which make."""
from beasts import PHASES
from cast import FIGURES
from icon import *  # noqa: F403
from things import *  # noqa: F403

FOLDER = "pictures/item"

GROUNDS = ["#7f8c94", "#5f9f5a", "#5f9f5a", "#4b8fd0", "#4b8fd0", "#a166cf", "#a166cf", "#ea8d35"]

# Colours of the gems: garnet, tiger eye, lapis, opal, pale green stone, topaz, black stone, moonstone, diamond
GEMS = ["#d32f45", "#b5782c", "#2f5fd0", "#f2703a", "#9fd8a0", "#f5c832", "#4a4658", "#b9b4ee", "#c8f1fb"]
SOUP = "#e8c07a"

ICONS = {
    # Weapons
    "abacus_1": (abacus, IRON), "bronze_sword_1": (sword, BRONZE, GOLD), "hammer_1": (hammer, STONE), "pan_1": (pan, IRON),
    "spear_1": (spear, SILVER, RED),
    "engraving_knife": (knife,), "shovel": (shovel,), "torch": (torch,),

    # Dark golden pieces
    "dark_1": (hammer, DARKGOLD, RED), "dark_2": (mask, DARKGOLD), "dark_3": (body_armour, DARKGOLD, "#5c1f24"),
    "dark_4": (glove, DARKGOLD, "#5c1f24"), "dark_5": (war_skirt, DARKGOLD, "#5c1f24"), "dark_6": (shoes, DARKGOLD, "#5c1f24"),

    # Jewels and stones
    "map_ink_1": (powder, RED), "map_ink_2": (rough, "#3d4a4c"), "map_ink_3": (powder, GOLD, True),
    "summit_stone": (summit_stone,), "stone": (blocks,), "stone_scraps": (heap, STONE, "#a39c8c"),
    "iron_ingot": (bar, IRON), "iron_scraps": (heap, IRON, "#6f7d86"), "copper_nails": (nails,), "wood": (logs,),
    "whetstone": (whetstone,),

    # Money and tokens
    "copper_coin": (coin, "#d08a45"), "mystery_coin": (coin, "#4a3a5e", "eye"), "realm_token": (coin, BRONZE, "stairs"),
    "arena_token": (coin, "#b9473c", "swords"), "guild_token": (token, WOOD, house_sign), "bell_points": (stamp,),
    "bell_bronze": (bell_piece,), "summon_bell": (bell, GOLD, True), "prestige": (banner,), "ingot": (ingot, GOLD),

    # Vessels, lamps
    "antidote": (bottle, "#bfe6d2", GREEN), "quench_oil": (bottle, "#e5d6a8", "#c78a1e", RED), "wound_salve": (jar, RED, PAPER, "leaf"),
    "exp_wine_1": (cup, BLUE, "#f0dca0"), "exp_wine_2": (jar, "#8c5a3a", RED, "wine"), "pure_water": (bowl, "#dfe9ec", "#62c2ee"),
    "stamina": (soup, "#3f8f74", "#b9c45a"), "stamina_tea": (tea_pot,), "limit_pill": (lambda p: (p.aura(YELLOW), p.ball(48, 48, 25, GOLD),
                                                                                      p.shine("M30 44 Q34 30 46 29 Q38 38 37 48Z", 0.8)),),
    "heart_lamp": (lamp, RED, True), "soul_lamp": (lamp, "#6d8894"), "calming_incense": (incense,),

    # Papers
    "cards_1": (playing_cards,), "name_card": (card, "#efe3c6"), "hire_ticket": (scroll, BLUE), "task_scroll": (scroll,),
    "cloth_ticket": (ticket, "#b88ad0", dress), "limited_ticket": (ticket, BLUE, goose), "pet_ticket": (ticket, GREEN, paw, PAPER),
    "treasure_ticket": (ticket, "#e2b552", treasure_bowl), "relic_ticket": (torn,), "travel_talisman": (talisman, YELLOW, footprint),
    "marrow_powder": (packet,),
    "experience": (lambda p: (p.aura(YELLOW), p.solid("M6 26 Q28 14 48 28 Q68 14 90 26 V76 Q68 66 48 80 Q28 66 6 76Z", PAPER),
                              p.mark("M48 29 V78 M16 38 L38 40 M16 50 L38 52 M58 52 L80 50", "#a07d3a", 3.4),
                              p.path(star(68, 36, 11), fill=ORANGE)),),

    # Bags, boxes, cloth
    "bag_patch": (pouch, CLOTH, patch), "bandage": (bandage,), "bronze_key": (key, BRONZE), "cloud_thread": (spool, "#8fe0f2"),
    "chest_wood": (chest, WOOD, IRON), "chest_silver": (chest, "#6f93a8", SILVER), "chest_gold": (chest, "#b0352e", GOLD),
    "gift_pack": (pack,), "gift_red": (gift, RED, GOLD), "heart_knot": (knot,), "goose_feather": (feather,),
    "ingot_gift": (lambda p: (ingot(p, GOLD, 0, 4), p.block(42, 24, 12, 56, RED, 1),
                              p.solid("M48 28 Q28 2 20 14 Q18 28 48 28 Q78 28 76 14 Q68 2 48 28Z", RED)),),

    # Raw and cooked food
    "cabbage": (cabbage,), "chillies": (chillies,), "eggs": (eggs,), "fish": (fish, "#5b9cb8"), "leg": (meat,),
    "mushrooms": (mushrooms,), "radish": (radish,), "wheat": (wheat,), "ginseng": (ginseng,),
    "bread_dish": (dish, flat_bread), "cabbage_dish": (dish, fried_cabbage), "chillies_dish": (dish, egg_dish, True),
    "eggs_dish": (dish, egg_dish, False), "fish_dish": (dish, fish, "#c98142", True), "fish_dish_hot": (dish, hot_fish), "mutton_dish": (dish, flat_bread, True),
    "pancake_dish": (dish, pancake), "skewers_dish": (dish, skewers),
    "fish_soup": (soup, "#5a6470", SOUP, (lump, "#5b9cb8"), (lump, BRONZE), (lump, "#5b9cb8")),
    "mushroom_soup": (soup, "#b5673a", "#d9b88a", (lump, "#c9704a"), (lump, BONE), (lump, "#c9704a")),
    "radish_soup": (soup, BLUE, "#f0e6c0", (lump, WHITE), (lump, GREEN), (lump, WHITE)),
    "radish_dish": (soup, RED, "#a85f30", (lump, WHITE), (lump, "#8c4426"), (lump, WHITE)),
    "stew_dish": (soup, "#7d7468", "#8c8a80", (lump, "#75736a"), (lump, "#a3a094"), (lump, "#75736a")),

    # Pets
    "pet_food_1": (jerky,), "pet_food_2": (fish, "#c9a25c", True), "pet_food_3": (honey_fruit,), "pet_food_4": (mushroom_cake,),
    "pet_whistle": (whistle,),
}

# Colours of the six suits of equipment, from plain to fine: clothes and trim, metal and handle
MAKES = [(CLOTH, "#7a5b3c", "#a79b86", WOOD), ("#94603a", "#4f3524", IRON, "#6a4630"), (IRON, "#5d7382", SILVER, "#5d7382"),
         ("#b8433a", GOLD, "#e3a94e", RED), (BRONZE, "#5f9a8a", "#c98a4a", "#4f8a7c"), ("#eef2f0", "#4a8fd4", "#d8f0ff", "#4a8fd4")]
for number, (cloth, trim, metal, handle) in enumerate(MAKES, 1):
    finest = number == 6
    ICONS |= {f"clothes_{number}": (robe if number == 4 else body_armour, cloth, trim, finest), f"head_{number}": (headgear, cloth, trim, number),
              f"hands_{number}": (glove, cloth, trim, finest), f"pants_{number}": (war_skirt if number == 5 else trousers, cloth, trim, finest), f"shoes_{number}": (shoes, cloth, trim, finest),
              f"halberd_{number}": (halberd, metal, handle), f"talisman_sword_{number}": (sword, metal, handle), f"twin_daggers_{number}": (daggers, metal, handle),
              f"monk_staff_{number}": (staff, handle, metal), f"long_bow_{number}": (bow, handle if number != 3 else "#4a3a30", metal), f"herb_staff_{number}": (herb_staff, handle, metal),
              f"zither_{number}": (zither, handle if number != 3 else "#5a4634", metal), f"lantern_{number}": (lamp_pole, ("#ffe9b0", "#ffdc8a", "#fff6dc", "#ffb84a", "#a8f0d0", "#bfe6ff")[number - 1], handle),
              f"gourd_{number}": (gourd, ("#a79b70", "#b5803f", "#93a3ad", "#d8953c", BRONZE, "#dfeef2")[number - 1], handle)}
for number in (1, 2, 3):
    ICONS |= {f"jade_{number}": (jade, number), f"tavern_{number}": (building, number, "#b8433a", "#e6cfa0", red_lantern),
              f"training_hall_{number}": (building, number, "#3f6f8f", "#cbb994", target)}
for number, (colour, string) in enumerate(((WOOD, LEATHER), ("#c98a4a", "#7a5b3c"), (JADE, RED), ("#dfeef2", BLUE)), 1):
    ICONS |= {f"pendant_{number}": (pendant, colour, string), f"ring_{number}": (ring, (GREEN, "#c98a4a", JADE, GOLD)[number - 1], (YELLOW, BONE, GOLD, RED)[number - 1])}
for number in range(1, 5):
    ICONS |= {f"ingots_{number}": (ingots, number), f"follower_book_{number}": (book, ("#5f9f5a", BLUE, PURPLE, ORANGE)[number - 1], number)}
for number, gem in enumerate(GEMS, 1):
    ICONS |= {f"gem_{number}_{level}": (jewel, gem, level) for level in range(1, 11)} | {f"gem_hole_{number}": (socket, gem)}
for number in range(1, 7):
    ICONS[f"dark_{number}_shard"] = (shard, "#d9a637", *ICONS[f"dark_{number}"])
    ICONS |= {f"{name}_true": (awake, *ICONS[name]) for name in (f"dark_{number}", f"dark_{number}_shard")}
for number, (colour, sign) in enumerate((("#d8c49a", well), ("#b8cfd8", boat), ("#c9b08a", tomb), ("#e8cf8a", bell_tower)), 1):
    ICONS[f"treasure_map_{number}"] = (treasure_map, colour, sign)
ICONS["treasure_map_0"] = (treasure_map, "#c9c4b4")
for crop in (cabbage, chillies, mushrooms, radish, wheat):
    ICONS[f"seed_{crop.__name__}"] = (pouch, CLOTH, crop)
ICONS |= {f"{pet}_egg": (nest, phases[f"{pet}_1"]) for pet, phases in PHASES.items()}
ICONS |= {f"{pet}_down": (tuft, phases[f"{pet}_1"], colour) for (pet, phases), colour in zip(PHASES.items(), ("#f7f3ec", "#a9b3b5", "#e8564a", "#b5793a", "#6a86b0", "#ffd773"))}
for number, ground in enumerate(GROUNDS, 1):
    ICONS |= {f"follower_{kind}_{number}": (shape, FIGURES[f"{2000 + number}"], ground) for kind, shape in (("card", portrait_card), ("token", locket))}

PICTURES = draw_all(dict(sorted(ICONS.items())))
PICTURES |= {f"unit_{name}": figure.portrait(96) for name, figure in FIGURES.items() if name < "4000"}
