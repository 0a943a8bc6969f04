#pragma once
// The names of the accounts that the computer runs, in the order in which they are made, from the weakest up.
#include <string_view>

namespace Server {

// At most ten letters each, so that "CPU " and the name stay within the length of a nickname.
constexpr std::string_view ComputerNames[] = {
    "Dabble",    "Nibbles",    "Zephyr",    "Cricklow",   "Hollyoak", "Teasel",    "Treacle",  "Turnip",
    "Marlow",    "Saffron",    "Ribbon",    "Cobble",     "Pantry",   "Upland",    "Chimney",  "Truffle",
    "Oakshott",  "Skylark",    "Oxlip",     "Gadsby",     "Whistler", "Chestnut",  "Mulberry", "Gosling",
    "Yeoman",    "Harebell",   "Button",    "Bellows",    "Mossop",   "Twining",   "Amberly",  "Varnish",
    "Linnet",    "Rafters",    "Eastlake",  "Sundial",    "Knapweed", "Cornflake", "Vinegar",  "Dunnock",
    "Quillby",   "Kettlewell", "Elfin",     "Merrow",     "Trellis",  "Kernel",    "Pickle",   "Heatherly",
    "Lavender",  "Gingham",    "Jackdaw",   "Hopkirk",    "Wicket",   "Rosehip",   "Lobelia",  "Hatpin",
    "Nightjar",  "Ripple",     "Quickley",  "Jasper",     "Larkin",   "Nimble",    "Buckle",   "Thimble",
    "Pebble",    "Seedcake",   "Sparrow",   "Almond",     "Fiddle",   "Vetchley",  "Rowanby",  "Mitten",
    "Bluebell",  "Rhubarb",    "Ivory",     "Lupin",      "Ashpole",  "Shingle",   "Eiderby",  "Ivywood",
    "Jumble",    "Saddler",    "Dimple",    "Applegarth", "Cinders",  "Cotter",    "Hazelby",  "Ousel",
    "Inglenook", "Quaver",     "Rushby",    "Elmhurst",   "Kelpie",   "Bannock",   "Ashcombe", "Needham",
    "Mustard",   "Fallow",     "Oatley",    "Inkwell",    "Wattle",   "Ebony",     "Nutmeg",   "Birchall",
    "Orchard",   "Parsnip",    "Teacup",    "Wagtail",    "Hamper",   "Gooseby",   "Daisyby",  "Rumble",
    "Jolliby",   "Nutbrook",   "Featherby", "Alderson",   "Fernley",  "Ambleby",   "Kestrel",  "Thimbleby",
    "Gravel",    "Barleycorn", "Russet",    "Osier",      "Figgis",   "Icing",     "Quibble",  "Earwood",
    "Coppice",   "Dovecote",   "Caraway",   "Fennel",     "Honeydew", "Onions",    "Parasol",  "Gorseby",
    "Partridge", "Upton",      "Oriole",    "Lichen",     "Hickory",  "Biscuit",   "Mistle",   "Beechnut",
    "Underhill", "Jessamy",    "Windfall",  "Lantry",     "Puddle",   "Umberly",   "Ironby",   "Dormouse",
    "Gable",     "Jangle",     "Bunting",   "Stubble",    "Warble",   "Flannel",   "Tuppence", "Catkin",
    "Spindle",   "Bramley",    "Jigsaw",    "Lantern",    "Poplar",   "Ember",     "Plover",   "Grumble",
    "Acorn",     "Tumble",     "Eversley",  "Lindley",    "Kersey",   "Thatcher",  "Lilac",    "Willoway",
    "Glenby",    "Quiver",     "Hopscotch", "Marble",     "Velvet",   "Foxglove",  "Bobbin",   "Waxwing",
    "Barnaby",   "Elderby",    "Kingcup",   "Yonder",     "Dewberry", "Yewdale",   "Crumpet",  "Dingle",
    "Muffin",    "Indigo",     "Meadows",   "Nettleby",   "Gherkin",  "Hobnail",   "Quilter",  "Otterby",
    "Dapple",    "Pippin",     "Zinnia",    "Saltby",     "Radish",   "Norbury",   "Woodbine", "Candlewick",
    "Kindle",    "Quarry",
};

}  // namespace Server
