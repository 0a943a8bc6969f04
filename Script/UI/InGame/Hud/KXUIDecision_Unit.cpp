#include "Script/UI/InGame/Hud/KXUIDecision_Unit.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/render/Display.h"
#include "engine/render/Theme.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"

void KXUIDecision_Unit::Show(float seconds) {
    if (Object().ActiveSelf() && m_fPassed <= m_fStays) return;
    m_fPassed = 0;
    m_fStays = seconds;
    SetActive(true);
    Put();
}
void KXUIDecision_Unit::OnFrame() {
    if (Single::Engine()->IsPause) return;
    m_fPassed += Time().Delta();
    Put();
    if (m_fPassed > m_fStays + TimeOf("ShoutOut")) SetActive(false);
}
void KXUIDecision_Unit::Put() {
    constexpr float Large = 1.6f, Overshoot = 1.7f;
    const float in = Clamp01(m_fPassed / TimeOf("ShoutIn")), left = in - 1;
    // It shrinks a little below its size and comes back to it.
    const float part = 1 + left * left * ((Overshoot + 1) * left + Overshoot);
    const float scale = jumps ? Mix(Large, 1, part) : 1;
    Place().SetLocalScale({scale, scale, 1});
    if (auto* panel = Object().Get<Panel>())
        panel->SetAlpha(Clamp01(in * 3) * (1 - Clamp01((m_fPassed - m_fStays) / TimeOf("ShoutOut"))));
}

bool KXUIDecision_Pitch::SetValue(const KXUIDecisionEvent&) {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    Write(m_labelPitchType, ball ? ball->GetStringToPitchType() : std::string());
    Write(m_labelPitchSpeed, ball ? ball->GetStringToPitchSpeed() : std::string());
    return true;
}

bool KXUIDecision_FlyDist::SetValue(const KXUIDecisionEvent& event) {
    Write(m_labelDist, std::to_string(ToInt(event.m_fFlyDistance)));
    return event.m_fFlyDistance != 0;
}

bool KXUIDecision_HomeRun::SetValue(const KXUIDecisionEvent& event) {
    const KXActor* batter = event.m_pActor ? event.m_pActor : Single::Engine()->GetActorToNowHitter(false);
    const std::string name = batter ? MatchFacts::PlayerName(*batter->Info()) : std::string();
    const int metres = ToInt(event.m_fFlyDistance);
    Write(m_labelHitterInfo, metres > 0 ? Format(KFSLocalization::Get("Ingame_HomeRun_Info"), name, metres) : name);
    return true;
}
// Beside the batter, who watches his ball from one side of the picture, as far as the screen has room.
void KXUIDecision_HomeRun::Put() {
    constexpr float Aside = 150, Margin = 30;  // units
    KXUIDecision_Unit::Put();
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    const float room = (TheDisplay().Across() - m_labelCall->TextSize().x) / 2 - Margin;
    const float aside = Clamp(room, 0.0f, Aside);
    Place().SetLocalPosition({hitter && hitter->IsLeftHand() ? -aside : aside, Place().LocalPosition().y, 0});
}

bool KXUIDecision_HitTimming::SetValue(const KXUIDecisionEvent&) {
    constexpr float JustRight = 10, Most = 150, UnitsOfPoint = 1.8f;
    const KXActionHitter* batter = Single::Engine()->GetActionToNowHitter(false);
    const auto* data = batter && batter->m_pHitInfo ? batter->m_pHitInfo->m_pHitData.get() : nullptr;
    if (!data || data->m_eDirToHitFail == eDirection3D::None) return false;
    const float timing = data->m_fHitTiming;
    ::Show(m_pSlowSpeed, timing > JustRight);
    ::Show(m_pFastSpeed, timing < -JustRight);
    m_pThumb->place.SetLocalPosition({Clamp(timing / Most, -1.0f, 1.0f) * reach, 0, 0});
    const auto gauge = static_cast<float>(batter->Info()->SkillRecordInfo.GetSkillRecord(eSkillRecord::timing_gauge));
    m_pTeoGauge->Object().SetActive(gauge > 0);
    if (gauge > 0) m_pTeoGauge->SetWidth(static_cast<int>(std::nearbyint(gauge * UnitsOfPoint)));
    return true;
}

bool KXUIDecision_Score::SetValue(const KXUIDecisionEvent&) {
    const KXTeam *away = Single::Engine()->GetTeamToAway(), *home = Single::Engine()->GetTeamToHome();
    if (!away || !home) return false;
    MatchFacts::SetName(m_pAwayName, *away);
    MatchFacts::SetName(m_pHomeName, *home);
    Write(m_pAwayScore, Single::GameState()->GetTotalScoreToAway());
    Write(m_pHomeScore, Single::GameState()->GetTotalScoreToHome());
    return true;
}

bool KXUIDecision_ChangePlayer::SetValue(const KXUIDecisionEvent& event) {
    ::Show(m_pTitleToHitter, event.m_eChangePlayerType == eActorType::Hitter);
    ::Show(m_pTitleToPitcher, event.m_eChangePlayerType == eActorType::Pitcher);
    ::Show(m_pTitleToRunner, event.m_eChangePlayerType == eActorType::Runner);
    if (event.m_pChangePlayerTo && event.m_pChangePlayerFrom)
        Write(m_pMessage, Format(KFSLocalization::Get("Ingame_Change_Message"),
                                 MatchFacts::PlayerName(*event.m_pChangePlayerTo->Info()),
                                 MatchFacts::PlayerName(*event.m_pChangePlayerFrom->Info())));
    return true;
}
void KXUIDecision_ChangePlayer::Put() {
    constexpr float Slide = 0.5f, Rests = 1;           // seconds
    constexpr float FromLeft = -1100, ToRight = 2500;  // units
    const float ShowsFrom = Single::GameStep()->IsPlayStep() ? 1 : 0.5f;
    const float in = Clamp01((m_fPassed - ShowsFrom) / Slide),
                out = Clamp01((m_fPassed - ShowsFrom - Slide - Rests) / Slide);
    Place().SetLocalPosition({FromLeft * (1 - in) + ToRight * out, Place().LocalPosition().y, 0});
    if (auto* panel = Object().Get<Panel>()) panel->SetAlpha(in > 0 ? 1 : 0);
}

DESCRIBE(KXUIDecision_Unit)
DESCRIBE(KXUIDecision_Empty)
DESCRIBE(KXUIDecision_Pitch)
DESCRIBE(KXUIDecision_HomeRun)
DESCRIBE(KXUIDecision_FlyDist)
DESCRIBE(KXUIDecision_HitTimming)
DESCRIBE(KXUIDecision_Score)
DESCRIBE(KXUIDecision_ChangePlayer)
