#pragma once
// The fielder of the client that decides in a match between two players. Without another client he is a plain fielder.
#include "Script/Match/Action/KXActionDefender.h"

class KXActionDefender_PvPMN : public KXActionDefender {};
