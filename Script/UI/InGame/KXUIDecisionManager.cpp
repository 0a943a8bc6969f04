/*
 * Turns decision events into shouts and notices over the field. SetDecision finds the unit in
 * Slots, clears what may not stand beside it, lets it fill itself through SetValue and starts it
 * with Show; from there the unit's OnFrame ages it, animates it and switches it off. While the
 * lock is on, SetDecision ignores events, but SetActive and SetDisableALL still work.
 */
#include "Script/UI/InGame/KXUIDecisionManager.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/KXUIEndGameResult.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"

DESCRIBE(KXUIDecision_Unit)
DESCRIBE(KXUIDecision_Empty)
DESCRIBE(KXUIDecision_Pitch)
DESCRIBE(KXUIDecision_HomeRun)
DESCRIBE(KXUIDecision_HitTimming)
DESCRIBE(KXUIDecision_Score)
DESCRIBE(KXUIDecision_ChangePlayer)
INGAME_UI(KXUIDecisionManager)

namespace {
// No actor gives an empty name, so callers can format their message without a check of their own.
std::string PlayerName(const KXActor* pActor) {
    return pActor ? KFSLocalization::GetPlayerName(pActor->Info()->strPlayerName()) : std::string();
}
}  // namespace

// ---- units

// One that stands already keeps its time.
void KXUIDecision_Unit::Show(float fSeconds) {
    if (Object().ActiveSelf()) return;
    m_fPassed = 0;
    m_fStays = fSeconds;
    SetActive(true);
    // Places the unit at time zero at once; otherwise it could appear for a frame with the scale
    // and alpha that its last run ended with.
    Put();
}
void KXUIDecision_Unit::OnFrame() {
    // A pause freezes the age, so a shout doesn't run out behind it.
    if (Single::Engine()->IsPause) return;
    m_fPassed += Time().Delta();
    Put();
    // The stay includes the jump in but not the fade: a unit shown for 1.5 seconds starts to fade
    // at 1.5 and goes off once the ShoutOut time has passed as well.
    if (m_fPassed > m_fStays + TimeOf("ShoutOut")) SetActive(false);
}
void KXUIDecision_Unit::Put() {
    constexpr float Large = 1.6f, Overshoot = 1.7f;
    const float fIn = Clamp01(m_fPassed / TimeOf("ShoutIn")), fLeft = fIn - 1;
    // An ease-out that overshoots: 0 at the start, 1 at the end and a little above 1 in between.
    // Halfway, fLeft is -0.5 and fPart is 1.0875, so the scale is 1.6 - 0.6 * 1.0875 = 0.9475: the
    // shout shrinks slightly below its size and then settles at 1.
    const float fPart = 1 + fLeft * fLeft * ((Overshoot + 1) * fLeft + Overshoot);
    const float fScale = jumps ? Large + (1 - Large) * fPart : 1;
    Place().SetLocalScale({fScale, fScale, 1});
    // Fully opaque after a third of the jump in, and then until m_fStays; the second factor stays
    // 1 up to there and falls to 0 over the fade.
    if (auto* pPanel = Object().Get<Panel>())
        pPanel->SetAlpha(Clamp01(fIn * 3) * (1 - Clamp01((m_fPassed - m_fStays) / TimeOf("ShoutOut"))));
}

bool KXUIDecision_Pitch::SetValue(const KXUIDecisionEvent&) {
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    Write(m_labelPitchType, pBall ? pBall->GetStringToPitchType() : std::string());
    Write(m_labelPitchSpeed, pBall ? pBall->GetStringToPitchSpeed() : std::string());
    // With one label missing there is no pair to centre, so the other keeps the place its template
    // gave it.
    if (!m_labelPitchType || !m_labelPitchSpeed) return true;
    constexpr float Between = 14;  // both stand in the middle together
    // Measured after both texts are written, as they decide the widths. Widths of 60 and 40 make
    // 114 in all, which puts the type at -57 and the speed at 17.
    const float fType = m_labelPitchType->TextSize().x, fWide = fType + Between + m_labelPitchSpeed->TextSize().x;
    m_labelPitchType->Place().SetLocalPosition({-fWide / 2, 0, 0});
    m_labelPitchSpeed->Place().SetLocalPosition({-fWide / 2 + fType + Between, 0, 0});
    return true;
}
bool KXUIDecision_HomeRun::SetValue(const KXUIDecisionEvent& event) {
    // An event that names no actor is taken to mean the batter at the plate.
    const KXActor* pBatter = event.m_pActor ? event.m_pActor : Single::Engine()->GetActorToNowHitter();
    Write(m_labelHitterInfo,
          Format(KFSLocalization::Get("Ingame_HomeRun_Info"), PlayerName(pBatter), ToInt(event.m_fFlyDistance)));
    return true;
}
bool KXUIDecision_HitTimming::SetValue(const KXUIDecisionEvent&) {
    const KXActor* pBatter = Single::Engine()->GetActorToNowHitter();
    const auto* pAction = pBatter ? pBatter->GetAction<KXActionHitter>() : nullptr;
    const auto* pData = pAction && pAction->m_pHitInfo ? pAction->m_pHitInfo->m_pHitData.get() : nullptr;
    // Without hit data, or with no direction of a miss in it, the unit is not shown at all.
    if (!pData || pData->m_eDirToHitFail == eDirection3D::None) return false;
    constexpr float JustRight = 10, Most = 150;
    const float fTiming = pData->m_fHitTiming;
    ::Show(m_pSlowSpeed, fTiming > JustRight);
    ::Show(m_pFastSpeed, fTiming < -JustRight);
    // The thumb moves in proportion and stops at the ends: with a reach of 150, a timing of 75
    // puts it at 75 and a timing of 300 at 150. From -10 to 10 neither word is shown, but the
    // thumb still moves.
    if (m_pThumb) m_pThumb->place.SetLocalPosition({Clamp(fTiming / Most, -1.0f, 1.0f) * reach, 0, 0});
    return true;
}
bool KXUIDecision_Score::SetValue(const KXUIDecisionEvent&) {
    const KXGameEngineKXT& cEngine = *Single::Engine();
    // Both teams are dereferenced below, so they have to exist first.
    if (!m_pScore || !cEngine.GetTeamToAway() || !cEngine.GetTeamToHome()) return false;
    m_pScore->SetEmblem(*cEngine.GetTeamToAway(), *cEngine.GetTeamToHome());
    m_pScore->SetTotalScore(Single::GameState()->GetTotalScoreToAway(), Single::GameState()->GetTotalScoreToHome());
    return true;
}
bool KXUIDecision_ChangePlayer::SetValue(const KXUIDecisionEvent& event) {
    if (!event.m_pChangePlayerTo || !event.m_pChangePlayerFrom) return false;
    Write(m_pMessage, Format(KFSLocalization::Get("Ingame_Change_Message"), PlayerName(event.m_pChangePlayerTo),
                             PlayerName(event.m_pChangePlayerFrom)));
    return true;
}

