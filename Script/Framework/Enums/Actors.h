#pragma once

// Who stands on the field and who controls him.

#include "engine/reflect/Reflect.h"

// The role of an on-field actor.
NAMED_ENUM(eActorType, None = 0, Pitcher, Hitter, Catcher, Runner, Defender)

// Who controls an actor: Manual and PvPManal the user, AI the computer, PvPAI the other player's game, PvPSingleAI the
// computer in that player's place.
NAMED_ENUM(eCtrlMode, Manual = 0, AI, Simulation, OnePlayerManaual, PvPManal, PvPAI, PvPSingleAI)

// The PvP layer of an action: Single outside PvP, PvPMN when this client decides the action and sends it, PvPAI when
// the other client decides it and this one replays it.
NAMED_ENUM(eActionCtrlMode, Single = 0, PvPMN, PvPAI)

// Pitching style in simulation control, held by the match state.
NAMED_ENUM(eSimulCtrlPitch, Straight = 0, Shuffle, Breaking)

// Substitution eagerness in simulation control, held by the match state.
NAMED_ENUM(eSimulCtrlChange, None = 0, Medium, Hard)

// Batting style in simulation control, held by the match state.
NAMED_ENUM(eSimulCtrlHit, Power = 0, Medium, Contact)

// The defensive shift: chosen by the user or by the AI, sent to the peer with the end of the pitch-type choice, and
// used to look up the fielders' positions in the defence-position table.
NAMED_ENUM(eSimulCtrlShift, Front = 0, Left, Base, Right, Back, Bunt, DoublePlay)

// Defensive attitude in simulation control.
NAMED_ENUM(eSimulCtrlDefender, None = 0, passive, active)

// Running attitude in simulation control, held by the match state.
NAMED_ENUM(eSimulCtrlRunner, None = 0, passive, active)

// The aim of the coach's search for a batted ball: a ball that falls safe (with or without a free choice), a force-
// play safe ball, or an out.
NAMED_ENUM(eHitBalanceType, None = 0, FindSafe_Free, FindSafe, FindForceSafe, FindOut)

// The player statistics.
NAMED_ENUM(eStatType, AbilityAverage = 0, Power, Contact, RunSpeed, Throwing, Defend, Control, Stamina, Velocity,
           Movement, Spin, PitchSlot1, PitchSlot2, PitchSlot3, PitchSlot4, PitchSlot5, PitchSlot6, Special)

// Attribute groups of a batter.
NAMED_ENUM(eHitterToAttribute, None = 0, Attack, Defense, Common)

// The grades of player cards.
NAMED_ENUM(eCardGrade, Invalid = 0, Common, Rare, Epic, Legendary)

// The mental grade column of the player-card records.
NAMED_ENUM(eMental, A = 0, B, C, D, E)

// The current mental state of a player in a match, shown with a sprite and a text colour.
NAMED_ENUM(eMentalState, BreakDown = 0, Bad, Normal, Good, High)
