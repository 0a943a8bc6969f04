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
void KXTeam::TakePlace(KXActor* pNew, KXActor* pOld) {
    pNew->ChangeActor(pOld);
    pOld->m_pInfo->eDefensePos = eDefensePosition::NONE;
    pOld->ToggleActor(eActorType::None, false);
}
void KXTeam::FollowPitcherChange() {
    KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    if (!pHitter) return;
    pHitter->SetActionTable();
    Single::Coach()->SetCalcHittingArea();
}

// Whoever leaves in a practice may come back.
bool KXTeam::ExerciseChangeHitter(KXActor* pNew) {
    KXActor* pOld = CurrentHitter();
    if (!pOld || !pNew || pNew == pOld) return false;
    KXPlayerInfo& info = *pNew->m_pInfo;
    info.eDefensePos = pOld->m_pInfo->eDefensePos;
    info.eOrderID = pOld->m_pInfo->eOrderID;
    info.eHitterOrderID = m_eNowHitter;
    m_dicActorToDefPos.Set(info.eDefensePos, pNew);
    m_dicOrderToHitter.Set(m_eNowHitter, info.eOrderID);
    BatAs(pNew);
    pNew->ChangeActor(pOld);
    pOld->ToggleActor(eActorType::None, false);
    m_dicActorToEnter.Set(info.eOrderID, pNew);
    return true;
}
bool KXTeam::ExerciseChangePitcher(KXActor* pNew) {
    KXActor* pOld = GetActorToDefenseID(eDefensePosition::PITCHER);
    if (!pOld || !pNew || pNew == pOld) return false;
    pNew->m_pInfo->eDefensePos = eDefensePosition::PITCHER;
    pNew->m_pInfo->eOrderID = eEnterOrder::STARTTING_PITCHER_1;
    m_dicActorToDefPos.Set(eDefensePosition::PITCHER, pNew);
    SetActionDefender(eDefensePosition::PITCHER);
    pNew->ChangeActor(pOld);
    pOld->ToggleActor(eActorType::None, false);
    FollowPitcherChange();
    m_dicActorToEnter.Set(eEnterOrder::STARTTING_PITCHER_1, pNew);
    return true;
}

bool KXTeam::ChangePitcher(KXActor* pChangePitcher) {
    if (!pChangePitcher) return false;
    if (Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode)
        return ExerciseChangePitcher(pChangePitcher);
    if (Single::GameInfo()->m_eGameMode == PacketData::eGameMode::VexorLeague)
        return BenchPlayerChangePitcher(pChangePitcher);
    KXPlayerInfo& info = *pChangePitcher->m_pInfo;
    const eEnterOrder eOrder = info.eOrderID;
    if (!KXUtil::Verify(m_dicChangeToPitcher.Has(eOrder),
                        "코드체크필수!! 선수교체 명령이 왔는데 교체선수 리스트에 없는 선수랍니다!!(선발ID:{0})",
                        eOrder))
        return false;
    KXActor* pOld = GetActorToDefenseID(eDefensePosition::PITCHER);
    if (!KXUtil::Verify(pOld, "코드체크필수!! 교체할 현재 투수가 없다고 합니다.")) return false;
    info.eDefensePos = eDefensePosition::PITCHER;
    m_dicActorToDefPos.Set(eDefensePosition::PITCHER, pChangePitcher);
    SetActionDefender(eDefensePosition::PITCHER);
    TakePlace(pChangePitcher, pOld);
    FollowPitcherChange();
    m_dicChangeToPitcher.Remove(eOrder);
    Single::Recorder()->ChangePitcher(pOld, pChangePitcher, this);
    info.SkillRecordInfo.bChangePitcher = true;
    return true;
}

