#include "Script/UI/InGame/MatchEnd/KXUIEndGameResultController.h"

#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/MarkUp.h"
#include "engine/ui/Sprite.h"

void KXUIEndGameResultController::SetBBCode(bool hasWon) { m_strBBCode = hasWon ? "1c2344" : "9195b4"; }
void KXUIEndGameResultController::SetHasMyTeam() {
    if (m_spriteBackPanel) m_spriteBackPanel->SetAlpha(m_bIsMyTeam ? 1 : 0.5f);
}
void KXUIEndGameResultController::SetEmblem(const KXTeam& away, const KXTeam& home) {
    MatchFacts::SetPatch(m_spriteEmblem_Away, away);
    MatchFacts::SetPatch(m_spriteEmblem_Home, home);
    Write(m_labelTeamName_Away, Harmless(MatchFacts::TeamName(away)));
    Write(m_labelTeamName_Home, Harmless(MatchFacts::TeamName(home)));
}
void KXUIEndGameResultController::SetTotalScore(int awayScore, int homeScore) {
    SetBBCode(awayScore >= homeScore);
    Write(m_labelScore_Away, Format("[b][{0}]{1}[-][/b]", m_strBBCode, awayScore));
    SetBBCode(homeScore >= awayScore);
    Write(m_labelScore_Home, Format("[b][{0}]{1}[-][/b]", m_strBBCode, homeScore));
    Write(m_labelBar, "[b][d9c08f]:[-][/b]");
}

DESCRIBE(KXUIEndGameResultController)
