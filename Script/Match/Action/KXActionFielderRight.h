#pragma once
#include "Script/Match/Action/KXActionOutFielder.h"

class KXActionFielderRight : public KXActionOutFielder {
public:
    KXActionFielderRight() : KXActionOutFielder(eBASE::BASE_1) {}
};
