#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Players/KXPlayerInfo.h"

// Who comes in takes over place, role and state of play of who leaves.
void KXTeam::TakePlace(KXActor* incoming, KXActor* outgoing) {
    incoming->ChangeActor(outgoing);
    outgoing->m_pInfo->eDefensePos = eDefensePosition::NONE;
    outgoing->ToggleActor(eActorType::None, false);
}
void KXTeam::FollowPitcherChange() {
    KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    if (!hitter) return;
    hitter->SetActionTable();
    Single::Coach()->SetCalcHittingArea();
}

// Whoever leaves in a practice may come back.
bool KXTeam::ExerciseChangeHitter(KXActor* incoming) {
    KXActor* outgoing = CurrentHitter();
    if (!outgoing || !incoming || incoming == outgoing) return false;
    KXPlayerInfo& info = *incoming->m_pInfo;
    info.eDefensePos = outgoing->m_pInfo->eDefensePos;
    info.eOrderID = outgoing->m_pInfo->eOrderID;
    info.eHitterOrderID = m_eNowHitter;
    m_dicActorToDefPos.Set(info.eDefensePos, incoming);
    m_dicOrderToHitter.Set(m_eNowHitter, info.eOrderID);
    BatAs(incoming);
    incoming->ChangeActor(outgoing);
    outgoing->ToggleActor(eActorType::None, false);
    m_dicActorToEnter.Set(info.eOrderID, incoming);
    return true;
}
bool KXTeam::ExerciseChangePitcher(KXActor* incoming) {
    KXActor* outgoing = GetActorToDefenseID(eDefensePosition::PITCHER);
    if (!outgoing || !incoming || incoming == outgoing) return false;
    incoming->m_pInfo->eDefensePos = eDefensePosition::PITCHER;
    incoming->m_pInfo->eOrderID = eEnterOrder::STARTTING_PITCHER_1;
    m_dicActorToDefPos.Set(eDefensePosition::PITCHER, incoming);
    SetActionDefender(eDefensePosition::PITCHER);
    incoming->ChangeActor(outgoing);
    outgoing->ToggleActor(eActorType::None, false);
    FollowPitcherChange();
    m_dicActorToEnter.Set(eEnterOrder::STARTTING_PITCHER_1, incoming);
    return true;
}

bool KXTeam::ChangePitcher(KXActor* newPitcher) {
    if (!newPitcher) return false;
    if (Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode)
        return ExerciseChangePitcher(newPitcher);
    if (Single::GameInfo()->m_eGameMode == PacketData::eGameMode::VexorLeague)
        return BenchPlayerChangePitcher(newPitcher);
    KXPlayerInfo& info = *newPitcher->m_pInfo;
    const eEnterOrder orderID = info.eOrderID;
    if (!KXUtil::Verify(m_dicChangeToPitcher.Has(orderID),
                        "코드체크필수!! 선수교체 명령이 왔는데 교체선수 리스트에 없는 선수랍니다!!(선발ID:{0})",
                        orderID))
        return false;
    KXActor* outgoing = GetActorToDefenseID(eDefensePosition::PITCHER);
    if (!KXUtil::Verify(outgoing, "코드체크필수!! 교체할 현재 투수가 없다고 합니다.")) return false;
    info.eDefensePos = eDefensePosition::PITCHER;
    m_dicActorToDefPos.Set(eDefensePosition::PITCHER, newPitcher);
    SetActionDefender(eDefensePosition::PITCHER);
    TakePlace(newPitcher, outgoing);
    FollowPitcherChange();
    m_dicChangeToPitcher.Remove(orderID);
    Single::Recorder()->ChangePitcher(outgoing, newPitcher, this);
    info.SkillRecordInfo.bChangePitcher = true;
    return true;
}

