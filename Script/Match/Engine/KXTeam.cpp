#include "Script/Match/Engine/KXTeam.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionBaseman.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Action/KXActionHitterAI.h"
#include "Script/Match/Action/KXActionOutFielder.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Stadium/KXStadiumController.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/PlayerInfoTable.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Records/Teams.h"

KXTeam* Single::TeamUser() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    return pEngine ? pEngine->TeamUser() : nullptr;
}
KXTeam* Single::TeamOpponent() {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    return pEngine ? pEngine->TeamOpponent() : nullptr;
}

namespace {
constexpr bool IsOnField(eDefensePosition e) {
    return e >= eDefensePosition::PITCHER && e <= eDefensePosition::FIELDER_RIGHT;
}
template<class F> void ForEachPosition(F pAction) {
    for (int i = static_cast<int>(eDefensePosition::PITCHER); i <= static_cast<int>(eDefensePosition::FIELDER_RIGHT);
         ++i)
        pAction(static_cast<eDefensePosition>(i));
}
std::shared_ptr<KXPlayerInfo> FindPlayer(int64_t iPlayerSeq) {
    return TableOf<PlayerInfoTable>().Get_PlayerInfoDic().Get(iPlayerSeq);
}
KXActor* Hide(KXActor* pActor) {
    if (pActor) pActor->ToggleActor(eActorType::None, false);
    return pActor;
}
}  // namespace

KXTeam::KXTeam() = default;
KXTeam::~KXTeam() = default;

// ---- building

