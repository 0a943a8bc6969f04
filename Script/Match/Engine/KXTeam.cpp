#include "Script/Match/Engine/KXTeam.h"

#include "Script/Data/Rules/HardValueTable.h"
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
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    return engine ? engine->TeamUser() : nullptr;
}
KXTeam* Single::TeamOpponent() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    return engine ? engine->TeamOpponent() : nullptr;
}

namespace {
constexpr bool IsOnField(eDefensePosition e) {
    return e >= eDefensePosition::PITCHER && e <= eDefensePosition::FIELDER_RIGHT;
}
template<class F> void ForEachPosition(F action) {
    for (int i = static_cast<int>(eDefensePosition::PITCHER); i <= static_cast<int>(eDefensePosition::FIELDER_RIGHT);
         ++i)
        action(static_cast<eDefensePosition>(i));
}
std::shared_ptr<KXPlayerInfo> FindPlayer(int64_t playerSeq) {
    return TableOf<PlayerInfoTable>().Get_PlayerInfoDic().Get(playerSeq);
}
KXActor* Hide(KXActor* actor) {
    if (actor) actor->ToggleActor(eActorType::None, false);
    return actor;
}
}  // namespace

KXTeam::KXTeam() = default;
KXTeam::~KXTeam() = default;

// ---- building

