#include "Script/UI/Quests/GiftBoxCard.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/RewardBoxTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/Quests.h"
#include "Script/Records/SeasonPass.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Framework/KXUtil_Reward.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/Lobby.h"
#include "Script/UI/Pass/SecondSeasonPass_UI.h"
#include "Script/UI/Quests/AchievementUI.h"
#include "Script/UI/Quests/GiftBoxUI.h"
#include "Script/UI/Shop/Shop.h"
#include "Script/UI/Uniforms/UniformInvenUI.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/app/Machine.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using namespace ClientGameData;
using namespace PacketData;
using namespace Tcp::Session::Game;

namespace {

struct ItemLook {
    std::string picture = "None", caption = {};
};

ItemLook LookOfChest(eChestType chest) { return {KXUtil::Get_BoxSpriteName(chest), KFSLocalization::GetChest(chest)}; }

// An item that the tables don't know shows nothing.
ItemLook LookOf(const pd_GiftInfo& gift) {
    const int id = static_cast<int>(ReadInt(gift.item_idn).value_or(0));
    const std::string amount = Format("{0:n0}", gift.item_value);
    switch (gift.item_type) {
    case pe_ItemType::Goods:
        return id == 0 ? ItemLook{} : ItemLook{KXUtil::Get_GoodsSpriteName(static_cast<eGoodsType>(id)), amount};
    case pe_ItemType::Chest: {
        const auto* chest = FindRow(TableOf<RewardBoxTable>().m_Data, &StaticData::sd_RewardChest::ChestIDN, id);
        if (!chest) return {};
        ItemLook look = LookOfChest(KXUtil::StringToEnum<eChestType>(chest->ChestType));
        if (gift.item_value > 1) look.caption += Format(" x{0}", gift.item_value);
        return look;
    }
    case pe_ItemType::Player: {
        const auto* card = TableOf<PlayerCardTable>().Get_PlayerCardDic_byKFS().Find(id);
        return card ? LookOfChest(Extensions::GetChest(card->CardGrade)) : ItemLook{};
    }
    case pe_ItemType::EventPromotion: return {KXUtil::Get_PromotionBaseSpriteName(true), amount};
    case pe_ItemType::GoldPassTicket: return {"goldenpass", KFSLocalization::Get("SeasonPass_2nd_Main_Info_GoldPass")};
    case pe_ItemType::PlatinumPassTicket:
        return {"platinum", KFSLocalization::Get("SeasonPass_2nd_Main_Info_PlatinumPass")};
    default: return {};
    }
}

bool IsPassTicket(const pd_GiftInfo& gift) {
    return gift.item_type == pe_ItemType::GoldPassTicket || gift.item_type == pe_ItemType::PlatinumPassTicket;
}

void ApplyClaim(pd_GiftInfo& gift, const GiftUseAck& answer) {
    constexpr int PlatinumPoints = 60;
    KXUtil::Update_PurchaseItem(answer.result, eUpdateItem::Default);
    gift.is_rewarded = true;
    Platform::Analytics::CustomEvent_Result(&answer);
    if (!IsPassTicket(gift)) return;
    const auto pass = std::make_shared<pd_SeasonPassData>(Require(Model<SeasonInfo>().SeasonPassData));
    const bool isPlatinum = gift.item_type == pe_ItemType::PlatinumPassTicket;
    // After a lost answer, the reconnection has already brought the pass and its points.
    if (isPlatinum && !pass->is_platinumpass) pass->score_point += PlatinumPoints;
    pass->is_goldenpass = true;
    pass->is_platinumpass = isPlatinum;
    Model<SeasonInfo>().Update_SeasonPasData(pass, false, true);
}

void OpenPlace(eOutGameShortcut place) {
    Lobby* lobby = Lobby::InFront();
    if (place == eOutGameShortcut::Profile && lobby) lobby->OnClick_PlayerImage();
    if (place == eOutGameShortcut::Mission && lobby) lobby->OnClick_Quest();
    if (place == eOutGameShortcut::Lineup && lobby) lobby->OnClick_Player();
    if (place == eOutGameShortcut::Achievement) AchievementUI::Open();
    if (place == eOutGameShortcut::Uniform) KXUIManager::Instance()->OpenUI<UniformInvenUI>();
    if (place == eOutGameShortcut::Shop) Shop::OpenShopUI(Shop::MoveTarget::Reset);
    if (place == eOutGameShortcut::Seasonpass && lobby) KXUIManager::Instance()->OpenUI<SecondSeasonPass_UI>();
}

DateTime EndOf(const pd_GiftInfo& gift) { return gift.created_at + TimeSpan::Days(GameConfig::GiftExpireDay()); }

}  // namespace

