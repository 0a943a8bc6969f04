#pragma once

// The enumerations that the whole game shares.

#include "Script/Framework/Enums/Actors.h"
#include "Script/Framework/Enums/Appearance.h"
#include "Script/Framework/Enums/Data.h"
#include "Script/Framework/Enums/LineUp.h"
#include "Script/Framework/Enums/Log.h"
#include "Script/Framework/Enums/Match.h"
#include "Script/Framework/Enums/Pitch.h"
#include "Script/Framework/Enums/Progress.h"
#include "Script/Framework/Enums/PvP.h"
#include "Script/Framework/Enums/Rewards.h"
#include "Script/Framework/Enums/Skills.h"
#include "Script/Framework/Enums/Stadium.h"
#include "Script/Framework/Enums/Statistics.h"