// ---- the screen

namespace {
// Ties a kind of decision to the field that holds its unit. The member pointer lets one constant
// table serve both the lookup and the loops that clear the screen; a kind without a row here can't
// be shown.
struct Slot {
    eDecisionUnit eType;
    Ref<KXUIDecision_Unit> KXUIDecisionManager::*pUnit;
    bool bAlone = false;  // clears all others
};
using T = KXUIDecisionManager;
using enum eDecisionUnit;
constexpr Slot Slots[] = {{Ball, &T::m_pBall},
                          {BaseOnBall, &T::m_pBaseOnBall},
                          {DeadBall, &T::m_pHitByPitch},
                          {Notout, &T::m_pNotOut},
                          {Strike, &T::m_pStrike},
                          {StrikeOut, &T::m_pStrikeOut},
                          {Error, &T::m_pError},
                          {GroundRuleDouble, &T::m_pGroundDouble},
                          {Foul, &T::m_pFoul},
                          {Homerun, &T::m_pHomerun, true},
                          {GrandSlam, &T::m_pGrandSlam, true},
                          {InfieldFly, &T::m_pInfieldFly},
                          {HitTimming, &T::m_pHitTimming},
                          {Out, &T::m_pOut},
                          {Safe, &T::m_pSafe},
                          {Score, &T::m_pScore},
                          {ChangePlayer, &T::m_pChangePlayer, true}};
constexpr float Usual = 1.5f, Longest = 3.5f;  // seconds
}  // namespace

void KXUIDecisionManager::OnCreate() {
    IngameUI::OnCreate();
    EventManager& cEvents = KXUIManager::Instance()->Events();
    cEvents.AddHandler<KXUIDecisionEvent>(::Call<&KXUIDecisionManager::SetDecision>(this));
    cEvents.AddHandler<OnChangeStepEvent>(::Call<&KXUIDecisionManager::OnChangeStep>(this));
}
// Null for a kind that isn't in the table as well as for a unit that the template left unset;
// callers have to check.
KXUIDecision_Unit* KXUIDecisionManager::Find(eDecisionUnit eType) const {
    for (const Slot& slot : Slots)
        if (slot.eType == eType) return this->*slot.pUnit;
    return nullptr;
}

void KXUIDecisionManager::SetDecision(const KXUIDecisionEvent& event) {
    KXUIDecision_Unit* pUnit = m_bIsDecisionUILock ? nullptr : Find(event.eUnit);
    if (!pUnit) return;
    const bool bHomeRun = IsActiveUnit(Homerun) || IsActiveUnit(GrandSlam);
    // Clearing takes in the unit itself, so a repeated home run starts afresh, whereas Show would
    // leave one that still stands on its old time.
    for (const Slot& slot : Slots)
        if (slot.eType == event.eUnit && slot.bAlone) SetDisableALL();
    if (bHomeRun && event.eUnit == Score) return;  // it has the screen for itself
    // One shout at a time stands in the middle.
    if (pUnit->jumps)
        for (const Slot& slot : Slots)
            if (KXUIDecision_Unit* pOther = this->*slot.pUnit; pOther && pOther != pUnit && pOther->jumps)
                pOther->SetActive(false);
    // For a unit that is already up this renews the text, though Show won't extend its time.
    if (!pUnit->SetValue(event)) return;
    // A time in the event is capped, so 5 seconds become 3.5. Zero or less means the default: 1.5
    // for a shout, 3.5 for a unit that doesn't jump.
    pUnit->Show(event.m_fShowTime > 0 ? std::min(event.m_fShowTime, Longest) : pUnit->jumps ? Usual : Longest);
}
void KXUIDecisionManager::SetActive(eDecisionUnit eType, bool bActive) {
    if (KXUIDecision_Unit* pUnit = Find(eType)) pUnit->SetActive(bActive);
}
bool KXUIDecisionManager::IsActiveUnit(eDecisionUnit eType) const {
    const KXUIDecision_Unit* pUnit = Find(eType);
    return pUnit && pUnit->IsActive();
}
void KXUIDecisionManager::SetDisableALL() {
    for (const Slot& slot : Slots)
        if (KXUIDecision_Unit* pUnit = this->*slot.pUnit) pUnit->SetActive(false);
}
void KXUIDecisionManager::OnChangeStep(const OnChangeStepEvent& event) {
    if (event.NextStep == eGameStep::EndGameScore || event.NextStep == eGameStep::ChangeInning) SetDisableALL();
}