void GiftBoxCard::Set(Gift gift, Callback<> hideGiftUI) {
    m_pd_GiftInfo = std::move(gift);
    Action_HideGiftUI = std::move(hideGiftUI);
    const pd_GiftInfo& shown = *m_pd_GiftInfo;
    const bool leadsOn = shown.is_rewarded && shown.shortcut_type != ShortCutType::None;
    go_Read->SetActive(shown.is_rewarded);
    go_ShortCut->SetActive(leadsOn);
    go_Claim->Object().SetActive(!leadsOn);
    go_Claim->SetEnabled(!shown.is_rewarded);
    go_Claim->SetCaption(Extensions::Get(shown.is_rewarded ? eString::Common_Claimed : eString::Gift_Claim));

    label_title->SetText(shown.title);
    label_msg->SetText(shown.body);
    const ItemLook item = LookOf(shown);
    sprite_rewardicon->sprite = item.picture;
    sprite_rewardicon->atlas = nullptr;
    EventFacts::UsePromotionAtlas(sprite_rewardicon->Object());
    label_amount->SetText(item.caption);
}

void GiftBoxCard::OnFrame() {
    WriteTimeLeft(*label_ramnanttime, KXUtil::GetTimeSpanThree(EndOf(*m_pd_GiftInfo) - ServerInfo::ServerTime()));
}

void GiftBoxCard::OnClick_Claim() {
    const Gift gift = m_pd_GiftInfo;
    const bool isLimited = GameConfig::GiftExpireDay() > 0;  // else the server has named no time
    if (isLimited && EndOf(*gift) <= ServerInfo::ServerTime())
        return GiftBoxUI::Open();  // it has run out while the box was open
    const bool holdsGolden = gift->item_type == pe_ItemType::GoldPassTicket && Model<SeasonInfo>().IsGoldenPass();
    if (holdsGolden || (gift->item_type == pe_ItemType::PlatinumPassTicket && Model<SeasonInfo>().IsPlatinumPass())) {
        PopupManager::Instance()->Open_Popup_Toast(
            KFSLocalization::Get(holdsGolden ? "Gift_HasGoldenPass" : "Gift_HasPlatinumPass"));
        return;
    }
    if (std::exchange(m_isAsking, true)) return;
    GiftUse request;
    request.gift_seq = gift->gift_seq;
    const auto show = [this, gift](const GiftUseAck& answer) {
        Set(m_pd_GiftInfo, Action_HideGiftUI);
        if (!IsPassTicket(*gift)) return KXUtil::Play_PurchaseItem(answer.result, {});
        Action_HideGiftUI();
        KXUtil::Play_PurchaseSeasonPass({}, Model<SeasonInfo>().IsPlatinumPass(), answer.result);
    };
    ServerInfo::C2S_SendSession(request, {.apply = [gift](const auto& answer) { ApplyClaim(*gift, answer); },
                                          .owner = this,
                                          .show = show,
                                          .end = [this] { m_isAsking = false; }});
}

void GiftBoxCard::OnClick_ShortCut() {
    const Gift gift = m_pd_GiftInfo;
    if (gift->shortcut_type == ShortCutType::Web) return void(TheMachine().OpenAddress(gift->shortcut));
    Action_HideGiftUI();
    OpenPlace(ValueOf<eOutGameShortcut>(gift->shortcut).value_or(eOutGameShortcut::None));
}

DESCRIBE(GiftBoxCard)
