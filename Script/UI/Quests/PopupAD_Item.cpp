#include "Script/UI/Quests/PopupAD_Item.h"

#include "Script/ClientGameData/AD.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/Data/Options/DebugOptions.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Ads/IronSourcePlatform.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Records/Rewards.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/KXCoroutine_Extension.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/OfferItem.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using namespace ClientGameData;
using namespace PacketData;
using namespace Tcp::Session::Game;
using Platform::Analytics;
using State = AdvertStep::State;

namespace {

Platform::IronSourcePlatform& VideoAdverts() {
    return *Platform::PlatformManager::Find<Platform::IronSourcePlatform>();
}
pd_OutGameAdsInfo& Ladder() { return Require(Model<AD>().Data); }

struct ButtonLookRow {
    std::string_view look;  // of the board
    ButtonStyle style;
    eString caption;
    bool takesTouch;
};
constexpr ButtonLookRow Play{"Play", ButtonStyle::Sun, eString::Lobby_AD_PopupAD_BT_Ad, true};
constexpr ButtonLookRow Untarget{"Untarget", ButtonStyle::Second, eString::Lobby_AD_PopupAD_BT_Ad, false};
constexpr ButtonLookRow Reward{"Reward", ButtonStyle::Leaf, eString::Lobby_AD_PopupAD_BT_AdGet, true};
constexpr ButtonLookRow Complete{"Complete", ButtonStyle::Second, eString::Lobby_AD_PopupAD_BT_AdCompletion, false};

const ButtonLookRow& ButtonFor(State state) {
    if (state == State::Available && VideoAdverts().IsReadyAD) return Play;
    return state == State::Receive ? Reward : state == State::Received ? Complete : Untarget;
}

std::string KindOf(const StaticData::sd_OutGameAdsReward& reward, int64_t count) {
    if (reward.ItemType == pe_ItemType::Player)
        return KFSLocalization::Get(count == 1 ? "Common_Card" : "Adverts_Cards");
    if (reward.ItemType == pe_ItemType::Chest) return Extensions::Get(eString::Common_ChestB);
    return Extensions::Get(reward.ItemDetailType == "GOLD" ? eString::Common_Gold : eString::Common_Gem);
}

// An answer may leave out the rewards, which then stay as they are.
void StoreLadder(const OutGameAdsProgressCompleteAck& answer) {
    if (!answer.out_game_ads_infos) return;
    if (answer.out_game_ads_infos->rewards.empty()) answer.out_game_ads_infos->rewards = Ladder().rewards;
    Model<AD>().UpdatInfo(answer.out_game_ads_infos, true);
}

Routine<std::shared_ptr<OutGameAdsProgressCompleteAck>> Report(AdvertStep::Status status, DateTime startedAt) {
    OutGameAdsProgressComplete report;
    report.change_progress_status = status;
    report.start_watching_time = startedAt;
    if (DebugOptions::Current().mIsTimeOutDay) report.referenceTime = Ladder().expired_at + TimeSpan::Hours(1);
    return ServerInfo::IC2S_Send(report, StoreLadder);
}

}  // namespace

void PopupAD_Item::Set(const pd_OutGameAdsReward& reward, bool hideReward) {
    const StaticData::sd_OutGameAdsReward* row = TableOf<OutGameAdsTable>().GetReward(reward.slot_idn);
    Object().SetActive(row);
    if (!row) return;
    m_step = {row->SlotNo};
    const State state = m_step.StateIn(Ladder().progress_state);
    const ButtonLookRow& button = ButtonFor(state);
    SetLookIfAny(Object(), button.look);
    button_ViewAD->SetStyle(button.style);
    button_ViewAD->SetCaption(Extensions::Get(button.caption));
    button_ViewAD->SetEnabled(button.takesTouch);
    label_step->SetText(std::to_string(m_step.number));

    const bool isHidden = hideReward && (state == State::Available || state == State::Unavailable);
    Sprite_Item->sprite =
        isHidden ? "reward_questionmark" : OfferItem::Of(row->ItemType, row->ItemDetailType, reward.slot_value).picture;
    Label_ItemType->SetText(isHidden ? "?" : KindOf(*row, reward.slot_value));
    Label_Count->SetText(isHidden ? "" : Format("{0:n0}", reward.slot_value));
}

// A reward that waits needs no video, so it can be taken while none is ready.
void PopupAD_Item::OnClick_ViewAD() {
    if (m_watching.Running()) return;
    const State state = m_step.StateIn(Ladder().progress_state);
    if (state == State::Receive) m_watching = Run(IShowAD(m_step, true));
    if (state != State::Available || !VideoAdverts().IsReadyAD) return;
    const std::string step = std::to_string(m_step.number);
    Analytics::CustomEvent("video_ad", "press_button", step);
    VideoAdverts().AddEventOnShow({this, "ReportShow", [step] { Analytics::CustomEvent("video_ad", "show", step); }});
    m_watching = Run(IShowAD(m_step, false));
}

Routine<> PopupAD_Item::IShowAD(AdvertStep step, bool skipAD) {
    const DateTime startedAt = ServerInfo::ServerTime();
    const bool isRewarded = co_await KXCoroutine_Extension::IShowAD(skipAD);
    if (isRewarded && Ladder().progress_state != eOutGameAdsStatusType::NONE)
        co_await GetItemResult(step.Bit(State::Received), startedAt);
}

Routine<> PopupAD_Item::GetItemResult(AdvertStep::Status status, DateTime startedAt) {
    const auto answer = co_await Report(status, startedAt);
    if (!answer) co_return;
    if (answer->updateCode == eOutGameAdsUpdateCode::Success) {
        KXUtil::Update_PurchaseItem(answer->result, eUpdateItem::Default);
        Analytics::CustomEvent("video_ad", "reward_attribution");
        Analytics::CustomEvent_Result(answer.get());
        co_return KXUtil::Play_PurchaseItem({answer->result}, {}, eTicker::OnlyShow, {});
    }
    // The ladder was renewed during the video. The video then counts for the new ladder's open step, to be taken later.
    const std::optional<AdvertStep> open = AdvertStep::FirstAvailable(Ladder().progress_state);
    if (!open) co_return KXUtil::MoveToLogin();
    const auto parked = co_await Report(open->Bit(State::Receive), startedAt);
    if (parked && parked->updateCode != eOutGameAdsUpdateCode::Success) KXUtil::MoveToLogin();
}

DESCRIBE(PopupAD_Item)
