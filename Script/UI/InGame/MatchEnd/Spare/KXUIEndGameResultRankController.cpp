#include "Script/UI/InGame/MatchEnd/Spare/KXUIEndGameResultRankController.h"

#include "Script/UI/InGame/MatchFacts.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"

void KXUIEndGameResultRankController::WriteBold(Label* label, std::string_view text) {
    if (label) label->SetText(Format("[b][ffffff]{0}[-][/b]", text));
}
void KXUIEndGameResultRankController::SetRankLabel() {
    if (m_labelRank) WriteBold(m_labelRank, std::string(m_labelRank->Text()));
}
void KXUIEndGameResultRankController::AnimationFinish(int rank) {
    constexpr int Above = 3;
    WriteBold(m_labelRank, Format("{0}", rank));
    if (auto* panel = Object().Get<Panel>()) panel->depth = Above;
    m_bActionFinish = true;
}
void KXUIEndGameResultRankController::SetIsMyRanking() {
    if (m_spriteMyRanking) m_spriteMyRanking->Object().SetActive(m_bIsMyTeam);
}
void KXUIEndGameResultRankController::SetClubEmblem(const KXTeam& team) {
    MatchFacts::SetPatch(m_spriteClubEmblem, team);
}

DESCRIBE(KXUIEndGameResultRankController)
