#include "Script/Match/Action/KXActionPitcher.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"

// ---- states

void KXActionPitcher::SetActionTableToOverride() {
    using Self = KXActionPitcher;
    static constexpr StateRow rows[] = {
#include "Script/Match/Action/States/Pitcher.inc"
    };
    for (const StateRow& row : rows) CreateState(row);
    for (eStateToPitcher e : {Set_PitchA, Set_PitchB, Wide_PitchA, Wide_PitchB})
        AddForPreLoadAnimations(static_cast<int>(e));
    m_OnFixedCommon = static_cast<StateFixedCommonDelegate>(&KXActionPitcher::OnFixedCommonToPitcher);
}
std::string KXActionPitcher::ToClip(const StateRow& row) const {
    const std::string clipName = KXAction::ToClip(row);
    if (row.id < static_cast<int>(eStateToDefender::MaxDefenderState)) return clipName;
    const std::string own = clipName + "_" + Info()->strPlayerName();
    if (Clips().Find(own)) return own;
    return Clips().Find(clipName) ? clipName
                                  : clipName + "_" + std::string(KXHardKXT::GetStrToPitchForm(Info()->ePitchForm()));
}
void KXActionPitcher::ChangeToState(eStateToPitcher state, float fadeValue) {
    if (KXSkill* skill = Info()->GetSkillObject()) state = skill->ExchangeActionBySkill(Info(), state);
    KXAction::ChangeToState(static_cast<int>(state), fadeValue);
}
void KXActionPitcher::ChangeActor(KXAction* replaced) {
    KXActionDefender_PvPAI::ChangeActor(replaced);
    if (auto* other = dynamic_cast<KXActionPitcher*>(replaced)) {
        EventCombackToMound = other->EventCombackToMound;
        m_pBeforePitchInfo = other->m_pBeforePitchInfo;
    }
}
bool KXActionPitcher::OnFixedCommonToPitcher(int stateID) {
    if (m_bCheckBase && CheckToChangeStateOfCheckBase()) SetAnimToCheckBase(m_eCheckBase);
    return m_iStateID == stateID;
}
bool KXActionPitcher::IsSafeOrIsRunning() {
    const KXGameState* gameState = Single::GameState();
    for (eBASE base : {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3})
        if (gameState->IsSafeRunner(base) || gameState->IsLineRunner(base)) return true;
    return gameState->IsLineRunner(eBASE::BASE_HOME);
}
void KXActionPitcher::SetFace(eFaceExpression expression) {
    if (Model()) Model()->SetFaceExpression(expression);
}

// ---- before the pitch

bool KXActionPitcher::GetHealth() const { return Info()->Health != 0; }
bool KXActionPitcher::SetAnimStretch() {
    const bool isFirst = KXUtil::RandomTrue(0.5f);
    if (IsSetup()) {
        ChangeToState(isFirst ? Set_Ready01 : Set_Ready02, 0);
    } else {
        ChangeToState(isFirst ? Wide_Ready01 : Wide_Ready02, 0);
    }
    SetFace(eFaceExpression::Normal);
    return !isFirst;
}
eStateToPitcher KXActionPitcher::GetStateToIdle(bool isSetUp) const {
    if (!GetHealth()) return isSetUp ? Set_Idle_Tired : Wide_Idle_Tired;
    const KXActor* batter = Single::Engine()->GetActorToNowHitter(false);
    if (Info()->GetFoulSpinUp() > 0 && batter && batter->Info()->SkillRecordInfo.bIncreaseFoulCount)
        return isSetUp ? Haldor_Set_Idle : Haldor_Wide_Idle;
    return isSetUp ? Set_Idle : Wide_Idle;
}
std::optional<eStateToPitcher> KXActionPitcher::GetStateToTiredIdle(bool isSetUp) const {
    if (Single::GameInfo()->m_eGameMode != PacketData::eGameMode::VexorLeague) return {};
    const float spent = static_cast<float>(Actor->RecordToPitcher.iPitchCount) /
                        static_cast<float>(std::max<int>(Info()->Card().Mpt, 1));
    if (spent < 0.5f) return {};
    if (spent < 0.7f) return isSetUp ? Set_Idle_Tired_01 : Wide_Idle_Tired_01;
    if (spent < 0.95f) return isSetUp ? Set_Idle_Tired_02 : Wide_Idle_Tired_02;
    return isSetUp ? Set_Idle_Tired_03 : Wide_Idle_Tired_03;
}
void KXActionPitcher::SetAnimToPitchIdle(bool isSetUp) {
    ChangeToState(GetStateToTiredIdle(isSetUp).value_or(GetStateToIdle(isSetUp)), 0);
    SetFace(eFaceExpression::Normal);
}
void KXActionPitcher::SetAnimToPitchIdle() {
    const eStateToPitcher state = TakeSkillReadyMotion().value_or(GetStateToIdle(IsSetup()));
    ChangeToState(GetStateToTiredIdle(IsSetup()).value_or(state), 0);
    SetFace(eFaceExpression::Normal);
    if (Info()->CheckSkillCondition(eSkillCondition::StrikeStrikeoutBallFaul)) SetRuvikEffect();
}
void KXActionPitcher::OnFrameUpdateToHaldorIdle(int stateID, int frame) {
    if (frame == 20) ChangeToState(stateID == static_cast<int>(Haldor_Wide_Idle) ? Wide_Idle : Set_Idle, 0.2f);
}
void KXActionPitcher::SetPositionToMound() {
    if (Actor->RecordToPitcher.iPitchCount == 0) Info()->SkillRecordInfo.StartInning = MatchNow::InningsPlayed();
    Actor->SetPosition(KXHardKXT::GetPositionToMound());
    Actor->SetLook(Single::HardValue()->v_StrikeCenter);
}
void KXActionPitcher::SetCheckAni(int number) {
    if (number == 1 || number == 2) {
        ChangeToState(number == 1 ? Sign_Yes : Sign_No, 0);
        return;
    }
    if (!Single::GameState()->m_bIsUserAttacker) return;
    const KXActionHitter* runner = Single::Engine()->GetActionToAttacker(Single::GameData()->m_eSelectOnePlayer);
    switch (runner ? runner->m_eBaseOfMainSafe() : eBASE::BASE_NONE) {
    case eBASE::BASE_1: ChangeToState(Check1, 0); break;
    case eBASE::BASE_2: ChangeToState(Check2, 0); break;
    case eBASE::BASE_3: ChangeToState(Check3, 0); break;
    default: break;
    }
}