bool KXTeam::CreateTeam(TeamData* teamData) {
    if (!teamData) {
        KXUtil::LogError("[팀생성] 팀 데이터가 Null입니다. TeamID : {0}, OppUID : {1}",
                         Single::GameInfo()->UserTeamUID(), Single::GameInfo()->OpponentTeamUID());
        return false;
    }
    m_pInfo = teamData;
    m_pInfo->Initialize();
    Network = std::make_unique<Network::KXNetworkController>(m_pInfo->TeamUID);
    if (Single::GameInfo()->IsUserTeam(m_pInfo->TeamUID)) SetAILevel(UserAILevel);
    if (!MakeToEnterOrder(teamData)) return false;
    MakeToHitterOrder();
    MakeToChangePlayer(teamData);
    MakeSkillInfo(teamData);
    CalcAvergeThrowSpeed();
    CalcAvergeDefence();
    CalcAvergeRunSpeed();
    return true;
}
KXActor* KXTeam::CreateActor(eEnterOrder orderID, int64_t playerUID, TeamData* teamData,
                             Network::KXNetworkController* network, bool initializesInfo) {
    std::shared_ptr<KXPlayerInfo> info = FindPlayer(playerUID);
    if (!info) {
        KXUtil::LogError("[KXTeam::CreateActor] Null Is PlayerInfo!!(eEnterOrder : {0}, PlayerUID : {1})", orderID,
                         playerUID);
        return nullptr;
    }
    if (initializesInfo) info->Initialize();
    info->eOrderID = orderID;
    m_listActor.push_back(std::make_unique<KXActor>(std::move(info), teamData, network));
    m_listActor.back()->Team = this;
    return m_listActor.back().get();
}
bool KXTeam::MakeToEnterOrder(TeamData* teamData) {
    m_dicActorToEnter.Clear();
    m_dicActorToDefPos.Clear();
    for (const auto& [orderID, playerSeq] : teamData->dicEnterPlayer) {
        if (orderID == eEnterOrder::NONE) continue;
        if (!FindPlayer(playerSeq)) {
            if (!KXHardKXT::IsStartPlayer(orderID)) continue;
            KXUtil::LogError(
                "[KXTeam::CreateActor] (MakeToEnterOrder) Null Is PlayerInfo!!(eEnterOrder : {0}, PlayerUID : {1})",
                orderID, playerSeq);
            return false;
        }
        KXActor* actor = CreateActor(orderID, playerSeq, teamData, Network.get(), true);
        if (!AddEnterOrder(actor, orderID) || !AddDefenseOrder(actor, teamData->GetDefensePosition(orderID)))
            return false;
    }
    return CheckToDefensePosition();
}
bool KXTeam::AddEnterOrder(KXActor* actor, eEnterOrder orderID) {
    return actor && KXUtil::Verify(m_dicActorToEnter.Add(orderID, actor),
                                   "[KXTeam::AddActor] EnterOrder Is Duplication!!(PlayerUID : {0}, eEnterOrder : {1})",
                                   actor->m_pInfo->PlayerSeq, orderID);
}
bool KXTeam::AddDefenseOrder(KXActor* actor, eDefensePosition position) {
    KXPlayerInfo& info = *actor->m_pInfo;
    info.eDefensePos = position;
    if (position == eDefensePosition::NONE) return true;
    if (position == eDefensePosition::PITCHER) {
        actor->RecordToPitcher.IsStartPitcher = m_pInfo->eStartPitcher == info.eOrderID;
        m_lstPitcher = {actor};
    }
    return KXUtil::Verify(m_dicActorToDefPos.Add(position, actor),
                          "[KXTeam::AddActor] DefensePosition Is Duplication!!(PlayerUID : {0}, eEnterOrder : {1}, "
                          "eDefensePosition : {2})",
                          info.PlayerSeq, info.eOrderID, position);
}
bool KXTeam::CheckToDefensePosition() const {
    bool filled = true;
    ForEachPosition([&](eDefensePosition position) {
        if (!filled || GetActorToDefenseID(position)) return;
        filled = false;
        KXUtil::LogError("{0}({1})[KXTeam] 수비포지션 중 설정 안된 위치가 있습니다.!!(DefPos : {2})",
                         m_pInfo->m_pd_TeamInfo ? m_pInfo->m_pd_TeamInfo->nickname : std::string(), m_pInfo->TeamUID,
                         position);
    });
    return filled;
}
void KXTeam::MakeToHitterOrder() {
    m_dicOrderToHitter.Clear();
    m_eNowHitter = eOrderHitters::None;
    for (int i = 1; i <= 9; ++i) {
        const auto order = static_cast<eOrderHitters>(i);
        const eEnterOrder orderID = KXHardKXT::GetEnterOrderToHitterOrder(order);
        if (KXActor* actor = GetActorToOrderID(orderID)) actor->m_pInfo->eHitterOrderID = order;
        m_dicOrderToHitter.Set(order, orderID);
    }
}
void KXTeam::MakeToChangePlayer(TeamData* teamData) {
    m_lstUsedPlayer = teamData->m_usedPlayer;
    m_dicChangeToHitter.Clear();
    m_dicChangeToPitcher.Clear();
    for (eEnterOrder orderID :
         {eEnterOrder::BULLPEN_PITCHER_1, eEnterOrder::BULLPEN_PITCHER_2, eEnterOrder::BULLPEN_PITCHER_3}) {
        KXActor* actor = GetActorToOrderID(orderID);
        if (actor && orderID != teamData->eStartPitcher) m_dicChangeToPitcher.Set(orderID, actor);
    }
    m_dicBenchPlayer.Clear();
    std::vector<int64_t> bench;
    for (const auto& [playerSeq, info] : TableOf<PlayerInfoTable>().Get_PlayerInfoDic())
        if (info->TeamUID == teamData->TeamUID && info->eOrderID == eEnterOrder::NONE) bench.push_back(playerSeq);
    for (int64_t playerSeq : bench)
        if (std::find(m_lstUsedPlayer.begin(), m_lstUsedPlayer.end(), playerSeq) == m_lstUsedPlayer.end())
            if (KXActor* actor = CreateActor(eEnterOrder::NONE, playerSeq, teamData, Network.get(), true))
                m_dicBenchPlayer.Set(playerSeq, actor);
}
void KXTeam::MakeSkillInfo(TeamData* teamData) {  // a streak goes on from the match before
    if (!teamData->m_pd_TeamInfo) return;
    for (const auto& skill : teamData->m_pd_TeamInfo->skills) {
        KXActor* actor = skill ? GetActorToPlayerSeq(skill->player_seq, false) : nullptr;
        if (!actor || actor->m_pInfo->m_pCardData->Skill1 != skill->skill_idn) continue;
        const SkillData* data = actor->m_pInfo->GetSkillData(skill->skill_idn);
        if (data && data->Condition == eSkillCondition::KeepHittingConPowUp)
            actor->m_pInfo->SkillRecordInfo.iContinuousHitCount = skill->skill_value1;
    }
}
bool KXTeam::CreateExercisePlayer(TeamData* teamData, bool withHitters) {
    m_dicChangeToExercise.Clear();
    m_ChangeToExerciseList.clear();
    if (KXHardKXT::IsPvPMode()) return true;  // the numbers of an account's players are as high as those of a practice
    for (const auto& [playerSeq, info] : TableOf<PlayerInfoTable>().Get_PlayerInfoDic()) {
        if (playerSeq < PacketData::pd_PlayerData::LowestSeq ||
            !(withHitters || info->eGroupPosition() == eGroupPosition::Pitcher))
            continue;
        KXActor* actor = CreateActor(eEnterOrder::NONE, playerSeq, teamData, Network.get(), true);
        m_dicChangeToExercise.Set(playerSeq, actor);
        m_ChangeToExerciseList.push_back(actor);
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
    float best = 0, worst = 3.4028235e38f, sum = 0;
    void Add(float f) {
        best = std::max(best, f);
        worst = std::min(worst, f);
        sum += f;
    }
};
}  // namespace
void KXTeam::CalcAvergeThrowSpeed() {
    Spread spread;
    for (const auto& [position, actor] : m_dicActorToDefPos)
        if (IsOnField(position)) spread.Add(actor->m_pInfo->RealThrowing());
    std::tie(m_fBestThrowSpeed, m_fWorstThrowSpeed) = std::tie(spread.best, spread.worst);
}
void KXTeam::CalcAvergeDefence() {
    Spread spread;
    for (const auto& [position, actor] : m_dicActorToDefPos) {
        if (!IsOnField(position)) continue;
        spread.Add(actor->m_pInfo->RealDefend());
        m_fBsetPower = std::max(m_fBsetPower, actor->m_pInfo->RealPower());
    }
    std::tie(m_fBestDefence, m_fWorstDefence) = std::tie(spread.best, spread.worst);
    m_fAvergeDefence = KXMath::Divide(spread.sum, static_cast<float>(m_dicActorToDefPos.Size()));
}
void KXTeam::CalcAvergeRunSpeed() {
    Spread spread;
    for (const auto& [order, orderID] : m_dicOrderToHitter)
        if (const KXActor* actor = GetActorToOrderID(orderID)) spread.Add(actor->m_pInfo->RealRunSpeed());
    std::tie(m_fBestRunSpeed, m_fWorstRunSpeed) = std::tie(spread.best, spread.worst);
}

