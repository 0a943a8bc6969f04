#include "Script/UI/InGame/MatchEnd/KXUIEndGameManager.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Options/DebugOptions.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Rewards.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/InGame/Entrance/IntroCard.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndGameRewardItem.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Template.h"
#include "engine/ui/Sprite.h"

using namespace Tcp::PVP;

namespace {

int Trophies() {
    const auto* standing = ClientGameData::Model<ClientGameData::SeasonInfo>().MatchInfo();
    return standing ? standing->elo_point : 0;
}

float SecondsBeforeMusic(pe_GameResult outcome) {  // the length of the outcome's jingle
    return outcome == pe_GameResult::Win ? 5 : outcome == pe_GameResult::Lose ? 6 : 0;
}

}  // namespace

void KXUIEndGameManager::ShowGains(const EndGameAck& result) {
    constexpr int DoubleGold = 100;
    const bool isFriendly = Single::GameInfo()->FriendlyMode;
    const int runs = MatchOutcome::RunsOf(result, Single::Login()->AccountIdx);
    const auto rewards =
        isFriendly ? std::vector<MatchOutcome::Reward>() : MatchOutcome::RewardsOf(result, runs, Trophies());
    MatchOutcome::ApplyRewards(result);

    for (const MatchOutcome::Reward& reward : rewards) {
        SceneObject* item = Instantiate(*go_rewardItem, m_grid);
        item->SetActive(true);
        m_lstRewardItem.emplace_back(item->Get<KXUIEndGameRewardItem>())->Set(reward);
    }
    Show(noRewards, rewards.empty());
    const int goldBonus = MatchOutcome::GoldBonusOf(result);
    Show(go_EffectCoin_100, goldBonus == DoubleGold);
    Show(go_EffectWin, goldBonus != DoubleGold);
    PlayMusicAfter(SecondsBeforeMusic(result.game_result));

    const int forcedBoost = DebugOptions::Current().iAddTrophyBoost;
    Start(PlayRewards(goldBonus, forcedBoost != 0 ? forcedBoost : result.trophy_boost_add_elo_point));
}

Routine<> KXUIEndGameManager::PlayRewards(int goldBonus, int trophyBoost) {
    constexpr float CountingSeconds = 0.5f;
    Show(countdown, false);
    for (const auto& item : m_lstRewardItem) co_await item->PlayAni();
    if (goldBonus > 0 && !m_lstRewardItem.empty()) m_lstRewardItem.back()->SetOdalisGold(goldBonus);
    const float forcedSeconds = DebugOptions::Current().iAddTrophyTime;
    for (const auto& item : m_lstRewardItem)
        if (trophyBoost > 0 && item->Kind() == MatchOutcome::Reward::Kind::LP)
            co_await item->PlayCounting(trophyBoost, forcedSeconds > 0 ? forcedSeconds : CountingSeconds);
    co_await CountDown();
}

// The first number stands for two seconds, each further one for a second.
Routine<> KXUIEndGameManager::CountDown() {
    constexpr int AutoCloseSeconds = 6;
    Show(countdown, true);
    for (float elapsed = 0; !onClickReport && !send_end_game; elapsed += Time().Delta()) {
        const int left = AutoCloseSeconds - std::max(1, ToInt(elapsed));
        Write(label_time, left);
        timer_progress->fill = elapsed < 1 ? 1 : 1 - (elapsed - std::floor(elapsed));
        if (left <= 0) OnClick_Exit();
        co_await NextFrame();
    }
    Show(countdown, false);
}

void KXUIEndGameManager::OpenSample() {
    OpenSampleOf(pe_GameResult::Win, [](EndGameAck& result) {
        result.result_chest.emplace_back(std::make_shared<pd_RewardChest>())->idn =
            TableOf<RewardBoxTable>().Get_RewardBoxInfo(eChestType::Rare_Chest, 1).ChestIDN;
        result.reward_goods = std::make_shared<pd_Goods>();
        result.reward_goods->goods_idn = eGoodsType::GOLD;
        result.reward_goods->goods_value = 31;
        result.elo_point = Trophies() + 30;
        result.trophy_boost_add_elo_point = 10;
    });
}

INGAME_UI_ON(KXUIEndGameManager, Relay)
SAMPLE(
    "KXUIEndGameManager.lost",
    [] {
        EndGameScreen::OpenSampleOf(pe_GameResult::Lose,
                                    [](EndGameAck& result) { result.elo_point = Trophies() - 20; });
    },
    ScreenSample::Stage::Relay)
