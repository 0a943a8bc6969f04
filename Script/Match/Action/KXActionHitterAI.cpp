#include "Script/Match/Action/KXActionHitterAI.h"

#include "Script/Match/Peer/Roles.h"

// Outside the plays that the batting client reports, such as a walk or a home run, he runs by himself on both.
bool KXActionHitterAI::Replays() const {
    return m_eHitterCtrlMode == eActionCtrlMode::PvPAI && Roles::AreRunnersReported() && IsActiveRunner();
}

void KXActionHitterAI::OnFixedUpdateToStandIdle(int iStateID) {
    if (!Replays()) return KXActionHitterMN::OnFixedUpdateToStandIdle(iStateID);
    m_fSpeed(0);
    // Calls and runs are this client's to decide. No message reports a runner who has slid home.
    if (CheckExceptionToActive() && !CheckSharedBase()) ScoreIfHome();
}

void KXActionHitterAI::ScoreIfHome() {
    constexpr eBASE Home = eBASE::BASE_HOME;
    const bool hasComeHome = GetInBase() == Home && m_eBaseOfDest() == Home && m_eBaseOfMainSafe() != Home;
    if (hasComeHome && CheckSafeToTagUp(Home)) SafeBase(Home);
}

void KXActionHitterAI::OnFixedUpdateToLeadIdle(int iStateID) {
    Replays() ? m_fSpeed(0) : KXActionHitterMN::OnFixedUpdateToLeadIdle(iStateID);
}

void KXActionHitterAI::OnFixedUpdateToRun(int iStateID) {
    if (!Replays()) return KXActionHitterMN::OnFixedUpdateToRun(iStateID);
    MoveToRunner();
    // After a turn near the plate, the other client may have counted his run before he is there again.
    constexpr float LongestRun = 10;  // seconds
    if (CheckExceptionToActive() && IsLongBetweenBases(LongestRun)) ScoreIfHome();
}