KXActor* KXTeam::CurrentHitter() const {
    KXActor* pHitter = NowHitter(true);
    KXUtil::Verify(pHitter, "코드체크필수!! 현재 타자가 없는데 타자교체한답니다.!!(타순:{0})", m_eNowHitter);
    return pHitter;
}
bool KXTeam::ChangeHitter(KXActor* pChangeHitter) {
    if (Single::GameInfo()->m_eGameMode == PacketData::eGameMode::ExerciseMode)
        return ExerciseChangeHitter(pChangeHitter), true;  // also if he bats already
    if (Single::GameInfo()->m_eGameMode == PacketData::eGameMode::VexorLeague)
        return BenchPlayerChangeHitter(pChangeHitter);
    if (!KXUtil::Verify(IsPlayer(pChangeHitter), "코드체크필수!! 선수교체 명령이 왔는데 이 팀의 선수가 아니래!!"))
        return false;
    KXPlayerInfo& info = *pChangeHitter->m_pInfo;
    if (!KXUtil::Verify(m_dicChangeToHitter.Has(info.eOrderID),
                        "코드체크필수!! 선수교체 명령이 왔는데 교체가능한 선수가 아니래!!(선발ID:{0})", info.eOrderID))
        return false;
    KXActor* pOld = CurrentHitter();
    if (!pOld) return false;
    info.eDefensePos = pOld->m_pInfo->eDefensePos;
    info.eHitterOrderID = m_eNowHitter;
    m_dicActorToDefPos.Set(info.eDefensePos, pChangeHitter);
    m_dicOrderToHitter.Set(m_eNowHitter, info.eOrderID);
    BatAs(pChangeHitter);
    TakePlace(pChangeHitter, pOld);
    m_dicChangeToHitter.Remove(info.eOrderID);
    Single::Recorder()->ChangeHitter(pOld, pChangeHitter, this);
    return true;
}
bool KXTeam::ChangeRunner(eBASE eChangeBase, KXActor* pChangeRunner) {
    if (eChangeBase == eBASE::BASE_NONE || !pChangeRunner) return false;
    KXPlayerInfo& info = *pChangeRunner->m_pInfo;
    if (!KXUtil::Verify(m_dicChangeToHitter.Has(info.eOrderID),
                        "코드체크필수!! 선수교체 명령이 왔는데 교체가능한 선수가 아니래!!(선발ID:{0})", info.eOrderID))
        return false;
    const eEnterOrder eOld = Single::GameState()->GetPlayerToMainSafeBase(eChangeBase);
    if (!KXUtil::Verify(eOld != eEnterOrder::NONE,
                        "코드체크필수!! 선수교체 명령이 왔는데 교체베이스에 Safe된 주자가 없데요!!(베이스:{0})",
                        eChangeBase))
        return false;
    KXActor* pOld = GetActorToOrderID(eOld);
    if (!KXUtil::Verify(
            pOld, "코드체크필수!! 선수교체 명령이 왔는데 교체베이스에 Safe된 주자가 오더링에 없데요!!(선발ID:{0})",
            eOld))
        return false;
    info.eDefensePos = pOld->m_pInfo->eDefensePos;
    info.eHitterOrderID = GetHitterOrderToEnterOrder(eOld);
    m_dicActorToDefPos.Set(info.eDefensePos, pChangeRunner);
    m_dicOrderToHitter.Set(info.eHitterOrderID, info.eOrderID);
    Single::GameState()->ChangeRunnerState(eOld, info.eOrderID);
    BatAs(pChangeRunner);
    TakePlace(pChangeRunner, pOld);
    m_dicChangeToHitter.Remove(info.eOrderID);
    Single::Recorder()->ChangeRunner(pOld, pChangeRunner, this);
    return true;
}
void KXTeam::ChangeActor(KXActor* pActor, KXActor* pNewActor) {
    if (!pActor || !pNewActor || !GetActorToOrderID(pActor->m_pInfo->eOrderID)) return;
    const eEnterOrder eOrder = pActor->m_pInfo->eOrderID;
    m_dicActorToEnter.Set(eOrder, pNewActor);
    m_dicActorToDefPos.Set(pActor->m_pInfo->eDefensePos, pNewActor);
    std::ranges::replace(m_lstPitcher, pActor, pNewActor);
    for (auto* pMap : {&m_dicChangeToHitter, &m_dicChangeToPitcher})
        if (pMap->Has(eOrder)) pMap->Set(eOrder, pNewActor);
}
