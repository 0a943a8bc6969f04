#pragma once

// Tables, data sources and the switches that the server sends.

#include "engine/reflect/Reflect.h"

// Kinds of design-data sources.
NAMED_ENUM(eTableType, Hard = 0, Excel, DB, Json, Byte)

// The kinds of load work that the loading progress waits for.
NAMED_ENUM(eDataType, None = 0, Scene, LocalTable, ServerTable, Resources, GameData, Bundle)

// Kinds of engine resources loaded by the body-model loader.
NAMED_ENUM(eResourceType, None = 0, Prefab, Texture, Animation, Material, Sound)

// Yes/no values of table data and a few screen switches (the eye-patch column of the player-card records, the runner
// steal toggle, the state bar). Yes is 0 and no is 1.
NAMED_ENUM(eBOOL, Y = 0, True = 0, N, False = 1, None)

// A generic success or failure result.
NAMED_ENUM(eResult, None = 0, Success, Fail)

// Bit set of dynamic parameters that the server returns to the dynamic-parameter request.
NAMED_ENUM(eDynamicParameters, None = 0, MissionRewardFix = 1)

// Bit set of client libraries and checks that the server switches off, carried in the login and reconnection answers:
// Adverty and Anzu remove the two in-game advertising adapters, VerifyChecksum clears the enable switch of the data-
// file checksum check.
NAMED_ENUM(eOffClientLibs, None = 0, Adverty = 1, Anzu = 2, VerifyChecksum = 4)
