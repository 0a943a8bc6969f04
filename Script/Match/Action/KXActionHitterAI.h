#pragma once
// What every player of the side at bat acts as. Where the other client decides, he only replays its runs.
#include "Script/Match/Action/KXActionHitterMN.h"

class KXActionHitterAI : public KXActionHitterMN {
protected:
    void OnFixedUpdateToStandIdle(int iStateID) override;
    void OnFixedUpdateToLeadIdle(int iStateID) override;
    void OnFixedUpdateToRun(int iStateID) override;

private:
    bool Replays() const;
};
