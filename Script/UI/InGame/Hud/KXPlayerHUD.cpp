#include "Script/UI/InGame/Hud/KXPlayerHUD.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/UI/InGame/Fielding/KXUI_Defender.h"
#include "Script/UI/InGame/Fielding/KXUI_Runner.h"
#include "Script/UI/InGame/Hud/KXUIDecisionManager.h"
#include "Script/UI/InGame/Hud/KXUIGameStateBarManager.h"
#include "Script/UI/InGame/Hud/KXUIPlayerHUDController.h"
#include "engine/render/Display.h"
#include "engine/ui/Label.h"

static constexpr Vec3 HalfATag{95, 20, 0};  // units

bool KXPlayerHUD::IsWanted() const {
    const auto isTagged = [](const KXTeam* pTeam) {
        return pTeam && std::ranges::any_of(pTeam->m_dicActorToEnter,
                                            [](const auto& who) { return who.second && who.second->IsActiveHUD(); });
    };
    return isTagged(Single::Engine()->TeamUser()) || isTagged(Single::Engine()->TeamOpponent()) ||
           KXUIGameStateBarManager::IsCheat();
}

// A shout stands where the tags would be.
bool KXPlayerHUD::IsCalled() {
    const auto* pCalls = KXUIManager::Instance()->GetUI<KXUIDecisionManager>();
    return pCalls && (pCalls->IsActiveUnit(eDecisionUnit::Out) || pCalls->IsActiveUnit(eDecisionUnit::Safe));
}

// Those for runners and throws. They and the hints beside them lie above the tags.
void KXPlayerHUD::FindKeys() {
    m_listKey.clear();
    const auto add = [this](const Component& control, Vec3 vMiddle, Vec2 vSize) {
        m_listKey.push_back({Place().ToLocal(control.Place().ToWorld(vMiddle)), Vec3{vSize.x, vSize.y, 0} / 2});
    };
    const KXUIManager& screens = *KXUIManager::Instance();
    for (const IngameUI* pPanel :
         std::initializer_list<const IngameUI*>{screens.GetUI<KXUI_Runner>(), screens.GetUI<KXUI_Defender>()}) {
        if (!pPanel || !pPanel->Active()) continue;
        for (const TouchBox* pBox : pPanel->Object().AllDown<TouchBox>())
            add(*pBox, pBox->Center(), {pBox->Size().x, pBox->Size().y});
        for (const Label* pHint : pPanel->Object().AllDown<Label>()) {
            const Rect r = pHint->LocalRect();
            add(*pHint, {r.Center().x, r.Center().y, 0}, {r.width, r.height});
        }
    }
}

// After the players have moved.
void KXPlayerHUD::OnLate() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    m_iUsed = 0;
    FindKeys();
    if (pEngine && pEngine->TeamUser() && pEngine->TeamOpponent() && !IsCalled()) {
        Add(*pEngine->GetTeamToAttack());
        Add(*pEngine->GetTeamToDefense());
    }
    for (size_t i = 0; i < m_arrHUD.size(); ++i) m_arrHUD[i]->Object().SetActive(i < m_iUsed);
}
void KXPlayerHUD::Add(const KXTeam& cTeam) {
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    const bool tagsAll = KXUIGameStateBarManager::IsCheat();
    // Beside the man who plays a ball in the outfield the others are out of the picture, or hidden as they stand before
    // it.
    const bool bAlone = Single::Camera()->Shot() == eMatchShot::Outfield;
    for (const auto& [eWho, pActor] : cTeam.m_dicActorToEnter) {
        if (!pActor || !(tagsAll ? pActor->IsActiveActor() : pActor->IsActiveHUD()) || m_iUsed == m_arrHUD.size() ||
            (bAlone && pActor != CameraController::GetFielder()))
            continue;
        KXUIPlayerHUDController& cHUD = *m_arrHUD[m_iUsed];
        if (!PutTag(cHUD, pActor->GetPosition(true)) || IsOnKey(cHUD) || IsOnTag(cHUD)) continue;
        ++m_iUsed;
        const bool bFlies = pBall && pBall->IsState(eBallState::HitToFly);
        cHUD.Set(*pActor->Info(), cTeam.m_bIsAttacker ? eStatType::RunSpeed
                                  : bFlies            ? eStatType::Defend
                                                      : eStatType::Throwing);
    }
}
// Below his feet, or above his cap when the ball or a key is there. False: the picture doesn't show him.
bool KXPlayerHUD::PutTag(KXUIPlayerHUDController& cHUD, Vec3 vFeet) const {
    constexpr float TopOfCap = 1.7f, Clear = 39;  // metres; units to the tag's middle
    constexpr Vec2 BallNear{110, 45};             // units between the middles of tag and ball
    if (!cHUD.Follow(vFeet, -Clear)) return false;
    if (IsOnKey(cHUD)) return cHUD.Follow(vFeet + Axis::Up * TopOfCap, Clear);
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    Vec2 vBall, vMan;
    if (!pBall || !pBall->IsActive() || !TheDisplay().ToScreen(pBall->GetPosition(), vBall) ||
        !TheDisplay().ToScreen(vFeet, vMan))
        return true;
    const Vec2 vApart = vBall - vMan - Vec2{0, Clear};
    const bool bOnBall = Abs(vApart.x) < BallNear.x && Abs(vApart.y) < BallNear.y;
    return !bOnBall || cHUD.Follow(vFeet + Axis::Up * TopOfCap, Clear);
}
static bool LiesOn(const KXUIPlayerHUDController& cHUD, const Bounds& other) {
    const Vec3 vApart = other.center - cHUD.Place().LocalPosition(), vReach = other.extents + HalfATag;
    return Abs(vApart.x) < vReach.x && Abs(vApart.y) < vReach.y;
}
bool KXPlayerHUD::IsOnKey(const KXUIPlayerHUDController& cHUD) const {
    return std::ranges::any_of(m_listKey, [&](const Bounds& key) { return LiesOn(cHUD, key); });
}
// Whether it would lie on a tag that has been placed before it.
bool KXPlayerHUD::IsOnTag(const KXUIPlayerHUDController& cHUD) const {
    return std::any_of(m_arrHUD.begin(), m_arrHUD.begin() + static_cast<std::ptrdiff_t>(m_iUsed), [&](auto& cOther) {
        return LiesOn(cHUD, {cOther->Place().LocalPosition(), HalfATag});
    });
}

INGAME_UI(KXPlayerHUD)
