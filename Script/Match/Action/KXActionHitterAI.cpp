#include "Script/Match/Action/KXActionHitterAI.h"

#include "Script/Match/Peer/Roles.h"

// Outside the plays that the batting client reports, such as a walk or a home run, he runs by himself on both.
bool KXActionHitterAI::Replays() const {
    return m_eHitterCtrlMode == eActionCtrlMode::PvPAI && Roles::AreRunnersReported() && IsActiveRunner();
}

void KXActionHitterAI::OnFixedUpdateToStandIdle(int iStateID) {
    if (!Replays()) return KXActionHitterMN::OnFixedUpdateToStandIdle(iStateID);
    m_fSpeed(0);
    if (CheckExceptionToActive()) CheckSharedBase();  // a call, and calls are this client's to make
}

void KXActionHitterAI::OnFixedUpdateToLeadIdle(int iStateID) {
    Replays() ? m_fSpeed(0) : KXActionHitterMN::OnFixedUpdateToLeadIdle(iStateID);
}

void KXActionHitterAI::OnFixedUpdateToRun(int iStateID) {
    Replays() ? MoveToRunner() : KXActionHitterMN::OnFixedUpdateToRun(iStateID);
}
