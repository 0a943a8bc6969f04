#pragma once
#include "Script/Match/Action/KXActionBaseman.h"

class KXActionBase1 : public KXActionBaseman {
public:
    KXActionBase1() : KXActionBaseman(eBASE::BASE_1) {}
};
