#include "Script/UI/InGame/KXPlayerHUD.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "Script/UI/InGame/KXUIDecisionManager.h"
#include "engine/render/Display.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Ui.h"

DESCRIBE(KXUIFollowTarget)
DESCRIBE(KXUIPlayerHUDController)
INGAME_UI(KXPlayerHUD)

bool KXUIFollowTarget::Follow(Vec3 vPoint) {
    Vec2 at;
    const Vec2 screen = ScreenSize(Object());
    if (!TheDisplay().ToScreen(vPoint, at) || !Rect{0, 0, screen.x, screen.y}.Contains(at)) return false;
    Place().SetLocalPosition({std::floor(at.x - screen.x / 2), std::floor(screen.y / 2 - at.y), 0});
    return true;
}

void KXUIPlayerHUDController::SetPlayerName(std::string_view strName) {
    if (m_labelPlayerName && m_labelPlayerName->Text() != strName) m_labelPlayerName->SetText(strName);
}
void KXUIPlayerHUDController::SetAbility(std::string_view strText, Color color) {
    if (!m_labelAbility) return;
    if (m_labelAbility->Text() != strText) m_labelAbility->SetText(strText);
    m_labelAbility->color = color;
}
void KXUIPlayerHUDController::SetActive(bool bActive, bool bExhausted) {
    if (Object().ActiveSelf() != bActive) Object().SetActive(bActive);
    if (m_spritePlayerImage && m_spritePlayerImage->ActiveSelf() != bExhausted)
        m_spritePlayerImage->SetActive(bExhausted);
}

std::optional<bool> KXPlayerHUD::IsWanted() const {
    using enum eGameStep;
    return IsStep({StealPlay, CheckPlay, ErrorPlay, HitsPlay, GroundRuleDoublePlay});
}

// A shout stands where the names would be.
bool KXPlayerHUD::IsCalled() {
    using enum eDecisionUnit;
    const auto* pCalls = KXUIManager::Instance()->GetUI<KXUIDecisionManager>();
    return pCalls && (pCalls->IsActiveUnit(Out) || pCalls->IsActiveUnit(Safe) || pCalls->IsActiveUnit(Hits) ||
                      pCalls->IsActiveUnit(Error));
}

// After the players have moved.
void KXPlayerHUD::OnLate() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    m_iUsed = 0;
    if (pEngine && pEngine->TeamUser() && pEngine->TeamOpponent() && !IsCalled()) {
        Add(*pEngine->GetTeamToDefense());
        Add(*pEngine->GetTeamToAttack());
    }
    for (size_t i = m_iUsed; i < m_arrHUD.size(); ++i)
        if (m_arrHUD[i]) m_arrHUD[i]->SetActive(false, false);
}
void KXPlayerHUD::Add(const KXTeam& cTeam) {
    constexpr float AboveHead = 2.15f;
    for (const auto& [eWho, pActor] : cTeam.m_dicActorToEnter) {
        if (!pActor || !pActor->IsActiveHUD() || m_iUsed == m_arrHUD.size()) continue;
        KXUIPlayerHUDController* pHUD = m_arrHUD[m_iUsed];
        if (!pHUD) continue;
        const Vec3 vFeet = pActor->GetPosition(true);
        const Vec3 vPoint = cTeam.m_bIsAttacker ? vFeet : vFeet + Axis::Up * AboveHead;
        if (!pHUD->Follow(vPoint)) continue;
        ++m_iUsed;
        pHUD->SetPlayerName(Upper(KFSLocalization::GetPlayerName(pActor->Info()->strPlayerName())));
        cTeam.m_bIsAttacker ? SetHUDToAttacker(*pHUD, *pActor) : SetHUDToDefender(*pHUD, *pActor);
        pHUD->SetActive(true, pActor->Info()->Health <= 0);
    }
}
void KXPlayerHUD::SetHUDToAttacker(KXUIPlayerHUDController& cHUD, const KXActor& cActor) const {
    const float fSpeed = cActor.Info()->ViewRunSpeed();
    cHUD.SetAbility(Format("{0} {1}", KFSLocalization::Get("brunt_simpleinfo"), ToInt(fSpeed + 0.5f)),
                    ColorOf(GetColorToAbility(fSpeed)));
}
// While a hit ball flies his catching counts, then his throw.
void KXPlayerHUD::SetHUDToDefender(KXUIPlayerHUDController& cHUD, const KXActor& cActor) const {
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    const bool bFlies = pBall && pBall->IsState(eBallState::HitToFly);
    const float fValue = bFlies ? cActor.Info()->ViewDefend() : cActor.Info()->ViewThrowing();
    cHUD.SetAbility(Format("{0} {1}", KFSLocalization::Get(bFlies ? "defense_simpleinfo" : "throw_simpleinfo"),
                           ToInt(fValue + 0.5f)),
                    ColorOf(GetColorToAbility(fValue)));
}
std::string_view KXPlayerHUD::GetColorToAbility(float fValue) {
    constexpr float Good = 80, Excellent = 120;
    return fValue > Excellent ? "Sun" : fValue > Good ? "Mint" : "Cream";
}
