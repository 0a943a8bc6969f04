#pragma once
#include "Script/Match/Action/KXActionBaseman.h"

class KXActionBase2 : public KXActionMiddleInfielder {
public:
    KXActionBase2() : KXActionMiddleInfielder(eDefensePosition::SHORTSTOP) {}
};
