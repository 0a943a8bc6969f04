#include "Script/UI/Leagues/NewSeasonReset.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Records/Common.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/SampleWorld.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Leagues/LeagueAccess.h"
#include "Script/UI/Leagues/NewSeasonResetAniEvent.h"
#include "Script/UI/Leagues/NewSeasonTrophyBoostPopup.h"
#include "Script/UI/Lobby/PvPLeague_Stadium.h"
#include "Script/UI/Money/MoneyController.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

using namespace LeagueUI;
using eStep = NewSeasonReset::NewSeasonAniStep;

namespace {

void WriteNumber(Label& label, int64_t number) { label.SetText(Format("{0:n0}", number)); }

void ShowStadium(int score, SceneObject& place) {
    if (const auto* former = place.GetDown<PvPLeague_Stadium>(true)) Destroy(&former->Object());
    PvPLeague_Stadium::Make(*TableOf<LeagueInfoTable>().Get_League(score), place);
}

}  // namespace

void NewSeasonReset::Set(Change change, WorldReward worldReward) {
    changeInfo = std::move(change);
    WorldRewardResult = std::move(worldReward);
    m_prevELO = changeInfo->elo_point;
    m_newELO = Season().BeforeEloPoint;
    m_maxELO = GameConfig::SeasonResetEloCutline();

    m_GoReward->SetActive(HasChest());
    const int64_t bonusGold = changeInfo->extra_goods ? changeInfo->extra_goods->goods_value : 0;
    m_GoSeasonBonusGold->SetActive(bonusGold > 0);
    WriteNumber(*m_LabelSeasonBonusGold, bonusGold);
    ShowStadium(m_prevELO, *m_prevStadiumPos);
    ShowStadium(m_newELO, *m_newStadiumPos);
    WriteNumber(*m_prevELOLabel, m_prevELO);
    WriteNumber(*m_newELOLabel, std::min(m_maxELO, m_newELO));
    m_aniEvent->m_myTier = NewTier();
    ChangeStep(eStep::PrevSeason);
}

Routine<> NewSeasonReset::Set_Coroutine(Change change, WorldReward worldReward) {
    Set(std::move(change), std::move(worldReward));
    return WaitClose();
}

void NewSeasonReset::OutFocus(bool isHide) {
    StopFlock();
    if (m_curruent == eStep::WorldReward) Single::Sound()->UnPauseMainBGM();
    BaseUI::OutFocus(isHide);
}

bool NewSeasonReset::HasChest() const { return changeInfo->season_reward_chest != 0 && changeInfo->chest_info; }
int NewSeasonReset::NewTier() const { return TableOf<LeagueInfoTable>().Get_LeagueTier(m_newELO); }
int NewSeasonReset::EndGold() const { return PacketData::pd_Common::ResetReward(NewTier(), m_prevELO, m_maxELO); }

// ---- the steps

void NewSeasonReset::ChangeStep(eStep step) {
    m_curruent = step;
    m_BottomButton->SetActive(step == eStep::NewSeason && HasChest());
    m_GoWorldRewardButton->SetActive(step == eStep::PrevSeason && WorldRewardResult);
    m_GoWorldRank->SetActive(m_GoWorldRewardButton->ActiveSelf());
    Go_WorldReward->SetActive(step == eStep::WorldReward);
    switch (step) {
    case eStep::WorldReset: return;
    case eStep::WorldReward: return PlayWorldReward();
    case eStep::PrevSeason: return PlayPrevSeason();
    case eStep::SeasonChange: return PlaySeasonChange();
    case eStep::SeasonChange_2: return PlaySeasonChange_2();
    case eStep::NewSeason: return PlayNewSeason();
    }
}

// The template arranges the groups for each state; those that show then enter one after the other.
void NewSeasonReset::Animate(std::string_view state) const {
    constexpr float Gap = 0.15f;  // seconds
    m_animator->Set(state);
    float delay = 0;
    for (const SceneObject* group : m_animator->Object().Children()) {
        auto* shift = group->Get<DrawShift>();
        if (shift && group->ActiveSelf()) shift->Enter(std::exchange(delay, delay + Gap));
    }
}

void NewSeasonReset::PlayPrevSeason() {
    m_LabelContinue->SetActive(!WorldRewardResult);
    if (WorldRewardResult) m_LabelRank->SetText(Format("#{0}", WorldRewardResult->rank));
    Animate("SeasonReset_Open");
}

void NewSeasonReset::PlayWorldReward() {
    Single::Sound()->PauseMainBGM();
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_world_reward_01, Go_WorldReward);
    const int rank = WorldRewardResult->rank;
    WorldClass_RewardUI::SetAll(List_RewardUI, TableOf<WorldClassTable>().Get_RankRewardInfoByRank(rank), false);
    Label_Rank->SetText(Format("#{0}", rank));
}