bool KXTeam::CreateTeam(TeamData* pTeamData) {
    if (!pTeamData) {
        KXUtil::LogError("[팀생성] 팀 데이터가 Null입니다. TeamID : {0}, OppUID : {1}",
                         Single::GameInfo()->UserTeamUID(), Single::GameInfo()->OpponentTeamUID());
        return false;
    }
    m_pInfo = pTeamData;
    m_pInfo->Initialize();
    Network = std::make_unique<Network::KXNetworkController>(m_pInfo->TeamUID);
    constexpr int UserLevel = 5;
    if (Single::GameInfo()->IsUserTeam(m_pInfo->TeamUID)) SetAILevel(UserLevel);
    if (!MakeToEnterOrder(pTeamData)) return false;
    MakeToHitterOrder();
    MakeToChangePlayer(pTeamData);
    MakeSkillInfo(pTeamData);
    CalcAvergeThrowSpeed();
    CalcAvergeDefence();
    CalcAvergeRunSpeed();
    return true;
}
KXActor* KXTeam::CreateActor(eEnterOrder eOrder, int64_t iPlayerUID, TeamData* pTeamData,
                             Network::KXNetworkController* pNetwork, bool bInfoInit) {
    std::shared_ptr<KXPlayerInfo> pInfo = FindPlayer(iPlayerUID);
    if (!pInfo) {
        KXUtil::LogError("[KXTeam::CreateActor] Null Is PlayerInfo!!(eEnterOrder : {0}, PlayerUID : {1})", eOrder,
                         iPlayerUID);
        return nullptr;
    }
    if (bInfoInit) pInfo->Initialize();
    pInfo->eOrderID = eOrder;
    m_listActor.push_back(std::make_unique<KXActor>(std::move(pInfo), pTeamData, pNetwork));
    m_listActor.back()->Team = this;
    return m_listActor.back().get();
}
bool KXTeam::MakeToEnterOrder(TeamData* pTeamData) {
    m_dicActorToEnter.Clear();
    m_dicActorToDefPos.Clear();
    for (const auto& [eOrder, iPlayerSeq] : pTeamData->dicEnterPlayer) {
        if (eOrder == eEnterOrder::NONE) continue;
        if (!FindPlayer(iPlayerSeq)) {
            if (!KXHardKXT::IsStartPlayer(eOrder)) continue;
            KXUtil::LogError(
                "[KXTeam::CreateActor] (MakeToEnterOrder) Null Is PlayerInfo!!(eEnterOrder : {0}, PlayerUID : {1})",
                eOrder, iPlayerSeq);
            return false;
        }
        KXActor* pActor = CreateActor(eOrder, iPlayerSeq, pTeamData, Network.get(), true);
        if (!AddEnterOrder(pActor, eOrder) || !AddDefenseOrder(pActor, pTeamData->GetDefensePosition(eOrder)))
            return false;
    }
    return CheckToDefensePosition();
}
bool KXTeam::AddEnterOrder(KXActor* pActor, eEnterOrder eOrder) {
    return pActor &&
           KXUtil::Verify(m_dicActorToEnter.Add(eOrder, pActor),
                          "[KXTeam::AddActor] EnterOrder Is Duplication!!(PlayerUID : {0}, eEnterOrder : {1})",
                          pActor->m_pInfo->PlayerSeq, eOrder);
}
bool KXTeam::AddDefenseOrder(KXActor* pActor, eDefensePosition ePosition) {
    KXPlayerInfo& info = *pActor->m_pInfo;
    info.eDefensePos = ePosition;
    if (ePosition == eDefensePosition::NONE) return true;
    if (ePosition == eDefensePosition::PITCHER) {
        pActor->RecordToPitcher.IsStartPitcher = m_pInfo->eStartPitcher == info.eOrderID;
        m_lstPitcher = {pActor};
    }
    return KXUtil::Verify(m_dicActorToDefPos.Add(ePosition, pActor),
                          "[KXTeam::AddActor] DefensePosition Is Duplication!!(PlayerUID : {0}, eEnterOrder : {1}, "
                          "eDefensePosition : {2})",
                          info.PlayerSeq, info.eOrderID, ePosition);
}
bool KXTeam::CheckToDefensePosition() const {
    bool bFilled = true;
    ForEachPosition([&](eDefensePosition ePosition) {
        if (!bFilled || GetActorToDefenseID(ePosition)) return;
        bFilled = false;
        KXUtil::LogError("{0}({1})[KXTeam] 수비포지션 중 설정 안된 위치가 있습니다.!!(DefPos : {2})",
                         m_pInfo->m_pd_TeamInfo ? m_pInfo->m_pd_TeamInfo->nickname : std::string(), m_pInfo->TeamUID,
                         ePosition);
    });
    return bFilled;
}
void KXTeam::MakeToHitterOrder() {
    m_dicOrderToHitter.Clear();
    m_eNowHitter = eOrderHitters::None;
    for (int i = 1; i <= 9; ++i) {
        const auto eOrder = static_cast<eOrderHitters>(i);
        const eEnterOrder eEnter = KXHardKXT::GetEnterOrderToHitterOrder(eOrder);
        if (KXActor* pActor = GetActorToOrderID(eEnter)) pActor->m_pInfo->eHitterOrderID = eOrder;
        m_dicOrderToHitter.Set(eOrder, eEnter);
    }
}
void KXTeam::MakeToChangePlayer(TeamData* pTeamData) {
    m_lstUsedPlayer = pTeamData->m_usedPlayer;
    m_dicChangeToHitter.Clear();
    m_dicChangeToPitcher.Clear();
    for (eEnterOrder eOrder :
         {eEnterOrder::BULLPEN_PITCHER_1, eEnterOrder::BULLPEN_PITCHER_2, eEnterOrder::BULLPEN_PITCHER_3}) {
        KXActor* pActor = GetActorToOrderID(eOrder);
        if (pActor && eOrder != pTeamData->eStartPitcher) m_dicChangeToPitcher.Set(eOrder, pActor);
    }
    m_dicBenchPlayer.Clear();
    std::vector<int64_t> listBench;
    for (const auto& [iPlayerSeq, pInfo] : TableOf<PlayerInfoTable>().Get_PlayerInfoDic())
        if (pInfo->TeamUID == pTeamData->TeamUID && pInfo->eOrderID == eEnterOrder::NONE)
            listBench.push_back(iPlayerSeq);
    for (int64_t iPlayerSeq : listBench)
        if (std::find(m_lstUsedPlayer.begin(), m_lstUsedPlayer.end(), iPlayerSeq) == m_lstUsedPlayer.end())
            if (KXActor* pActor = CreateActor(eEnterOrder::NONE, iPlayerSeq, pTeamData, Network.get(), true))
                m_dicBenchPlayer.Set(iPlayerSeq, pActor);
}
void KXTeam::MakeSkillInfo(TeamData* pTeamData) {  // a streak goes on from the match before
    if (!pTeamData->m_pd_TeamInfo) return;
    for (const auto& pSkill : pTeamData->m_pd_TeamInfo->skills) {
        KXActor* pActor = pSkill ? GetActorToPlayerSeq(pSkill->player_seq, false) : nullptr;
        if (!pActor || pActor->m_pInfo->m_pCardData->Skill1 != pSkill->skill_idn) continue;
        const SkillData* pData = pActor->m_pInfo->GetSkillData(pSkill->skill_idn);
        if (pData && pData->Condition == eSkillCondition::KeepHittingConPowUp)
            pActor->m_pInfo->SkillRecordInfo.iContinuousHitCount = pSkill->skill_value1;
    }
}
bool KXTeam::CreateExercisePlayer(TeamData* pTeamData, bool bHitter) {
    constexpr int64_t FirstOfPractice = 10000;
    m_dicChangeToExercise.Clear();
    m_ChangeToExerciseList.clear();
    if (KXHardKXT::IsPvPMode()) return true;  // the numbers of an account's players are as high as those of a practice
    for (const auto& [iPlayerSeq, pInfo] : TableOf<PlayerInfoTable>().Get_PlayerInfoDic()) {
        if (iPlayerSeq < FirstOfPractice || !(bHitter || pInfo->eGroupPosition() == eGroupPosition::Pitcher)) continue;
        KXActor* pActor = CreateActor(eEnterOrder::NONE, iPlayerSeq, pTeamData, Network.get(), true);
        m_dicChangeToExercise.Set(iPlayerSeq, pActor);
        m_ChangeToExerciseList.push_back(pActor);
    }
    std::stable_sort(m_ChangeToExerciseList.begin(), m_ChangeToExerciseList.end(),
                     [](const KXActor* a, const KXActor* b) {
                         return a->m_pInfo->m_pCardData->CardGrade < b->m_pInfo->m_pCardData->CardGrade;
                     });
    return true;
}
void KXTeam::DestroyActor() {
    m_dicActorToEnter.Clear();
    m_dicActorToDefPos.Clear();
    m_dicChangeToHitter.Clear();
    m_dicChangeToPitcher.Clear();
    m_dicBenchPlayer.Clear();
    m_dicChangeToExercise.Clear();
    m_ChangeToExerciseList.clear();
    m_lstPitcher.clear();
    m_listActor.clear();
}

