#include "Script/UI/InGame/MatchEnd/Spare/KXUIEndGameResultRankController.h"

#include "Script/UI/InGame/MatchFacts.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"

void KXUIEndGameResultRankController::WriteBold(Label* pLabel, std::string_view strText) {
    if (pLabel) pLabel->SetText(Format("[b][ffffff]{0}[-][/b]", strText));
}
void KXUIEndGameResultRankController::SetRankLabel() {
    if (m_labelRank) WriteBold(m_labelRank, std::string(m_labelRank->Text()));
}
void KXUIEndGameResultRankController::AnimationFinish(int iRank) {
    constexpr int Above = 3;
    WriteBold(m_labelRank, Format("{0}", iRank));
    if (auto* pPanel = Object().Get<Panel>()) pPanel->depth = Above;
    m_bActionFinish = true;
}
void KXUIEndGameResultRankController::SetIsMyRanking() {
    if (m_spriteMyRanking) m_spriteMyRanking->Object().SetActive(m_bIsMyTeam);
}
void KXUIEndGameResultRankController::SetClubEmblem(const KXTeam& cTeam) {
    MatchFacts::SetPatch(m_spriteClubEmblem, cTeam);
}

DESCRIBE(KXUIEndGameResultRankController)