// ---- after it

void KXActionPitcher::SetAnimToStand() {
    if (!IsStateToStand()) ChangeToState(Stand, 0.3f);
}
void KXActionPitcher::React(eStateToPitcher state) {
    if (IsStateToPitch() || IsStateToStand()) {
        m_eAfterStateToPitch = state;
    } else {
        ChangeToState(state, 0);
    }
}
void KXActionPitcher::SetAnimGood() {
    const auto plain = static_cast<eStateToPitcher>(static_cast<int>(Good) + KXUtil::RandomRange(0, 3));
    React(GetYolenState(Yolen_Good, Yolen_Good_With_Ilse).value_or(plain));
}
void KXActionPitcher::SetAnimKKK() { React(GetYolenState(Yolen_Good, Yolen_Good_With_Ilse).value_or(KKK)); }
void KXActionPitcher::SetAnimSad() { React(Sad); }
void KXActionPitcher::OnEndAnimToStand(int, int) {
    const eStateToPitcher after = std::exchange(m_eAfterStateToPitch, Stand);
    if (after != Stand) {
        ChangeToState(after, 0);
    } else if (Single::Judge()->m_bIsFourBall) {
        ChangeToState(KXUtil::RandomTrue(0.5f) ? eStateToDefender::Idle_Stand1 : eStateToDefender::Idle_Stand2, 0.7f);
    }
}
void KXActionPitcher::OnEndAnimToKKK(int, int) {
    const Vec3 dugoutPos = Single::Engine()->GetTeamToDefense()->GetPosToDougOut();
    Actor->SetLook(dugoutPos);
    SetAnimRunToPosition(eDefenderTypeToRun::Walk, eDefenderAimToRun::MovePos, dugoutPos, {}, 0, NoAngle);
}
void KXActionPitcher::OnFixedUpdateToDown(int) {
    if (IsNowMyThrowCatcher()) return SetAnimIdle(eDefenderAimToWait::None);  // it has got away: he is the nearest
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!IsEndAnim() || !ball || !ball->IsAttach()) return;
    SetAnimIdle(eDefenderAimToWait::None);
    Actor->SetLook(GetPositionToBall());
}

// ---- back to the mound with the ball that the catcher has thrown

void KXActionPitcher::SetAnimCombackToMound(Callback<> observer) {
    if (observer) EventCombackToMound.Add(std::move(observer), true);
    vStartCombackPos = {};
    ChangeToState(IsSetup() ? Set_End : Wide_End, 0);
}
void KXActionPitcher::OnFrameUpdateToCombackToMound(int, int frame) {
    constexpr int Caught = 25, Walks = 45, There = 106;
    if (frame == Caught)
        if (KXBall* ball = Single::Engine()->GetCurrentBall()) ball->SetAttach(eAttachState::Pitch, Actor, HandBone);
    if (frame < Walks || frame >= There) return;
    if (vStartCombackPos == Vec3{}) vStartCombackPos = Actor->GetPosition(true);
    const float part = static_cast<float>(frame - Walks) / static_cast<float>(There - Walks);
    Actor->SetPosition(vStartCombackPos + (KXHardKXT::GetPositionToMound() - vStartCombackPos) * part);
}
void KXActionPitcher::OnEndAnimToCombackToMound(int, int) {
    const KXEvent<> event = std::exchange(EventCombackToMound, {});
    event.CallBack();
}