// ---- what sets the scale of the match

namespace {
struct Spread {
    float fBest = 0, fWorst = 3.4028235e38f, fSum = 0;
    void Add(float f) {
        fBest = std::max(fBest, f);
        fWorst = std::min(fWorst, f);
        fSum += f;
    }
};
}  // namespace
void KXTeam::CalcAvergeThrowSpeed() {
    Spread spread;
    for (const auto& [ePosition, pActor] : m_dicActorToDefPos)
        if (IsOnField(ePosition)) spread.Add(pActor->m_pInfo->RealThrowing());
    std::tie(m_fBestThrowSpeed, m_fWorstThrowSpeed) = std::tie(spread.fBest, spread.fWorst);
}
void KXTeam::CalcAvergeDefence() {
    Spread spread;
    for (const auto& [ePosition, pActor] : m_dicActorToDefPos) {
        if (!IsOnField(ePosition)) continue;
        spread.Add(pActor->m_pInfo->RealDefend());
        m_fBsetPower = std::max(m_fBsetPower, pActor->m_pInfo->RealPower());
    }
    std::tie(m_fBestDefence, m_fWorstDefence) = std::tie(spread.fBest, spread.fWorst);
    m_fAvergeDefence = KXMath::Divide(spread.fSum, static_cast<float>(m_dicActorToDefPos.Size()));
}
void KXTeam::CalcAvergeRunSpeed() {
    Spread spread;
    for (const auto& [eOrder, eEnter] : m_dicOrderToHitter)
        if (const KXActor* pActor = GetActorToOrderID(eEnter)) spread.Add(pActor->m_pInfo->RealRunSpeed());
    std::tie(m_fBestRunSpeed, m_fWorstRunSpeed) = std::tie(spread.fBest, spread.fWorst);
}

// ---- one tick