// ---- one tick

void KXTeam::FrameMove() {
    if (m_bIsPause) return;
    for (size_t i = 0; i < m_dicActorToEnter.Size(); ++i)  // one may be replaced by what it does
        if (KXActor* actor = m_dicActorToEnter.At(i).second; actor && actor->IsActiveActor()) actor->FrameMove();
    Network->FrameMove();
}
void KXTeam::Pause(bool pause) {
    m_bIsPause = pause;
    for (const auto& [orderID, actor] : m_dicActorToEnter)
        if (actor->Action) actor->Action->Pause(pause);
}

// ---- at bat and in the field

void KXTeam::ChangeAction(bool isAttacker) {
    if (isAttacker) {
        SetActionAttack();
    } else {
        SetActionAllDefender();
    }
    m_bIsAttacker = isAttacker;
    ToggleOffToAllActor();
}
void KXTeam::SetActionAttack() {
    for (const auto& [order, orderID] : m_dicOrderToHitter) SetActionAttack(orderID);
}
void KXTeam::SetActionAttack(eEnterOrder orderID) {
    if (KXActor* actor = GetActorToOrderID(orderID)) BatAs(actor);
}
void KXTeam::BatAs(KXActor* actor) {
    actor->SetAction<KXActionHitterAI>()->InitAttackerValue();
    actor->SetLayer("Player");
    KXPlayerInfo& info = *actor->m_pInfo;
    if (info.eDefensePos == eDefensePosition::PITCHER)
        info.eOrderID = KXHardKXT::GetHitterOrderByEnterOrder(info.eHitterOrderID);
}
void KXTeam::SetActionAllDefender() {
    ForEachPosition([this](eDefensePosition position) {
        SetActionDefender(position);
        KXActor* actor = GetActorToDefenseID(position);
        if (!actor) return;
        actor->SetLayer("Default");
        KXPlayerInfo& info = *actor->m_pInfo;
        if (info.eDefensePos == eDefensePosition::PITCHER)
            info.eOrderID = Single::GameInfo()->m_eGameMode == PacketData::eGameMode::VexorLeague
                                ? eEnterOrder::STARTTING_PITCHER_1
                                : m_pInfo->GetPitcherOrder(info.PlayerSeq);
    });
}
void KXTeam::SetActionDefender(eDefensePosition position) {
    if (KXActor* actor = GetActorToDefenseID(position)) {
        SetActionDefender(actor, position);
    } else {
        KXUtil::LogError("수비 포지션이 설정되지 않았습니다!!({0})", position);
    }
}
void KXTeam::SetActionDefender(KXActor* actor, eDefensePosition position) {
    Hide(actor);
    using enum eDefensePosition;
    switch (position) {
    case PITCHER: actor->SetAction<KXActionPitcher>(); break;
    case CATCHER: actor->SetAction<KXActionCatcher>(); break;
    case BASE1: actor->SetAction<KXActionBase1>(); break;
    case BASE2: actor->SetAction<KXActionBase2>(); break;
    case BASE3: actor->SetAction<KXActionBase3>(); break;
    case SHORTSTOP: actor->SetAction<KXActionShortStop>(); break;
    case FIELDER_LEFT: actor->SetAction<KXActionFielderLeft>(); break;
    case FIELDER_CENTER: actor->SetAction<KXActionFielderCenter>(); break;
    case FIELDER_RIGHT: actor->SetAction<KXActionFielderRight>(); break;
    default: break;
    }
}
void KXTeam::ToggleOffToAllActor() {
    for (const auto& [orderID, actor] : m_dicActorToEnter) Hide(actor);
}
void KXTeam::SetSingPvPActionAttack() {
    for (const auto& [order, orderID] : m_dicOrderToHitter)
        if (KXActionHitter* action = GetActionToHitter(orderID)) action->SetHitterCtrlMode();
}
void KXTeam::SetSingPvPActionDefender() {
    for (const auto& [position, actor] : m_dicActorToDefPos)
        if (IsOnField(position) && actor->Action) actor->Action->SetDefenderCtrlMode();
}

