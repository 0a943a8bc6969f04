// The reward sequence and the chest popups in the register of screens.
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/RewardSlotBoost.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/SampleWorld.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Rewards/LobbyRewardBoxes.h"
#include "Script/UI/Rewards/Popup_EventRewardBox.h"
#include "Script/UI/Rewards/Reward_Boxes_Temp.h"
#include "engine/scene/Loop.h"

using namespace PacketData;
using ClientGameData::GameDataManager;
using ClientGameData::Model;
using eStep = Reward_Boxes_Temp::eStep;

namespace {

// Gold, gems and copies of one of the account's cards for each listed grade.
KXUtil::Result SampleChest(eChestType type, std::vector<eCardGrade> grades) {
    auto result = std::make_shared<pd_GetItemResult>();
    result->chestType = type;
    for (const auto& [kind, amount] : {std::pair(eGoodsType::GOLD, 1250), std::pair(eGoodsType::GEM, 8)}) {
        pd_Goods& goods = *result->add_goods.emplace_back(std::make_shared<pd_Goods>());
        goods.goods_idn = kind;
        goods.goods_value = amount;
    }
    for (const auto& card : Model<ClientGameData::PlayersBaseInfo>().mList) {
        const auto wanted = std::ranges::find(grades, card->Grade());
        if (wanted == grades.end()) continue;
        grades.erase(wanted);
        result->add_players.push_back(RewardCounts::CreatePlayerReward(card->m_pd_PlayerData->player_idn, 8));
        result->add_players.back()->player_seq = card->m_pd_PlayerData->player_seq;
    }
    return result;
}

void TapUntil(Reward_Boxes_Temp& screen, eStep step) {
    constexpr int MostFrames = 900, RestFrames = 40;
    for (int frame = 0; frame < MostFrames && screen.Step() != step; ++frame) {
        screen.OnClick_Tab();
        TheLoop().Step();
    }
    TheLoop().Steps(RestFrames);
}

template<eStep Step> void ShowChests(Reward_Boxes_Temp& screen) {
    using enum eCardGrade;
    KXUtil::Results chests{SampleChest(eChestType::Epic_Chest, {Epic, Epic})};
    if (Step == eStep::ArrangeGetCard) chests = {SampleChest(eChestType::Rare_Chest, {Common, Rare, Epic})};
    if (Step == eStep::PlayerCardComeOut)
        for (const eChestType type : {eChestType::Rare_Chest, eChestType::Common_Chest, eChestType::Legendary_Chest})
            chests.push_back(SampleChest(type, {}));
    KXUtil::Update_PurchaseItem(chests, eUpdateItem::None);
    screen.Show(chests, eTicker::Enable);
    TapUntil(screen, Step);
}

Routine<> ShowClubLeagueReward() {
    if (const auto answer = co_await ServerInfo::IC2S_Send(Tcp::Session::Game::ClubLeagueRewardRequest()))
        co_await KXUIManager::Instance()->OpenUI<Reward_Boxes_Temp>()->IShow(answer->reward);
}

void ShowReplaceChest() {
    SampleWorld::Enter(SampleWorld::Scene::LeagueResult);
    const RoutineHandle request = Run(ShowClubLeagueReward());
    while (request.Running() && !KXUIManager::Instance()->GetUI<Reward_Boxes_Temp>()) TheLoop().Step();
    TapUntil(*KXUIManager::Instance()->OpenUI<Reward_Boxes_Temp>(), eStep::ArrangeGetCard_Replace);
}

// Taps the first slot of the lobby that is in the state.
void TapSlot(eSlotState state) {
    for (LobbyRewardBox* slot : KXUIManager::Instance()->OpenUI<Lobby>()->m_LobbyRewardBoxes->list_LobbyRewardBox)
        if (slot->State() == state) return slot->OnClick_Box();
    LogError(Format("The sample account has no chest slot in the state {0}", state));
}

void TapWaitingSlotWithPlatinumPass() {
    Model<ClientGameData::SeasonInfo>().SeasonPassData->is_platinumpass = true;
    TapSlot(eSlotState::Queueable);
}

// No pass, a running boost, and no chest that has been started.
void TapUnstartedSlotInBoost() {
    constexpr int BoostRate = 50;
    auto& account = GameDataManager::StoredAnswer();
    Model<ClientGameData::SeasonInfo>().SeasonPassData->is_goldenpass = false;
    for (const auto& slot : account.reward_slot->slot_data) slot->is_progress = false;
    account.boost_info = std::make_shared<pd_ChestBoost>();
    account.boost_info->boost_rate = BoostRate;
    account.boost_info->started_at = ServerInfo::ServerTime();
    account.boost_info->expired_at = ServerInfo::ServerTime() + TimeSpan::Minutes(200);
    Model<ClientGameData::RewardSlotBoost>().SetData(account);
    TapSlot(eSlotState::Startable);
}

void ShowEventChest(Popup_EventRewardBox& popup) {
    popup.Set(Extensions::Get(eString::Event_CardPro_Chest_Specialchest_Title),
              Model<ClientGameData::EventPromotion>().Info->PromotionPlayerIdn, false, {});
}

}  // namespace

SCREEN(Reward_Boxes_Temp, ShowChests<eStep::PlayerCardComeOut>)
SCREEN_STATE(Reward_Boxes_Temp, arrival, ShowChests<eStep::BoxComeIn>)
SCREEN_STATE(Reward_Boxes_Temp, goods, ShowChests<eStep::GoodsCardComeOut>)
SCREEN_STATE(Reward_Boxes_Temp, overview, ShowChests<eStep::ArrangeGetCard>)
SAMPLE("Reward_Boxes_Temp.swaps", ShowReplaceChest)
SAMPLE("Popup_RewardBox", [] { TapSlot(eSlotState::Unlocking); })
SAMPLE("Popup_RewardBox.queue", TapWaitingSlotWithPlatinumPass)
SAMPLE("Popup_RewardBox.start", TapUnstartedSlotInBoost)
SCREEN(Popup_EventRewardBox, ShowEventChest)