KXActor* KXTeam::CurrentHitter() const {
    KXActor* hitter = NowHitter(true);
    KXUtil::Verify(hitter, "코드체크필수!! 현재 타자가 없는데 타자교체한답니다.!!(타순:{0})", m_eNowHitter);
    return hitter;
}
bool KXTeam::ChangeHitter(KXActor* newHitter) {
    if (Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode) {
        ExerciseChangeHitter(newHitter);
        return true;  // also if he bats already
    }
    if (Single::GameInfo()->m_eGameMode == PacketData::eGameMode::VexorLeague)
        return BenchPlayerChangeHitter(newHitter);
    if (!KXUtil::Verify(IsPlayer(newHitter), "코드체크필수!! 선수교체 명령이 왔는데 이 팀의 선수가 아니래!!"))
        return false;
    KXPlayerInfo& info = *newHitter->m_pInfo;
    if (!KXUtil::Verify(m_dicChangeToHitter.Has(info.eOrderID),
                        "코드체크필수!! 선수교체 명령이 왔는데 교체가능한 선수가 아니래!!(선발ID:{0})", info.eOrderID))
        return false;
    KXActor* outgoing = CurrentHitter();
    if (!outgoing) return false;
    info.eDefensePos = outgoing->m_pInfo->eDefensePos;
    info.eHitterOrderID = m_eNowHitter;
    m_dicActorToDefPos.Set(info.eDefensePos, newHitter);
    m_dicOrderToHitter.Set(m_eNowHitter, info.eOrderID);
    BatAs(newHitter);
    TakePlace(newHitter, outgoing);
    m_dicChangeToHitter.Remove(info.eOrderID);
    Single::Recorder()->ChangeHitter(outgoing, newHitter, this);
    return true;
}
bool KXTeam::ChangeRunner(eBASE base, KXActor* newRunner) {
    if (base == eBASE::BASE_NONE || !newRunner) return false;
    KXPlayerInfo& info = *newRunner->m_pInfo;
    if (!KXUtil::Verify(m_dicChangeToHitter.Has(info.eOrderID),
                        "코드체크필수!! 선수교체 명령이 왔는데 교체가능한 선수가 아니래!!(선발ID:{0})", info.eOrderID))
        return false;
    const eEnterOrder oldID = Single::GameState()->GetPlayerToMainSafeBase(base);
    if (!KXUtil::Verify(oldID != eEnterOrder::NONE,
                        "코드체크필수!! 선수교체 명령이 왔는데 교체베이스에 Safe된 주자가 없데요!!(베이스:{0})", base))
        return false;
    KXActor* outgoing = GetActorToOrderID(oldID);
    if (!KXUtil::Verify(
            outgoing, "코드체크필수!! 선수교체 명령이 왔는데 교체베이스에 Safe된 주자가 오더링에 없데요!!(선발ID:{0})",
            oldID))
        return false;
    info.eDefensePos = outgoing->m_pInfo->eDefensePos;
    info.eHitterOrderID = GetHitterOrderToEnterOrder(oldID);
    m_dicActorToDefPos.Set(info.eDefensePos, newRunner);
    m_dicOrderToHitter.Set(info.eHitterOrderID, info.eOrderID);
    Single::GameState()->ChangeRunnerState(oldID, info.eOrderID);
    BatAs(newRunner);
    TakePlace(newRunner, outgoing);
    m_dicChangeToHitter.Remove(info.eOrderID);
    Single::Recorder()->ChangeRunner(outgoing, newRunner, this);
    return true;
}
void KXTeam::ChangeActor(KXActor* actor, KXActor* newActor) {
    if (!actor || !newActor || !GetActorToOrderID(actor->m_pInfo->eOrderID)) return;
    const eEnterOrder orderID = actor->m_pInfo->eOrderID;
    m_dicActorToEnter.Set(orderID, newActor);
    m_dicActorToDefPos.Set(actor->m_pInfo->eDefensePos, newActor);
    std::ranges::replace(m_lstPitcher, actor, newActor);
    for (auto* map : {&m_dicChangeToHitter, &m_dicChangeToPitcher})
        if (map->Has(orderID)) map->Set(orderID, newActor);
}