// ---- batters

KXActor* KXTeam::NowHitter(bool logsError) const {
    if (!IsNowHitter()) {
        if (logsError) KXUtil::LogError("NowHitter eOrderHitters.None == m_eNowHitter");
        return nullptr;
    }
    const eEnterOrder orderID = GetEnterOrderToHitterOrder(m_eNowHitter);
    KXActor* actor = GetActorToOrderID(orderID);
    if (!actor && logsError)
        KXUtil::LogError(orderID == eEnterOrder::NONE
                             ? "[KXTeam] 타순오더에 설정된 현재타자가 없답니다!!!(OrderID : {0})"
                             : "[KXTeam] 출전오더에 설정된 현재타자가 없답니다!!!(OrderID : {0})",
                         m_eNowHitter);
    return actor;
}
eOrderHitters KXTeam::NextHitter(eOrderHitters order) const {
    if (m_bKeepHitter) return order;
    for (int i = 0; i < 9; ++i) {
        order = KXHardKXT::GetNextHitterOrder(order);
        if (!Single::GameState()->IsRunner(GetEnterOrderToHitterOrder(order))) break;
    }
    return order;
}
eOrderHitters KXTeam::BeforeHitter(eOrderHitters order) const { return KXHardKXT::GetBeforeHitterOrder(order); }
KXActor* KXTeam::CreateHitter() {
    KXActor* substitute = Single::GameState()->GetActorToChangeHitter();
    return substitute ? substitute : CreateHitter(NextHitter(m_eNowHitter));
}
KXActor* KXTeam::CreateHitter(eOrderHitters order) {
    m_eBeforeHitter = std::exchange(m_eNowHitter, order);
    KXActor* hitter = NowHitter(true);
    if (!hitter)
        return KXUtil::ErrorReturn<KXActor*>(
            nullptr, "이건 반드시 잡아야됩니다!!! 새로운 타자 생성에 실패했습니다.(HitterOrderID : {0})", order);
    BatAs(hitter);
    return hitter;
}
KXActor* KXTeam::GetActorToNextHitter() const {
    KXActor* substitute = Single::GameState()->GetActorToChangeHitter();
    return substitute ? substitute : GetActorToHitterOrder(NextHitter(m_eNowHitter));
}

