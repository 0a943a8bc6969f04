/*
 * Fills the cards of the two clubs and slides them in from the sides. OnEnable notes where the
 * cards rest, writes their texts and sets the clock to 0; OnFrame moves the clock on and Put
 * places both cards by it. Below 0 the clock means that the cards were never set up, and OnFrame
 * does nothing.
 */
#include "Script/UI/InGame/KXUI_StartGameClubInfo.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

DESCRIBE(KXUIClubInfomationManager)
INGAME_UI(KXUI_StartGameClubInfo)

void KXUIClubInfomationManager::OnEnable() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    // Both cards are required here because Put uses them without asking. Leaving early keeps a
    // first clock at -1, so Put is not reached.
    if (!pEngine || !pEngine->TeamUser() || !pEngine->TeamOpponent() || !go_myteam || !go_adversaryteam) return;
    // The resting places are read only the first time. Later the cards may stand where a slide was
    // broken off, and reading them again would move their goal.
    if (m_fPassed < 0) {
        m_vMy = go_myteam->place.LocalPosition();
        m_vAdversary = go_adversaryteam->place.LocalPosition();
    }
    m_fPassed = 0;
    const auto Fill = [](const KXTeam& cTeam, Sprite* pLogo, Label* pClub, Label* pWho, std::string_view strWho) {
        MatchFacts::SetPatch(pLogo, cTeam);
        if (pClub) pClub->SetText(MatchFacts::TeamName(cTeam));
        if (pWho) pWho->SetText(KFSLocalization::Get(strWho));
    };
    Fill(*pEngine->TeamUser(), ClubLogoUI_My, label_myclub, My_PlayerNickName, "Ingame_Result_You");
    Fill(*pEngine->TeamOpponent(), ClubLogoUI_Adversary, label_adversaryclub, Adversary_PlayerNickName,
         "Ingame_Result_Computer");
    // Puts the cards outside at once, so that they aren't seen at rest for a frame before they
    // slide.
    Put();
}
void KXUIClubInfomationManager::OnFrame() {
    if (m_fPassed < 0) return;
    m_fPassed += Time().UnscaledDelta();
    Put();
}
void KXUIClubInfomationManager::Put() {
    constexpr float ComesIn = 0.35f, FarOut = 1100;
    // Squaring what is left makes the cards come fast and settle slowly: 1100 out at the start,
    // 275 after 0.175 seconds (half left, 0.5 * 0.5 * 1100), and 0 from 0.35 seconds on. The clamp
    // holds them there.
    const float fLeft = 1 - Clamp01(m_fPassed / ComesIn);
    const Vec3 vOut{fLeft * fLeft * FarOut, 0, 0};
    go_myteam->place.SetLocalPosition(m_vMy - vOut);
    go_adversaryteam->place.SetLocalPosition(m_vAdversary + vOut);
}