void KXTeam::FrameMove() {
    if (m_bIsPause) return;
    for (size_t i = 0; i < m_dicActorToEnter.Size(); ++i)  // one may be replaced by what it does
        if (KXActor* pActor = m_dicActorToEnter.At(i).second; pActor && pActor->IsActiveActor()) pActor->FrameMove();
    Network->FrameMove();
}
void KXTeam::Pause(bool bPause) {
    m_bIsPause = bPause;
    for (const auto& [eOrder, pActor] : m_dicActorToEnter)
        if (pActor->Action) pActor->Action->Pause(bPause);
}

// ---- at bat and in the field

void KXTeam::ChangeAction(bool IsAttacker) {
    if (IsAttacker) {
        SetActionAttack();
    } else {
        SetActionAllDefender();
    }
    m_bIsAttacker = IsAttacker;
    ToggleOffToAllActor();
}
void KXTeam::SetActionAttack() {
    for (const auto& [eOrder, eEnter] : m_dicOrderToHitter) SetActionAttack(eEnter);
}
void KXTeam::SetActionAttack(eEnterOrder eOrder) {
    if (KXActor* pActor = GetActorToOrderID(eOrder)) BatAs(pActor);
}
void KXTeam::BatAs(KXActor* pActor) {
    pActor->SetAction<KXActionHitterAI>()->InitAttackerValue();
    pActor->SetLayer("Player");
    KXPlayerInfo& info = *pActor->m_pInfo;
    if (info.eDefensePos == eDefensePosition::PITCHER)
        info.eOrderID = KXHardKXT::GetHitterOrderByEnterOrder(info.eHitterOrderID);
}
void KXTeam::SetActionAllDefender() {
    ForEachPosition([this](eDefensePosition ePosition) {
        SetActionDefender(ePosition);
        KXActor* pActor = GetActorToDefenseID(ePosition);
        if (!pActor) return;
        pActor->SetLayer("Default");
        KXPlayerInfo& info = *pActor->m_pInfo;
        if (info.eDefensePos == eDefensePosition::PITCHER)
            info.eOrderID = Single::GameInfo()->m_eGameMode == PacketData::eGameMode::VexorLeague
                                ? eEnterOrder::STARTTING_PITCHER_1
                                : m_pInfo->GetPitcherOrder(info.PlayerSeq);
    });
}
void KXTeam::SetActionDefender(eDefensePosition ePosition) {
    if (KXActor* pActor = GetActorToDefenseID(ePosition)) {
        SetActionDefender(pActor, ePosition);
    } else {
        KXUtil::LogError("수비 포지션이 설정되지 않았습니다!!({0})", ePosition);
    }
}
void KXTeam::SetActionDefender(KXActor* pActor, eDefensePosition ePosition) {
    Hide(pActor);
    using enum eDefensePosition;
    switch (ePosition) {
    case PITCHER: pActor->SetAction<KXActionPitcher>(); break;
    case CATCHER: pActor->SetAction<KXActionCatcher>(); break;
    case BASE1: pActor->SetAction<KXActionBase1>(); break;
    case BASE2: pActor->SetAction<KXActionBase2>(); break;
    case BASE3: pActor->SetAction<KXActionBase3>(); break;
    case SHORTSTOP: pActor->SetAction<KXActionShortStop>(); break;
    case FIELDER_LEFT: pActor->SetAction<KXActionFielderLeft>(); break;
    case FIELDER_CENTER: pActor->SetAction<KXActionFielderCenter>(); break;
    case FIELDER_RIGHT: pActor->SetAction<KXActionFielderRight>(); break;
    default: break;
    }
}
void KXTeam::ToggleOffToAllActor() {
    for (const auto& [eOrder, pActor] : m_dicActorToEnter) Hide(pActor);
}
void KXTeam::SetSingPvPActionAttack() {
    for (const auto& [eOrder, eEnter] : m_dicOrderToHitter)
        if (KXActionHitter* pAction = GetActionToHitter(eEnter)) pAction->SetHitterCtrlMode();
}
void KXTeam::SetSingPvPActionDefender() {
    for (const auto& [ePosition, pActor] : m_dicActorToDefPos)
        if (IsOnField(ePosition) && pActor->Action) pActor->Action->SetDefenderCtrlMode();
}

// ---- batters