// ---- all players at once

void KXTeam::ForEachToEnterActor(const std::function<void(eEnterOrder)>& action) {
    for (const auto& [order, orderID] : m_dicOrderToHitter) action(orderID);
    if (const KXActor* pitcher = GetActorToDefenseID(eDefensePosition::PITCHER)) action(pitcher->m_pInfo->eOrderID);
}
void KXTeam::ChangeAnimSpeed(float speed) {
    ForEachToEnterActor([=, this](eEnterOrder orderID) {
        if (KXAction* action = GetAction(orderID)) action->SetAnimSpeed(speed);
    });
}
void KXTeam::ChangeControlSpeed(float speed) {
    ForEachToEnterActor([=, this](eEnterOrder orderID) {
        if (KXAction* action = GetAction(orderID)) action->ControlActionSpeed(speed);
    });
}
void KXTeam::SetAttributeStatToChangeInning() {
    ForEachToEnterActor([this](eEnterOrder orderID) {
        if (KXActor* actor = GetActorToOrderID(orderID)) actor->m_pInfo->SetAttributeStatToChangeInning();
    });
}
void KXTeam::SetAttributeStatLosingPoint(bool isLosing) {
    ForEachToEnterActor([=, this](eEnterOrder orderID) {
        if (KXActor* actor = GetActorToOrderID(orderID)) actor->m_pInfo->SetAttributeStatLosingPoint(isLosing);
    });
}
void KXTeam::SetInitTodayRecord() {
    if (!m_bIsAttacker) return;
    ForEachToEnterActor([this](eEnterOrder orderID) {
        if (KXActor* actor = GetActorToOrderID(orderID)) actor->m_pInfo->m_pInningHitterLastRecord.Initialize();
    });
}
void KXTeam::SetHelth100ToAllPlayer() {
    for (const auto& [orderID, actor] : m_dicActorToEnter)
        actor->m_pInfo->Health = static_cast<float>(Single::HardValue()->i_MaxPlayerHealth);
}
void KXTeam::SetFullHealth() {
    for (const auto& [orderID, actor] : m_dicActorToEnter) actor->m_pInfo->Health = 100;
}

// ---- look-ups

