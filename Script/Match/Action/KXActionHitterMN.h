#pragma once
// The runner of the client that decides: he tells the other client what he does. In a match without one he is a plain
// runner.
#include "Script/Match/Action/KXActionHitter.h"

class KXActionHitterMN : public KXActionHitter {};
