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

void KXUIDecision_Unit::Show(float fSeconds) {
    if (Object().ActiveSelf() && m_fPassed <= m_fStays) return;
    m_fPassed = 0;
    m_fStays = fSeconds;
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
    const float fIn = Clamp01(m_fPassed / TimeOf("ShoutIn")), fLeft = fIn - 1;
    const float fPart = 1 + fLeft * fLeft * ((Overshoot + 1) * fLeft + Overshoot);
    const float fScale = jumps ? Mix(Large, 1, fPart) : 1;
    Place().SetLocalScale({fScale, fScale, 1});
    if (auto* pPanel = Object().Get<Panel>())
        pPanel->SetAlpha(Clamp01(fIn * 3) * (1 - Clamp01((m_fPassed - m_fStays) / TimeOf("ShoutOut"))));
}

bool KXUIDecision_Pitch::SetValue(const KXUIDecisionEvent&) {
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    Write(m_labelPitchType, pBall ? pBall->GetStringToPitchType() : std::string());
    Write(m_labelPitchSpeed, pBall ? pBall->GetStringToPitchSpeed() : std::string());
    return true;
}

bool KXUIDecision_FlyDist::SetValue(const KXUIDecisionEvent& event) {
    Write(m_labelDist, std::to_string(ToInt(event.m_fFlyDistance)));
    return event.m_fFlyDistance != 0;
}

bool KXUIDecision_HomeRun::SetValue(const KXUIDecisionEvent& event) {
    const KXActor* pBatter = event.m_pActor ? event.m_pActor : Single::Engine()->GetActorToNowHitter(false);
    const std::string strName = pBatter ? MatchFacts::PlayerName(*pBatter->Info()) : std::string();
    const int iMetres = ToInt(event.m_fFlyDistance);
    Write(m_labelHitterInfo,
          iMetres > 0 ? Format(KFSLocalization::Get("Ingame_HomeRun_Info"), strName, iMetres) : strName);
    return true;
}
// Beside the batter, who watches his ball from one side of the picture, as far as the screen has room.
void KXUIDecision_HomeRun::Put() {
    constexpr float Aside = 150, Margin = 30;  // units
    KXUIDecision_Unit::Put();
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    const float fRoom = (TheDisplay().Across() - m_labelCall->TextSize().x) / 2 - Margin;
    const float fAside = Clamp(fRoom, 0.0f, Aside);
    Place().SetLocalPosition({pHitter && pHitter->IsLeftHand() ? -fAside : fAside, Place().LocalPosition().y, 0});
}

bool KXUIDecision_HitTimming::SetValue(const KXUIDecisionEvent&) {
    constexpr float JustRight = 10, Most = 150, UnitsOfPoint = 1.8f;
    const KXActionHitter* pBatter = Single::Engine()->GetActionToNowHitter(false);
    const auto* pData = pBatter && pBatter->m_pHitInfo ? pBatter->m_pHitInfo->m_pHitData.get() : nullptr;
    if (!pData || pData->m_eDirToHitFail == eDirection3D::None) return false;
    const float fTiming = pData->m_fHitTiming;
    ::Show(m_pSlowSpeed, fTiming > JustRight);
    ::Show(m_pFastSpeed, fTiming < -JustRight);
    m_pThumb->place.SetLocalPosition({Clamp(fTiming / Most, -1.0f, 1.0f) * reach, 0, 0});
    const auto fGauge = static_cast<float>(pBatter->Info()->SkillRecordInfo.GetSkillRecord(eSkillRecord::timing_gauge));
    m_pTeoGauge->Object().SetActive(fGauge > 0);
    if (fGauge > 0) m_pTeoGauge->SetWidth(static_cast<int>(std::nearbyint(fGauge * UnitsOfPoint)));
    return true;
}

bool KXUIDecision_Score::SetValue(const KXUIDecisionEvent&) {
    const KXTeam *pAway = Single::Engine()->GetTeamToAway(), *pHome = Single::Engine()->GetTeamToHome();
    if (!pAway || !pHome) return false;
    MatchFacts::SetName(m_pAwayName, *pAway);
    MatchFacts::SetName(m_pHomeName, *pHome);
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
    const float fIn = Clamp01((m_fPassed - ShowsFrom) / Slide),
                fOut = Clamp01((m_fPassed - ShowsFrom - Slide - Rests) / Slide);
    Place().SetLocalPosition({FromLeft * (1 - fIn) + ToRight * fOut, Place().LocalPosition().y, 0});
    if (auto* pPanel = Object().Get<Panel>()) pPanel->SetAlpha(fIn > 0 ? 1 : 0);
}

DESCRIBE(KXUIDecision_Unit)
DESCRIBE(KXUIDecision_Empty)
DESCRIBE(KXUIDecision_Pitch)
DESCRIBE(KXUIDecision_HomeRun)
DESCRIBE(KXUIDecision_FlyDist)
DESCRIBE(KXUIDecision_HitTimming)
DESCRIBE(KXUIDecision_Score)
DESCRIBE(KXUIDecision_ChangePlayer)