KXActor* KXTeam::NowHitter(bool bErrorLog) const {
    if (!IsNowHitter()) {
        if (bErrorLog) KXUtil::LogError("NowHitter eOrderHitters.None == m_eNowHitter");
        return nullptr;
    }
    const eEnterOrder eEnter = GetEnterOrderToHitterOrder(m_eNowHitter);
    KXActor* pActor = GetActorToOrderID(eEnter);
    if (!pActor && bErrorLog)
        KXUtil::LogError(eEnter == eEnterOrder::NONE
                             ? "[KXTeam] 타순오더에 설정된 현재타자가 없답니다!!!(OrderID : {0})"
                             : "[KXTeam] 출전오더에 설정된 현재타자가 없답니다!!!(OrderID : {0})",
                         m_eNowHitter);
    return pActor;
}
eOrderHitters KXTeam::NextHitter(eOrderHitters eOrder) const {
    if (m_bKeepHitter) return eOrder;
    for (int i = 0; i < 9; ++i) {
        eOrder = KXHardKXT::GetNextHitterOrder(eOrder);
        if (!Single::GameState()->IsRunner(GetEnterOrderToHitterOrder(eOrder))) break;
    }
    return eOrder;
}
eOrderHitters KXTeam::BeforeHitter(eOrderHitters eOrder) const { return KXHardKXT::GetBeforeHitterOrder(eOrder); }
KXActor* KXTeam::CreateHitter() {
    KXActor* pChange = Single::GameState()->GetActorToChangeHitter();
    return pChange ? pChange : CreateHitter(NextHitter(m_eNowHitter));
}
KXActor* KXTeam::CreateHitter(eOrderHitters eOrder) {
    m_eBeforeHitter = std::exchange(m_eNowHitter, eOrder);
    KXActor* pHitter = NowHitter(true);
    if (!pHitter)
        return KXUtil::ErrorReturn<KXActor*>(
            nullptr, "이건 반드시 잡아야됩니다!!! 새로운 타자 생성에 실패했습니다.(HitterOrderID : {0})", eOrder);
    BatAs(pHitter);
    return pHitter;
}
KXActor* KXTeam::GetActorToNextHitter() const {
    KXActor* pChange = Single::GameState()->GetActorToChangeHitter();
    return pChange ? pChange : GetActorToHitterOrder(NextHitter(m_eNowHitter));
}

// ---- all players at once

void KXTeam::ForEachToEnterActor(const std::function<void(eEnterOrder)>& pAction) {
    for (const auto& [eOrder, eEnter] : m_dicOrderToHitter) pAction(eEnter);
    if (const KXActor* pPitcher = GetActorToDefenseID(eDefensePosition::PITCHER)) pAction(pPitcher->m_pInfo->eOrderID);
}
void KXTeam::ChangeAnimSpeed(float fSpeed) {
    ForEachToEnterActor([=, this](eEnterOrder eOrder) {
        if (KXAction* pAction = GetAction(eOrder)) pAction->SetAnimSpeed(fSpeed);
    });
}
void KXTeam::ChangeControlSpeed(float fSpeed) {
    ForEachToEnterActor([=, this](eEnterOrder eOrder) {
        if (KXAction* pAction = GetAction(eOrder)) pAction->ControlActionSpeed(fSpeed);
    });
}
void KXTeam::SetAttributeStatToChangeInning() {
    ForEachToEnterActor([this](eEnterOrder eOrder) {
        if (KXActor* pActor = GetActorToOrderID(eOrder)) pActor->m_pInfo->SetAttributeStatToChangeInning();
    });
}
void KXTeam::SetAttributeStatLosingPoint(bool bLosing) {
    ForEachToEnterActor([=, this](eEnterOrder eOrder) {
        if (KXActor* pActor = GetActorToOrderID(eOrder)) pActor->m_pInfo->SetAttributeStatLosingPoint(bLosing);
    });
}
void KXTeam::SetInitTodayRecord() {
    if (!m_bIsAttacker) return;
    ForEachToEnterActor([this](eEnterOrder eOrder) {
        if (KXActor* pActor = GetActorToOrderID(eOrder)) pActor->m_pInfo->m_pInningHitterLastRecord.Initialize();
    });
}
void KXTeam::SetHelth100ToAllPlayer() {
    for (const auto& [eOrder, pActor] : m_dicActorToEnter)
        pActor->m_pInfo->Health = static_cast<float>(Single::HardValue()->i_MaxPlayerHealth);
}
void KXTeam::SetFullHealth() {
    for (const auto& [eOrder, pActor] : m_dicActorToEnter) pActor->m_pInfo->Health = 100;
}

