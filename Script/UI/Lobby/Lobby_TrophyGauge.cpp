#include "Script/UI/Lobby/Lobby_TrophyGauge.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/ClientGameData/WorldClass.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Records/Account.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Leagues/LeagueInfoMain.h"
#include "Script/UI/Lobby/LobbyRules.h"
#include "Script/UI/Widgets/CustomSplitProgress.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Tween.h"

using namespace ClientGameData;
using StaticData::sd_LeagueInfo;

namespace {

int Trophies() { return Model<SeasonInfo>().MatchInfo() ? Model<SeasonInfo>().MatchInfo()->elo_point : 0; }

int LastTrophyOf(const sd_LeagueInfo& league) {
    const std::vector<sd_LeagueInfo>& leagues = TableOf<LeagueInfoTable>().Get_LeagueInfoList();
    return &league == &leagues.back() ? league.Max : std::next(&league)->CutLine - 1;
}

}  // namespace

void Lobby_TrophyGauge::Set(bool useBefore) {
    const sd_LeagueInfo* league = Model<SeasonInfo>().Get_MyLeague();
    Object().SetActive(league && Model<SeasonInfo>().TrophyReward_EloPoint() > 0);
    if (!league) return;
    m_itemBox->SetActive(false);
    go_alramHallOfFame->SetActive(Model<WorldClass>().isAlramHallOfFame());
    go_WorldClassInfo->SetActive(league->IsWorldLeague());
    m_gaugeAnimation->Object().SetActive(!league->IsWorldLeague());
    if (league->IsWorldLeague()) return ShowWorldRank();

    // After a change of league the bar is the new league's, and the trophies from before lie outside it.
    mStartELO = useBefore ? Model<SeasonInfo>().BeforeEloPoint : Trophies();
    BuildBar(*league);
    ChooseReward();
    if (mState != eState::Normal && mStartELO <= 0) Object().SetActive(false);
}

void Lobby_TrophyGauge::ShowWorldRank() {
    mState = eState::World;
    Set_WorldClassCalcurate();
    const int64_t rank = Model<WorldClass>().WorldClassRankData->my_rank;
    label_WorldClassRank->SetText(rank >= 1 ? Format("#{0}", rank) : "-");
}

// The marks are evenly spaced, whatever their trophies.
void Lobby_TrophyGauge::BuildBar(const sd_LeagueInfo& league) {
    TrophyRewardTable::Rewards rewards = TableOf<TrophyRewardTable>().GetRewardData();
    std::erase_if(rewards, [&](const auto* reward) { return reward->RewardLeague != league.League; });
    while (mLstPartition.size() < rewards.size())
        mLstPartition.emplace_back(Instantiate(*m_origin, m_origin->Parent()));

    // The bar may be opening, and so be scaled; the marks' places in the world are taken at its full size.
    Transform& bar = m_gaugeAnimation->Place();
    const Vec3 scale = bar.LocalScale();
    bar.SetLocalScale({1, 1, 1});
    const Vec3 start = m_startpos->place.LocalPosition(), end = m_endpos->place.LocalPosition();
    std::vector<CustomSplitProgress::PartitionInfo> partitions{{m_startpos->place.Position(), league.CutLine}};
    for (size_t i = 0; i < mLstPartition.size(); ++i) {
        SceneObject& mark = *mLstPartition[i];
        mark.SetActive(i < rewards.size());
        if (i >= rewards.size()) continue;
        mark.place.SetLocalPosition(
            Mix(start, end, static_cast<float>(i + 1) / static_cast<float>(rewards.size() + 1)));
        partitions.push_back({mark.place.Position(), rewards[i]->SeasonLP});
    }
    partitions.push_back({m_endpos->place.Position(), LastTrophyOf(league)});
    for (CustomSplitProgress* progress : {m_currentProgress.Get(), m_bestProgress.Get()})
        progress->Init(partitions, ToInt(end.x - start.x));
    bar.SetLocalScale(scale);

    m_currentProgress->SetValue(mStartELO);
    m_bestProgress->SetValue(Model<SeasonInfo>().TrophyReward_EloPoint());
}