KXActor* KXTeam::GetActorToDefender(eDefensePosition position) const {
    return position == eDefensePosition::NONE ? nullptr : GetActorToDefenseID(position);
}
eOrderHitters KXTeam::GetHitterOrderToEnterOrder(eEnterOrder orderID) const {
    for (const auto& [order, entry] : m_dicOrderToHitter)
        if (entry == orderID) return order;
    return eOrderHitters::None;
}
eEnterOrder KXTeam::GetEnterOderToBeforeHitter() const { return GetEnterOrderToHitterOrder(m_eBeforeHitter); }
KXAction* KXTeam::GetAction(eEnterOrder orderID) const {
    const KXActor* actor = GetActorToOrderID(orderID);
    return actor ? actor->Action.get() : nullptr;
}
KXActionHitter* KXTeam::GetActionToHitter(eEnterOrder orderID) const {
    return dynamic_cast<KXActionHitter*>(GetAction(orderID));
}
KXActionDefender* KXTeam::GetActionToDefender(eDefensePosition position) const {
    const KXActor* actor = GetActorToDefender(position);
    return actor ? actor->GetAction<KXActionDefender>() : nullptr;
}
KXActor* KXTeam::GetActorToPlayerSeq(int64_t playerSeq, bool needsAction) const {
    for (const auto& [orderID, actor] : m_dicActorToEnter)
        if (actor->m_pInfo->PlayerSeq == playerSeq && (!needsAction || actor->Action)) return actor;
    return nullptr;
}
KXActor* KXTeam::GetDefenderActorToPlayerSeq(int64_t playerSeq, bool needsAction) const {
    for (const auto& [orderID, actor] : m_dicActorToEnter)
        if (actor->m_pInfo->PlayerSeq == playerSeq && (!needsAction || actor->IsAction<KXActionDefender>()))
            return actor;
    return nullptr;
}
KXActor* KXTeam::GetAll_ActorToPlayerSeq(int64_t playerSeq) const {
    if (KXActor* actor = GetActorToPlayerSeq(playerSeq, false)) return actor;
    KXActor* benchPlayer = m_dicBenchPlayer.Get(playerSeq);
    return benchPlayer ? benchPlayer
                       : KXUtil::ErrorReturn<KXActor*>(nullptr, "선수 가 존재 하지 않는다는데요? {0}", playerSeq);
}
KXActor* KXTeam::GetActorToStartPitcher() const { return m_lstPitcher.empty() ? nullptr : m_lstPitcher.front(); }
KXActor* KXTeam::GetActorToLastPitcher() const { return m_lstPitcher.empty() ? nullptr : m_lstPitcher.back(); }
bool KXTeam::IsPlayer(const KXActor* actor) const {
    return std::any_of(m_dicActorToEnter.begin(), m_dicActorToEnter.end(),
                       [=](const auto& entry) { return entry.second == actor; });
}
bool KXTeam::IsBenchPlayer(const KXActor* actor) const {
    return std::any_of(m_dicBenchPlayer.begin(), m_dicBenchPlayer.end(),
                       [=](const auto& entry) { return entry.second == actor; });
}
bool KXTeam::HaveSkillConditionInTeam(eSkillCondition condition) const {
    return std::any_of(m_dicActorToEnter.begin(), m_dicActorToEnter.end(),
                       [=](const auto& entry) { return entry.second->m_pInfo->IsOnCondition(condition); });
}
bool KXTeam::IsHome() const { return Single::GameInfo()->IsHome(m_pInfo->TeamUID); }
Vec3 KXTeam::GetPosToDougOut() const {
    const eDirection homeSide = Single::GameData()->Stadium()->GetHomeDougOut();
    if (homeSide == eDirection::None)
        KXUtil::LogError("덕아웃 위치 얻으려는데 덕아웃 방향이 NONE이랍니다. 구장 데이터 확인필요!!");
    return IsHome() == (homeSide == eDirection::Left) ? Single::HardValue()->v_LeftDugout
                                                      : Single::HardValue()->v_RightDugout;
}
eSimulCtrlShift KXTeam::GetShift() const {
    const KXGameState* state = Single::GameState();
    return this == Single::TeamUser() ? state->m_eSimulCtrlShiftMode : state->m_eAISimulCtrlShiftMode;
}
Vec3 KXTeam::GetPosToBasicDefender(eDefensePosition position, eSimulCtrlShift shift) const {
    return KXHardKXT::GetPositionToDefender(position, true, shift);
}
bool KXTeam::GetCheerHit_Sound() const {
    return m_eNowHitter == eOrderHitters::Hitter_1 || m_eNowHitter == eOrderHitters::Hitter_2 ||
           m_eNowHitter >= eOrderHitters::Hitter_7;
}
bool KXTeam::GetCheerHomeRun_Sound() const {
    return m_eNowHitter >= eOrderHitters::Hitter_3 && m_eNowHitter <= eOrderHitters::Hitter_5;
}
int KXTeam::GetAILevel() const { return m_pInfo->AI ? m_pInfo->AI->Main : 0; }
void KXTeam::SetAILevel(int level) {
    if (m_pInfo->AI) m_pInfo->AI->Main = level;
}

