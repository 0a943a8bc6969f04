#pragma once
// The fielder of the client that replays what the other one decides. Every position builds on him; without another
// client he is a plain fielder.
#include "Script/Match/Action/KXActionDefender_PvPMN.h"

class KXActionDefender_PvPAI : public KXActionDefender_PvPMN {};