// ---- look-ups

KXActor* KXTeam::GetActorToDefender(eDefensePosition ePosition) const {
    return ePosition == eDefensePosition::NONE ? nullptr : GetActorToDefenseID(ePosition);
}
eOrderHitters KXTeam::GetHitterOrderToEnterOrder(eEnterOrder eOrder) const {
    for (const auto& [eHitter, eEnter] : m_dicOrderToHitter)
        if (eEnter == eOrder) return eHitter;
    return eOrderHitters::None;
}
eEnterOrder KXTeam::GetEnterOderToBeforeHitter() const { return GetEnterOrderToHitterOrder(m_eBeforeHitter); }
KXAction* KXTeam::GetAction(eEnterOrder eOrder) const {
    const KXActor* pActor = GetActorToOrderID(eOrder);
    return pActor ? pActor->Action.get() : nullptr;
}
KXActionHitter* KXTeam::GetActionToHitter(eEnterOrder eOrder) const {
    return dynamic_cast<KXActionHitter*>(GetAction(eOrder));
}
KXActionDefender* KXTeam::GetActionToDefender(eDefensePosition ePosition) const {
    const KXActor* pActor = GetActorToDefender(ePosition);
    return pActor ? pActor->GetAction<KXActionDefender>() : nullptr;
}
KXActor* KXTeam::GetActorToPlayerSeq(int64_t iPlayerSeq, bool bActionCheck) const {
    for (const auto& [eOrder, pActor] : m_dicActorToEnter)
        if (pActor->m_pInfo->PlayerSeq == iPlayerSeq && (!bActionCheck || pActor->Action)) return pActor;
    return nullptr;
}
KXActor* KXTeam::GetDefenderActorToPlayerSeq(int64_t iPlayerSeq, bool bCheckAction) const {
    for (const auto& [eOrder, pActor] : m_dicActorToEnter)
        if (pActor->m_pInfo->PlayerSeq == iPlayerSeq && (!bCheckAction || pActor->IsAction<KXActionDefender>()))
            return pActor;
    return nullptr;
}
KXActor* KXTeam::GetAll_ActorToPlayerSeq(int64_t iPlayerSeq) const {
    if (KXActor* pActor = GetActorToPlayerSeq(iPlayerSeq, false)) return pActor;
    KXActor* pBench = m_dicBenchPlayer.Get(iPlayerSeq);
    return pBench ? pBench : KXUtil::ErrorReturn<KXActor*>(nullptr, "선수 가 존재 하지 않는다는데요? {0}", iPlayerSeq);
}
KXActor* KXTeam::GetActorToStartPitcher() const { return m_lstPitcher.empty() ? nullptr : m_lstPitcher.front(); }
KXActor* KXTeam::GetActorToLastPitcher() const { return m_lstPitcher.empty() ? nullptr : m_lstPitcher.back(); }
bool KXTeam::IsPlayer(const KXActor* pActor) const {
    return std::any_of(m_dicActorToEnter.begin(), m_dicActorToEnter.end(),
                       [=](const auto& entry) { return entry.second == pActor; });
}
bool KXTeam::IsBenchPlayer(const KXActor* pActor) const {
    return std::any_of(m_dicBenchPlayer.begin(), m_dicBenchPlayer.end(),
                       [=](const auto& entry) { return entry.second == pActor; });
}
bool KXTeam::HaveSkillConditionInTeam(eSkillCondition eCondition) const {
    return std::any_of(m_dicActorToEnter.begin(), m_dicActorToEnter.end(),
                       [=](const auto& entry) { return entry.second->m_pInfo->IsOnCondition(eCondition); });
}
bool KXTeam::IsHome() const { return Single::GameInfo()->IsHome(m_pInfo->TeamUID); }
Vec3 KXTeam::GetPosToDougOut() const {
    const eDirection eHomeSide = Single::GameData()->Stadium()->GetHomeDougOut();
    if (eHomeSide == eDirection::None)
        KXUtil::LogError("덕아웃 위치 얻으려는데 덕아웃 방향이 NONE이랍니다. 구장 데이터 확인필요!!");
    return IsHome() == (eHomeSide == eDirection::Left) ? Single::HardValue()->v_LeftDugout
                                                       : Single::HardValue()->v_RightDugout;
}
eSimulCtrlShift KXTeam::GetShift() const {
    const KXGameState* pState = Single::GameState();
    return this == Single::TeamUser() ? pState->m_eSimulCtrlShiftMode : pState->m_eAISimulCtrlShiftMode;
}
Vec3 KXTeam::GetPosToBasicDefender(eDefensePosition ePosition, eSimulCtrlShift eShift) const {
    return KXHardKXT::GetPositionToDefender(ePosition, true, eShift);
}
bool KXTeam::GetCheerHit_Sound() const {
    return m_eNowHitter == eOrderHitters::Hitter_1 || m_eNowHitter == eOrderHitters::Hitter_2 ||
           m_eNowHitter >= eOrderHitters::Hitter_7;
}
bool KXTeam::GetCheerHomeRun_Sound() const {
    return m_eNowHitter >= eOrderHitters::Hitter_3 && m_eNowHitter <= eOrderHitters::Hitter_5;
}
int KXTeam::GetAILevel() const { return m_pInfo->AI ? m_pInfo->AI->Main : 0; }
void KXTeam::SetAILevel(int iLevel) {
    if (m_pInfo->AI) m_pInfo->AI->Main = iLevel;
}

