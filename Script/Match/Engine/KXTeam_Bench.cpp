// Substitutions from the bench, which only ranked matches have. Who comes in takes over every place of who leaves.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Players/TeamData.h"

bool KXTeam::TakeFromBench(KXActor* comesIn, KXActor* leaves) {
    if (!leaves ||
        !KXUtil::Verify(IsBenchPlayer(comesIn), "코드체크필수!! 선수교체 명령이 왔는데 이 팀의 벤치선수가 아니래!!"))
        return false;
    KXPlayerInfo &info = *comesIn->Info(), &old = *leaves->Info();
    if (leaves->Action) leaves->Action->StopSkillEffect();

    // A pitcher who bats has an actor for each of his two places in the line-up.
    for (auto& [order, actor] : m_dicActorToEnter) {
        if (actor->Info() != &old) continue;
        KXActor* next = actor == leaves ? comesIn : CreateActor(order, info.PlayerSeq, m_pInfo, Network.get(), false);
        next->m_tTransform.m_eOrderID = order;
        next->IsPitcherEnterGround = actor->IsPitcherEnterGround;
        if (GetActorToDefenseID(old.eDefensePos) == actor) m_dicActorToDefPos.Set(old.eDefensePos, next);
        actor->ToggleActor(eActorType::None, false);
        actor = next;
    }
    info.eOrderID = old.eOrderID;
    info.eHitterOrderID = old.eHitterOrderID;
    info.eDefensePos = std::exchange(old.eDefensePos, eDefensePosition::NONE);

    m_dicBenchPlayer.Remove(info.PlayerSeq);
    m_dicBenchPlayer.Set(old.PlayerSeq, leaves);
    m_lstUsedPlayer.push_back(old.PlayerSeq);
    m_pInfo->m_usedPlayer = m_lstUsedPlayer;
    Single::GameState()->RemoveChangePlayer(info.eOrderID, m_bIsAttacker);
    comesIn->SetPosition(leaves->GetPosition());
    comesIn->SetLook(Single::HardValue()->v_StrikeCenter);
    return true;
}

bool KXTeam::BenchPlayerChangeHitter(KXActor* comesIn) {
    KXActor* leaves = CurrentHitter();
    if (!TakeFromBench(comesIn, leaves)) return false;
    BatAs(comesIn);
    comesIn->ChangeActor(leaves);
    comesIn->ToggleActor(eActorType::Hitter, true);
    Single::Recorder()->ChangeHitter(leaves, comesIn, this);
    return true;
}

bool KXTeam::ChangeRunner(KXActor* comesIn, eEnterOrder order) {
    KXActor* leaves = GetActorToOrderID(order);
    if (!TakeFromBench(comesIn, leaves)) return false;
    BatAs(comesIn);
    comesIn->ChangeActor(leaves);
    comesIn->ToggleActor(eActorType::Runner, true);
    Single::Recorder()->ChangeRunner(leaves, comesIn, this);
    return true;
}

bool KXTeam::ChangeDefender(KXActor* comesIn, eEnterOrder order) {
    KXActor* leaves = GetActorToOrderID(order);
    if (!KXUtil::Verify(leaves, "코드체크필수!! 교체할 현재 수비수가 없다고 합니다.") ||
        !TakeFromBench(comesIn, leaves))
        return false;
    SetActionDefender(comesIn, comesIn->Info()->eDefensePos);
    comesIn->ToggleActor(comesIn->Info()->eDefensePos, true);
    if (auto* fielder = comesIn->GetAction<KXActionDefender>())
        fielder->SetAnimIdle(eDefenderAimToWait::PlayerChange_Stretch);
    return true;
}

bool KXTeam::BenchPlayerChangePitcher(KXActor* comesIn) {
    KXActor* leaves = GetActorToDefenseID(eDefensePosition::PITCHER);
    if (!KXUtil::Verify(leaves, "코드체크필수!! 교체할 현재 투수가 없다고 합니다.") || !TakeFromBench(comesIn, leaves))
        return false;
    comesIn->Info()->SkillRecordInfo.bChangePitcher = true;
    comesIn->Info()->SkillRecordInfo.StartInning = MatchNow::InningsPlayed();  // or later, when he takes the mound
    if (m_bIsAttacker) return true;  // the relay's record names him before his half has come
    SetActionDefender(comesIn, eDefensePosition::PITCHER);
    comesIn->ChangeActor(leaves);
    FollowPitcherChange();
    Single::Recorder()->ChangePitcher(leaves, comesIn, this);
    comesIn->GetAction<KXActionPitcher>()->InitCheckBase();
    comesIn->GetAction<KXActionPitcher>()->SetPositionToMound();
    comesIn->ToggleActor(eActorType::Pitcher, true);
    return true;
}
