#include "Script/UI/InGame/MatchEnd/KXUIEndGameResultController.h"

#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/MarkUp.h"
#include "engine/ui/Sprite.h"

void KXUIEndGameResultController::SetBBCode(bool bWinner) { m_strBBCode = bWinner ? "1c2344" : "9195b4"; }
void KXUIEndGameResultController::SetHasMyTeam() {
    if (m_spriteBackPanel) m_spriteBackPanel->SetAlpha(m_bIsMyTeam ? 1 : 0.5f);
}
void KXUIEndGameResultController::SetEmblem(const KXTeam& cAway, const KXTeam& cHome) {
    MatchFacts::SetPatch(m_spriteEmblem_Away, cAway);
    MatchFacts::SetPatch(m_spriteEmblem_Home, cHome);
    Write(m_labelTeamName_Away, Harmless(MatchFacts::TeamName(cAway)));
    Write(m_labelTeamName_Home, Harmless(MatchFacts::TeamName(cHome)));
}
void KXUIEndGameResultController::SetTotalScore(int iAway, int iHome) {
    SetBBCode(iAway >= iHome);
    Write(m_labelScore_Away, Format("[b][{0}]{1}[-][/b]", m_strBBCode, iAway));
    SetBBCode(iHome >= iAway);
    Write(m_labelScore_Home, Format("[b][{0}]{1}[-][/b]", m_strBBCode, iHome));
    Write(m_labelBar, "[b][d9c08f]:[-][/b]");
}

DESCRIBE(KXUIEndGameResultController)
