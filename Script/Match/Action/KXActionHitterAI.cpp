#include "Script/Match/Action/KXActionHitterAI.h"

#include "Script/Match/Peer/Roles.h"

// Outside the plays that the batting client reports, such as a walk or a home run, he runs by himself on both.
bool KXActionHitterAI::Replays() const {
    return m_eHitterCtrlMode == eActionCtrlMode::PvPAI && Roles::AreRunnersReported() && IsActiveRunner();
}

void KXActionHitterAI::OnFixedUpdateToStandIdle(int stateID) {
    if (!Replays()) return KXActionHitterMN::OnFixedUpdateToStandIdle(stateID);
    m_fSpeed(0);
    // Calls and runs are this client's to decide. No message reports a runner who has slid home.
    if (!CheckExceptionToActive() || CheckSharedBase()) return;
    constexpr eBASE Home = eBASE::BASE_HOME;
    const bool hasComeHome = GetInBase() == Home && m_eBaseOfDest() == Home && m_eBaseOfMainSafe() != Home;
    if (hasComeHome && CheckSafeToTagUp(Home)) SafeBase(Home);
}

void KXActionHitterAI::OnFixedUpdateToLeadIdle(int stateID) {
    Replays() ? m_fSpeed(0) : KXActionHitterMN::OnFixedUpdateToLeadIdle(stateID);
}

void KXActionHitterAI::OnFixedUpdateToRun(int stateID) {
    if (!Replays()) return KXActionHitterMN::OnFixedUpdateToRun(stateID);
    MoveToRunner();
    // The other client reports no more of a runner who has reached his goal there before he set out again here.
    constexpr float LongestRun = 10, LongestReturn = 5;  // seconds
    if (CheckExceptionToActive() && GetInBase() == m_eBaseOfDest() &&
        IsLongBetweenBases(IsFrontRun() ? LongestRun : LongestReturn))
        CheckIdleToSafeBase(false);
}
