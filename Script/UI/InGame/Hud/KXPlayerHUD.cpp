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
    const auto isTagged = [](const KXTeam* team) {
        return team && std::ranges::any_of(team->m_dicActorToEnter,
                                           [](const auto& who) { return who.second && who.second->IsActiveHUD(); });
    };
    return isTagged(Single::Engine()->TeamUser()) || isTagged(Single::Engine()->TeamOpponent()) ||
           KXUIGameStateBarManager::IsCheat();
}

// A shout stands where the tags would be.
bool KXPlayerHUD::IsCalled() {
    const auto* calls = KXUIManager::Instance()->GetUI<KXUIDecisionManager>();
    return calls && (calls->IsActiveUnit(eDecisionUnit::Out) || calls->IsActiveUnit(eDecisionUnit::Safe));
}

// Those for runners and throws. They and the hints beside them lie above the tags.
void KXPlayerHUD::FindKeys() {
    m_listKey.clear();
    const auto add = [this](const Component& control, Vec3 middle, Vec2 size) {
        m_listKey.push_back({Place().ToLocal(control.Place().ToWorld(middle)), Vec3{size.x, size.y, 0} / 2});
    };
    const KXUIManager& screens = *KXUIManager::Instance();
    for (const IngameUI* panel :
         std::initializer_list<const IngameUI*>{screens.GetUI<KXUI_Runner>(), screens.GetUI<KXUI_Defender>()}) {
        if (!panel || !panel->Active()) continue;
        for (const TouchBox* box : panel->Object().AllDown<TouchBox>())
            add(*box, box->Center(), {box->Size().x, box->Size().y});
        for (const Label* hint : panel->Object().AllDown<Label>()) {
            const Rect r = hint->LocalRect();
            add(*hint, {r.Center().x, r.Center().y, 0}, {r.width, r.height});
        }
    }
}

// After the players have moved.
void KXPlayerHUD::OnLate() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    m_iUsed = 0;
    FindKeys();
    if (engine && engine->TeamUser() && engine->TeamOpponent() && !IsCalled()) {
        Add(*engine->GetTeamToAttack());
        Add(*engine->GetTeamToDefense());
    }
    for (size_t i = 0; i < m_arrHUD.size(); ++i) m_arrHUD[i]->Object().SetActive(i < m_iUsed);
}
void KXPlayerHUD::Add(const KXTeam& team) {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    const bool tagsAll = KXUIGameStateBarManager::IsCheat();
    // Beside the man who plays a ball in the outfield the others are out of the picture, or hidden as they stand before
    // it.
    const bool alone = Single::Camera()->Shot() == eMatchShot::Outfield;
    for (const auto& [who, actor] : team.m_dicActorToEnter) {
        if (!actor || !(tagsAll ? actor->IsActiveActor() : actor->IsActiveHUD()) || m_iUsed == m_arrHUD.size() ||
            (alone && actor != CameraController::GetFielder()))
            continue;
        KXUIPlayerHUDController& hud = *m_arrHUD[m_iUsed];
        if (!PutTag(hud, actor->GetPosition(true)) || IsOnKey(hud) || IsOnTag(hud)) continue;
        ++m_iUsed;
        const bool flies = ball && ball->IsState(eBallState::HitToFly);
        hud.Set(*actor->Info(), team.m_bIsAttacker ? eStatType::RunSpeed
                                : flies            ? eStatType::Defend
                                                   : eStatType::Throwing);
    }
}
// Below his feet, or above his cap when the ball or a key is there. False: the picture doesn't show him.
bool KXPlayerHUD::PutTag(KXUIPlayerHUDController& hud, Vec3 feet) const {
    constexpr float TopOfCap = 1.7f, Clear = 39;  // metres; units to the tag's middle
    constexpr Vec2 BallNear{110, 45};             // units between the middles of tag and ball
    if (!hud.Follow(feet, -Clear)) return false;
    if (IsOnKey(hud)) return hud.Follow(feet + Axis::Up * TopOfCap, Clear);
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    Vec2 ballPos, manPos;
    if (!ball || !ball->IsActive() || !TheDisplay().ToScreen(ball->GetPosition(), ballPos) ||
        !TheDisplay().ToScreen(feet, manPos))
        return true;
    const Vec2 apart = ballPos - manPos - Vec2{0, Clear};
    const bool onBall = Abs(apart.x) < BallNear.x && Abs(apart.y) < BallNear.y;
    return !onBall || hud.Follow(feet + Axis::Up * TopOfCap, Clear);
}
static bool LiesOn(const KXUIPlayerHUDController& hud, const Bounds& other) {
    const Vec3 apart = other.center - hud.Place().LocalPosition(), reach = other.extents + HalfATag;
    return Abs(apart.x) < reach.x && Abs(apart.y) < reach.y;
}
bool KXPlayerHUD::IsOnKey(const KXUIPlayerHUDController& hud) const {
    return std::ranges::any_of(m_listKey, [&](const Bounds& key) { return LiesOn(hud, key); });
}
// Whether it would lie on a tag that has been placed before it.
bool KXPlayerHUD::IsOnTag(const KXUIPlayerHUDController& hud) const {
    return std::any_of(m_arrHUD.begin(), m_arrHUD.begin() + static_cast<std::ptrdiff_t>(m_iUsed), [&](auto& other) {
        return LiesOn(hud, {other->Place().LocalPosition(), HalfATag});
    });
}

INGAME_UI(KXPlayerHUD)
