#pragma once
#include "Script/Match/Action/KXActionBaseman.h"

class KXActionShortStop : public KXActionMiddleInfielder {
public:
    KXActionShortStop() : KXActionMiddleInfielder(eDefensePosition::BASE2) {}

    bool CheckAIToBaseBackUpOfBase3() override;  // for flies to the third baseman
};