// The next reward is shown only once for each lobby.
void Lobby_TrophyGauge::ChooseReward() {
    TrophyRewardTable& table = TableOf<TrophyRewardTable>();
    const bool hasFund = Model<UserInfo>().Data().GrowthfundTrophy;
    const auto [waiting, next] =
        LobbyRules::FindOnRoad(hasFund ? table.GetDataAll() : table.GetRewardData(),
                               Model<SeasonInfo>().TrophyReward_EloPoint(), Model<SeasonInfo>().TrophyRewardedList());
    mState = waiting ? eState::Get : next && !std::exchange(mPlayedNextAni, true) ? eState::Next : eState::Normal;
    mReward = mState == eState::Next ? next : waiting;
    m_getEffect->SetActive(waiting);
}

void Lobby_TrophyGauge::SetReward() {
    KXUtil::Log("Lobby_TrophyGauge :: SetReward state: {0} reward: {1}", mState, mReward ? mReward->RewardIDN : 0);
    if (mState == eState::New_Get) return OnClick_TrophyReward();
    if (mState != eState::Get && mState != eState::Next) return;
    m_itemBox->SetActive(true);
    m_rewardAnimation->Set(mState == eState::Get ? "LobbyGG_GetItem" : "LobbyGG_NextItem");
    FillBox();
}

void Lobby_TrophyGauge::FillBox() {
    Release();
    const std::string& what = mReward->RewardType;
    m_rewardSprite->sprite = "None";
    if (mReward->ItemType == pe_ItemType::Goods) {
        m_rewardSprite->sprite = TableOf<TrophyRewardTable>().IsSpecialReward(mReward)
                                     ? "icon_item_13"
                                     : KXUtil::Get_GoodsSpriteName(KXUtil::StringToEnum<eGoodsType>(what));
    } else if (mReward->ItemType == pe_ItemType::Chest) {
        m_rewardSprite->sprite = KXUtil::Get_BoxSpriteName(KXUtil::StringToEnum<eChestType>(what));
    } else if (mReward->ItemType == pe_ItemType::Player) {
        const auto* card =
            TableOf<PlayerCardTable>().Get_BasePlayerCardData(static_cast<int>(ReadInt(what).value_or(0)));
        if (!card) return;
        mPlayerCard = Control_Base::Get<Control_PlayerCard>(m_playerCardPos);
        mPlayerCard->SetWidth(Control_PlayerCard::SmallWidth);
        mPlayerCard->Set_Normal(*card, {}, false);
    }
}

void Lobby_TrophyGauge::Release() {
    if (const Ref<Control_PlayerCard> card = std::exchange(mPlayerCard, {})) card->ReturnPool();
}

void Lobby_TrophyGauge::OnClick_TrophyReward() {
    if (mReward) KXUIManager::Instance()->OpenUI<LeagueInfoMain>()->MoveScrollToReward(mReward->RewardIDN);
}

void Lobby_TrophyGauge::Set_WorldClassCalcurate() {
    const bool isCalculating = ServerInfo::ServerTime() >= Model<SeasonInfo>().SeasonCalcurateEndAt();
    go_CalcWorldClass->Object().SetActive(isCalculating);
    if (isCalculating) go_CalcWorldClass->Play(Model<SeasonInfo>().SeasonPassEndAt);
}

// ---- motion

Routine<> Lobby_TrophyGauge::IPlayGauageStartAni() {
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_gauge_open_01, &Object());
    m_gaugeAnimation->Reset();
    m_gaugeAnimation->PlayForward();
    co_await RealSeconds(m_gaugeAnimation->duration);
}

Routine<> Lobby_TrophyGauge::IPlayTrophAni(float seconds) {
    if (!Object().ActiveSelf()) {
        Object().SetActive(true);
        co_await IPlayGauageStartAni();
    }
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_gauge_up_01, &Object());
    const int target = m_currentProgress->GetWidth(Trophies());
    const int start = std::max(m_currentProgress->Width(), m_currentProgress->GetMinWidth());
    for (float passed = 0; passed < seconds; passed += Time().SmoothDelta()) {
        m_currentProgress->SetWidth(start + ToInt(passed / seconds * static_cast<float>(target - start)));
        co_await NextFrame();
    }
    m_currentProgress->SetWidth(target);
}

DESCRIBE(Lobby_TrophyGauge)