// ---- not called by the game itself

void KXTeam::SetActionDefender(eEnterOrder eOrder) {
    for (const auto& [ePosition, pActor] : m_dicActorToDefPos)
        if (pActor->m_pInfo->eOrderID == eOrder) return SetActionDefender(ePosition);
}
void KXTeam::ToggleOffToDefenderOfNotInGround() {
    if (m_bIsAttacker) return;
    for (const auto& [eOrder, pActor] : m_dicActorToEnter)
        if (!KXHardKXT::IsFielderID(pActor->m_pInfo->eDefensePos)) Hide(pActor);
}
void KXTeam::ModelVisible(bool bVisible) {
    for (const auto& [eOrder, eEnter] : m_dicOrderToHitter)
        if (KXActor* pActor = GetActorToOrderID(eEnter)) pActor->ToggleActor(eActorType::None, bVisible);
}
void KXTeam::SetStartHelthToAllPlayer() {
    for (const auto& [eOrder, pActor] : m_dicActorToEnter) pActor->m_pInfo->Health = pActor->m_pInfo->StartHealth;
}
bool KXTeam::IsStartPitcher(eEnterOrder eOrder) const { return eOrder == m_pInfo->eStartPitcher; }
KXActionDefender* KXTeam::GetActionToDefender(eEnterOrder eOrder) const {
    return dynamic_cast<KXActionDefender*>(GetAction(eOrder));
}
KXActor* KXTeam::GetPitcherActorToPlayerSeq(int64_t iPlayerSeq, bool bCheckAction) const {
    for (const auto& [eOrder, pActor] : m_dicActorToEnter)
        if (KXHardKXT::IsPitcher(eOrder) && pActor->m_pInfo->PlayerSeq == iPlayerSeq &&
            (!bCheckAction || pActor->IsAction<KXActionDefender>()))
            return pActor;
    return nullptr;
}
KXActor* KXTeam::GetActorToWinPitcher() const { return GetActorToOrderID(m_pInfo->eWinPitcher); }
KXActor* KXTeam::GetActorToLosePitcher() const { return GetActorToOrderID(m_pInfo->eLosePitcher); }
KXActor* KXTeam::GetActorToSavePitcher() const { return GetActorToOrderID(m_pInfo->eSavePitcher); }
std::vector<KXActor*> KXTeam::GetActorToHoldPitchers() const {
    std::vector<KXActor*> listPitcher;
    for (eEnterOrder eOrder : m_pInfo->HoldPitchers)
        if (KXActor* pActor = GetActorToOrderID(eOrder)) listPitcher.push_back(pActor);
    return listPitcher;
}
bool KXTeam::ExistBenchPlayer(eGroupPosition eGroup) const {
    return std::any_of(m_dicBenchPlayer.begin(), m_dicBenchPlayer.end(),
                       [=](const auto& entry) { return entry.second->m_pInfo->eGroupPosition() == eGroup; });
}
Vec3 KXTeam::GetPosToCorverDefender(eDefensePosition ePosition, eSimulCtrlShift eShift) const {
    return KXHardKXT::GetPositionToDefender(ePosition, false, eShift);
}
