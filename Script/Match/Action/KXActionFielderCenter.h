#pragma once
#include "Script/Match/Action/KXActionOutFielder.h"

class KXActionFielderCenter : public KXActionOutFielder {
public:
    KXActionFielderCenter() : KXActionOutFielder(eBASE::BASE_2) {}
};
