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

bool KXTeam::TakeFromBench(KXActor* incoming, KXActor* outgoing) {
    if (!outgoing ||
        !KXUtil::Verify(IsBenchPlayer(incoming), "코드체크필수!! 선수교체 명령이 왔는데 이 팀의 벤치선수가 아니래!!"))
        return false;
    KXPlayerInfo &info = *incoming->Info(), &old = *outgoing->Info();
    if (outgoing->Action) outgoing->Action->StopSkillEffect();

    // A pitcher who bats has an actor for each of his two places in the line-up.
    for (auto& [orderID, actor] : m_dicActorToEnter) {
        if (actor->Info() != &old) continue;
        KXActor* next =
            actor == outgoing ? incoming : CreateActor(orderID, info.PlayerSeq, m_pInfo, Network.get(), false);
        next->m_tTransform.m_eOrderID = orderID;
        next->IsPitcherEnterGround = actor->IsPitcherEnterGround;
        if (GetActorToDefenseID(old.eDefensePos) == actor) m_dicActorToDefPos.Set(old.eDefensePos, next);
        actor->ToggleActor(eActorType::None, false);
        actor = next;
    }
    info.eOrderID = old.eOrderID;
    info.eHitterOrderID = old.eHitterOrderID;
    info.eDefensePos = std::exchange(old.eDefensePos, eDefensePosition::NONE);

    m_dicBenchPlayer.Remove(info.PlayerSeq);
    m_dicBenchPlayer.Set(old.PlayerSeq, outgoing);
    m_lstUsedPlayer.push_back(old.PlayerSeq);
    m_pInfo->m_usedPlayer = m_lstUsedPlayer;
    Single::GameState()->RemoveChangePlayer(info.eOrderID, m_bIsAttacker);
    incoming->SetPosition(outgoing->GetPosition());
    incoming->SetLook(Single::HardValue()->v_StrikeCenter);
    return true;
}

bool KXTeam::BenchPlayerChangeHitter(KXActor* incoming) {
    KXActor* outgoing = CurrentHitter();
    if (!TakeFromBench(incoming, outgoing)) return false;
    BatAs(incoming);
    incoming->ChangeActor(outgoing);
    incoming->ToggleActor(eActorType::Hitter, true);
    Single::Recorder()->ChangeHitter(outgoing, incoming, this);
    return true;
}

bool KXTeam::ChangeRunner(KXActor* incoming, eEnterOrder orderID) {
    KXActor* outgoing = GetActorToOrderID(orderID);
    if (!TakeFromBench(incoming, outgoing)) return false;
    BatAs(incoming);
    incoming->ChangeActor(outgoing);
    incoming->ToggleActor(eActorType::Runner, true);
    Single::Recorder()->ChangeRunner(outgoing, incoming, this);
    return true;
}

bool KXTeam::ChangeDefender(KXActor* incoming, eEnterOrder orderID) {
    KXActor* outgoing = GetActorToOrderID(orderID);
    if (!KXUtil::Verify(outgoing, "코드체크필수!! 교체할 현재 수비수가 없다고 합니다.") ||
        !TakeFromBench(incoming, outgoing))
        return false;
    SetActionDefender(incoming, incoming->Info()->eDefensePos);
    incoming->ToggleActor(incoming->Info()->eDefensePos, true);
    if (auto* fielder = incoming->GetAction<KXActionDefender>())
        fielder->SetAnimIdle(eDefenderAimToWait::PlayerChange_Stretch);
    return true;
}

bool KXTeam::BenchPlayerChangePitcher(KXActor* incoming) {
    KXActor* outgoing = GetActorToDefenseID(eDefensePosition::PITCHER);
    if (!KXUtil::Verify(outgoing, "코드체크필수!! 교체할 현재 투수가 없다고 합니다.") ||
        !TakeFromBench(incoming, outgoing))
        return false;
    incoming->Info()->SkillRecordInfo.bChangePitcher = true;
    incoming->Info()->SkillRecordInfo.StartInning = MatchNow::InningsPlayed();  // or later, when he takes the mound
    if (m_bIsAttacker) return true;  // the relay's record names him before his half has come
    SetActionDefender(incoming, eDefensePosition::PITCHER);
    incoming->ChangeActor(outgoing);
    FollowPitcherChange();
    Single::Recorder()->ChangePitcher(outgoing, incoming, this);
    incoming->GetAction<KXActionPitcher>()->InitCheckBase();
    incoming->GetAction<KXActionPitcher>()->SetPositionToMound();
    incoming->ToggleActor(eActorType::Pitcher, true);
    return true;
}
