#pragma once
// What every player of the side at bat acts as. Where the other client decides, he only replays its runs.
#include "Script/Match/Action/KXActionHitterMN.h"

class KXActionHitterAI : public KXActionHitterMN {
protected:
    void OnFixedUpdateToStandIdle(int stateID) override;
    void OnFixedUpdateToLeadIdle(int stateID) override;
    void OnFixedUpdateToRun(int stateID) override;

private:
    bool Replays() const;
};
