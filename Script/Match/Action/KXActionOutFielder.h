#pragma once
// What the three outfielders share: each backs up one base on steals, pick-offs and wild pitches, and the man beside
// him on fly balls.
#include "Script/Match/Action/KXActionBaseman.h"

class KXActionOutFielder : public KXActionBaseman {
public:
    explicit KXActionOutFielder(eBASE eBackUp) : KXActionBaseman(eBackUp) {}

    void SetStealPlay() override;
    void SetCheckPlay() override;
    void SetPitchErrorPlay() override;
    void OnFixedUpdateToIdleOfWithOutBall(int iStateID) override;
    bool CheckToDefenderBackUp();
};