void NewSeasonReset::PlaySeasonChange() {
    m_LabelContinue->SetActive(true);
    Animate(HasChest() ? "SeasonReset_Move" : "SeasonReset_MoveUpper");
    m_aniEvent->OnGoldCountingEvent();
}

void NewSeasonReset::PlaySeasonChange_2() {
    m_LabelContinue->SetActive(false);
    m_aniEvent->StopRoutines();
    m_arrivals = 0;
    StopFlock();
    SO_MoveEffect flight = m_moveEffect;
    flight.v3_Position = m_prevELOLabel->Place().Position();
    m_MoneyController = KXUIManager::Instance()->OpenUI<MoneyEffectController>();
    m_MoneyController->StartEffect(flight, m_newELOLabel->Object(), 0, Call<&NewSeasonReset::OnLastTrophyArrived>(this),
                                   Call<&NewSeasonReset::OnTrophyArrived>(this));
}

// Each trophy adds an equal, whole share of the score and of the gold; the last one brings the rest.
void NewSeasonReset::OnTrophyArrived(float /*share*/) {
    if (m_arrivals++ % MoneyController::LandingsPerSound == 0)
        Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_trophy_count_01, Vec3());
    const auto counted = [&](int from, int to) { return from + (to - from) / m_moveEffect.m_iCrateCount * m_arrivals; };
    WriteNumber(*m_newELOLabel, counted(m_maxELO, m_newELO));
    WriteNumber(*m_rewardGoldLabel, counted(NewTier() * NewSeasonResetAniEvent::GoldPerTier, EndGold()));
}

void NewSeasonReset::OnLastTrophyArrived(MoneyController& /*flock*/) {
    m_MoneyController = nullptr;
    WriteNumber(*m_newELOLabel, m_newELO);
    WriteNumber(*m_rewardGoldLabel, EndGold());
    m_LabelContinue->SetActive(true);
}

void NewSeasonReset::StopFlock() {
    if (const Ref<MoneyController> flock = std::exchange(m_MoneyController, {})) flock->StopEffect();
}

void NewSeasonReset::PlayNewSeason() {
    m_LabelContinue->SetActive(!HasChest());
    Animate(HasChest() ? "SeasonReset_End" : "SeasonReset_EndUpper");
}

// ---- touches

void NewSeasonReset::OnClick_Touch() {
    if (!m_LabelContinue->ActiveInTree()) return;
    switch (m_curruent) {
    case eStep::PrevSeason: return ChangeStep(eStep::SeasonChange);
    case eStep::SeasonChange: return ChangeStep(m_newELO > m_maxELO ? eStep::SeasonChange_2 : eStep::NewSeason);
    case eStep::SeasonChange_2: return ChangeStep(eStep::NewSeason);
    case eStep::NewSeason: return Finish();
    case eStep::WorldReset:
    case eStep::WorldReward: return;
    }
}

void NewSeasonReset::Finish() {
    if (Season().TrophyBoostCount < 1) return Hide();
    KXUIManager::Instance()->OpenUI<NewSeasonTrophyBoostPopup>()->Set(Season().TrophyBoostCount,
                                                                      Call<&BaseUI::Hide>(this));
}

void NewSeasonReset::OnClick_WorldReward() {
    constexpr double TouchBlockSec = 2;
    mBlockTime = Time().FrameNow() + TouchBlockSec;
    ChangeStep(eStep::WorldReward);
}

void NewSeasonReset::OnTouch_WorldClassReward() {
    if (mBlockTime > Time().FrameNow()) return;
    Single::Sound()->UnPauseMainBGM();
    ChangeStep(eStep::SeasonChange);
}

void NewSeasonReset::OnClick_Box() {
    m_BottomButton->SetActive(false);  // the chest is opened once
    const KXUtil::Result chest = changeInfo->chest_info;
    chest->chestType = KXUtil::StringToEnum<eChestType>(
        TableOf<RewardBoxTable>().Get_RewardBoxInfo(changeInfo->season_reward_chest).ChestType);
    // The login has counted it. The account may have changed since, and the count-up is to end on what it holds now.
    for (const auto& total : chest->result_goods)
        total->goods_value = Model<ClientGameData::Goods>().GetGoodsValue(total->goods_idn);
    KXUtil::Play_PurchaseItem(chest, eTicker::OnlyShow, Call<&NewSeasonReset::Finish>(this));
}

namespace {

void EnterSample() { SampleWorld::Enter(SampleWorld::Scene::SeasonEnd); }

void ShowWorldReward(NewSeasonReset& screen) {
    screen.Set(Season().SeasonChangeData, Season().WorldClassReward);
    screen.OnClick_WorldReward();
}

void ShowChange(NewSeasonReset& screen) {
    screen.Set(Season().SeasonChangeData, nullptr);
    screen.OnClick_Touch();
}

}  // namespace

DESCRIBE(NewSeasonReset)
SCREEN(NewSeasonReset, EnterSample, ShowChange)
SCREEN_STATE(NewSeasonReset, world, EnterSample, ShowWorldReward)
