#pragma once
// The runner of the client that decides: he tells the other client what he does. In a match without one he is a plain
// runner.
#include "Script/Match/Action/KXActionHitter.h"

class KXActionHitterMN : public KXActionHitter {
public:
    using KXActionHitter::SetAnimToRun;
    using KXActionHitter::SetAnimToStop;

    bool SetAnimToRun(const RunParam& runParam) override;
    bool SetAnimToTurn(eBASE turnBase) override;
    void SetAnimToStop(eRunnerTypeToRun runType, eRunnerTypeToStop stopType) override;
    void AcrobaticsPlateSafeBase() override;
    SendReNewTargetDestInfo RenewToTargetDest() override;

protected:
    bool CheckIdleToTagUp() override;
    bool CheckIdleToSafeBase(bool checksPeer) override;

private:
    bool Sends() const;
    void SendArrival(int pass, eBASE base, eBASE destination);
};
