#pragma once
#include "Script/Match/Action/KXActionBaseman.h"

class KXActionBase3 : public KXActionBaseman {
public:
    KXActionBase3() : KXActionBaseman(eBASE::BASE_3) {}
};
