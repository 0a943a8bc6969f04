#pragma once
#include "Script/Match/Action/KXActionOutFielder.h"

class KXActionFielderLeft : public KXActionOutFielder {
public:
    KXActionFielderLeft() : KXActionOutFielder(eBASE::BASE_3) {}
};
