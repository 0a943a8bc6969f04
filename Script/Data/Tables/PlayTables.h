#pragma once
// The tables that the simulation of a match counts with.
#include "Script/Data/Tables/ControlTypeTable.h"
#include "Script/Data/Tables/DefensePosTable.h"
#include "Script/Data/Tables/KXBodyTypeTable.h"
#include "Script/Data/Tables/PitchingTable.h"