// ---- not called by the game itself

void KXTeam::SetActionDefender(eEnterOrder orderID) {
    for (const auto& [position, actor] : m_dicActorToDefPos)
        if (actor->m_pInfo->eOrderID == orderID) return SetActionDefender(position);
}
void KXTeam::ToggleOffToDefenderOfNotInGround() {
    if (m_bIsAttacker) return;
    for (const auto& [orderID, actor] : m_dicActorToEnter)
        if (!KXHardKXT::IsFielderID(actor->m_pInfo->eDefensePos)) Hide(actor);
}
void KXTeam::ModelVisible(bool visible) {
    for (const auto& [order, orderID] : m_dicOrderToHitter)
        if (KXActor* actor = GetActorToOrderID(orderID)) actor->ToggleActor(eActorType::None, visible);
}
void KXTeam::SetStartHelthToAllPlayer() {
    for (const auto& [orderID, actor] : m_dicActorToEnter) actor->m_pInfo->Health = actor->m_pInfo->StartHealth;
}
bool KXTeam::IsStartPitcher(eEnterOrder orderID) const { return orderID == m_pInfo->eStartPitcher; }
KXActionDefender* KXTeam::GetActionToDefender(eEnterOrder orderID) const {
    return dynamic_cast<KXActionDefender*>(GetAction(orderID));
}
KXActor* KXTeam::GetPitcherActorToPlayerSeq(int64_t playerSeq, bool needsAction) const {
    for (const auto& [orderID, actor] : m_dicActorToEnter)
        if (KXHardKXT::IsPitcher(orderID) && actor->m_pInfo->PlayerSeq == playerSeq &&
            (!needsAction || actor->IsAction<KXActionDefender>()))
            return actor;
    return nullptr;
}
KXActor* KXTeam::GetActorToWinPitcher() const { return GetActorToOrderID(m_pInfo->eWinPitcher); }
KXActor* KXTeam::GetActorToLosePitcher() const { return GetActorToOrderID(m_pInfo->eLosePitcher); }
KXActor* KXTeam::GetActorToSavePitcher() const { return GetActorToOrderID(m_pInfo->eSavePitcher); }
std::vector<KXActor*> KXTeam::GetActorToHoldPitchers() const {
    std::vector<KXActor*> pitchers;
    for (eEnterOrder orderID : m_pInfo->HoldPitchers)
        if (KXActor* actor = GetActorToOrderID(orderID)) pitchers.push_back(actor);
    return pitchers;
}
bool KXTeam::ExistBenchPlayer(eGroupPosition group) const {
    return std::any_of(m_dicBenchPlayer.begin(), m_dicBenchPlayer.end(),
                       [=](const auto& entry) { return entry.second->m_pInfo->eGroupPosition() == group; });
}
Vec3 KXTeam::GetPosToCorverDefender(eDefensePosition position, eSimulCtrlShift shift) const {
    return KXHardKXT::GetPositionToDefender(position, false, shift);
}
