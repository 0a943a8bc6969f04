#pragma once
// What the three outfielders share: each backs up one base on steals, pick-offs and wild pitches, and the man beside
// him on fly balls.
#include "Script/Match/Action/KXActionBaseman.h"

class KXActionOutFielder : public KXActionBaseman {
public:
    explicit KXActionOutFielder(eBASE backUpBase) : KXActionBaseman(backUpBase) {}

    void SetStealPlay() override;
    void SetCheckPlay() override;
    void SetPitchErrorPlay() override;
    void OnFixedUpdateToIdleOfWithOutBall(int stateID) override;
    bool CheckToDefenderBackUp();
};

class KXActionFielderLeft : public KXActionOutFielder {
public:
    KXActionFielderLeft() : KXActionOutFielder(eBASE::BASE_3) {}
};
class KXActionFielderCenter : public KXActionOutFielder {
public:
    KXActionFielderCenter() : KXActionOutFielder(eBASE::BASE_2) {}
};
class KXActionFielderRight : public KXActionOutFielder {
public:
    KXActionFielderRight() : KXActionOutFielder(eBASE::BASE_1) {}
};
