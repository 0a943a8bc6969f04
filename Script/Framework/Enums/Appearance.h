#pragma once

// How a player looks and what he wears.

#include "engine/reflect/Reflect.h"

// The mesh parts of a player model.
NAMED_ENUM(ePlayerMesh, Body = 0, BodyPants, BodySocks, GuardCatcher, GuardHitterArm, GuardHitterLeg, GuardHitterFoot,
           HandCatcher, Hand_L, Hand_R, Hand, GloveFielder_L, GloveFielder_R, GloveCatcher, Bat, BaseFace, Face,
           HelmetHitter, HelmetCatcher, Cap, MaskCatcher, Glasses, Shoes, BallCatchEffect, Roginbag, ShadowPlane, Hair,
           Goggle)

// The texture slots of a player model.
NAMED_ENUM(ePlayerTex, BodyUniform = 0, BodyBackNumber, BodyName, BodyHand, BodyGloveHitter, BodyDust, Bat, Glove,
           GuardHitter, GuardCatcher, Helmet, Cap, Hair, Glasses, Shoes, BodyUniform_Mask, Cap_Mask, Goggles)

// The uniform themes worn by the user's and the opponent's team in a match.
NAMED_ENUM(eUniform, None = 0, Bear, Dolphin, Cobra, Scorpion, Tiger, Unicorn, Phoenix, Eagle, Spider, Clown, Flamingo,
           Army, Iron, Maple, Waikiki, Leopard, Mummy, Dinosaur, Christmas, Firefly, Parrot, RedHorns, Panther,
           Chameleon, Torvane, Miami, Sharks, Pirates, Harlequins, Werewolves, Snowmen, Firecrackers, Gators, Knights,
           Pranksters, StarStrikers, Raptors, Invaders, Patriots, Pitbulls, Mantis, Zombies, Calaveras, Reindeers,
           Whizzers, Blackroses, Diamond, Bunnies, Dragons, Raiders, Ninjas, Spies, Punks, Odo, Marvelous, BlackSpiders,
           WinterFoxes, Warps, Heartbreakers, Rookies, Titans, Navy, Hotshots, Minutemen, Rockets, Skippers, Specters,
           Cranberries, Jubilants, SunsetStrikers, ShadowJaguars, SkyDragons, SmokyMuskets)

// The body types of a player model.
NAMED_ENUM(eBodyType, Normal_M = 1, Muscle_M, MuscleFat_M, Fat_M, Normal_W, Muscle_W, End)

// The face shapes of a player model.
NAMED_ENUM(eFaceType, Normal = 0, Macho, Fat, Sharp, Longhead, Chinsideshort, Chinsidelong, ChinShort, Chinlong)

// The skin colours of a player model.
NAMED_ENUM(eSkinColor, Black = 0, Yellow, White, Yellowdark, BlackTypeA, WhiteTypeA)

// How a player wears the uniform trousers.
NAMED_ENUM(eFashionType, Socks = 0, Pants)

// The hair styles of a player model.
NAMED_ENUM(eHairType, Normal = 0, Curly, CurlyShort, Tough, ToughLong, Reggae, Long, Short, Bald)

// The hair colours of a player model.
NAMED_ENUM(eHairColor, Black = 0, Yellow, Brown)

// The glasses of a player model.
NAMED_ENUM(eGlassesType, None = 0, Normal, Circle, Sports, Square, Old)

// The colours of the glasses.
NAMED_ENUM(eGlassesColor, None = 0, Normal, Black, Blue, Red, Gold)

// The body forms of a batter model.
NAMED_ENUM(eHitterForm, Normal_M = 0, Muscle_M, MusclePig_M, Pig_M, Normal_W, Muscle_W)

// The eye styles of a player model.
NAMED_ENUM(eEyeType, Normal = 0, TypeA, TypeB, TypeC, TypeD, TypeE, TypeF, TypeG, TypeH, TypeI, TypeJ, TypeK, TypeL,
           TypeM)

// The mouth styles of a player model.
NAMED_ENUM(eMouthType, Normal = 0, Strong, ThickBlack, ThickWhite, ThickYellow)

// The facial hair of a player model.
NAMED_ENUM(eFaceHairType, None = 0, Nose, Chin, Side, NoseChin, NoseSide, ChinSide, NoseChinSide, ToughCurly, ToughLong,
           ToughNose, ToughShort)

// The facial hair colours.
NAMED_ENUM(eFaceHairColor, Black = 0, Yellow, Brown, Blackdark, Blacklight)

// The batting-glove styles.
NAMED_ENUM(eGloveHitterType, Normal = 0)

// The bat styles.
NAMED_ENUM(eBatType, Normal = 0)

// The bat colours.
NAMED_ENUM(eBatColor, Normal = 0)

// The fielding-glove styles.
NAMED_ENUM(eGloveType, Normal = 0, Big)

// The fielding-glove colours.
NAMED_ENUM(eGloveColor, Normal = 0)

// The batting-guard styles.
NAMED_ENUM(eGuardHitterType, Normal = 0)

// The batting-guard colours.
NAMED_ENUM(eGuardHitterColor, Normal = 0)

// The face expressions of a player model.
NAMED_ENUM(eFaceExpression, Normal = 0, Smile, Angry, Cry, Surpris)
