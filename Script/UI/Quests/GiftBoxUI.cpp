#include "Script/UI/Quests/GiftBoxUI.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Records/Quests.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Lobby/LobbyUISet.h"
#include "Script/UI/Quests/GiftBoxCard.h"
#include "Script/UI/Quests/GiftBoxUI_Popup.h"
#include "engine/scene/Loop.h"

using namespace PacketData;
using namespace Tcp::Session::Game;

void GiftBoxUI::Open() {
    ServerInfo::C2S_SendSession(GiftListGet(), {.show = [](const GiftListGetAck& answer) {
                                    KXUIManager::Instance()->OpenUI<GiftBoxUI>()->Set(answer);
                                }});
}

GiftBoxUI::Gifts GiftBoxUI::Sorted(Gifts gifts) {
    std::ranges::sort(gifts, {}, [](const auto& gift) { return std::pair(gift->is_rewarded, gift->gift_seq); });
    return gifts;
}

GiftNotiType GiftBoxUI::NoticeFor(const Gifts& gifts) {
    GiftNotiType notice = GiftNotiType::None;
    for (const auto& gift : gifts) {
        if (!gift->is_rewarded) return GiftNotiType::Gift;
        if (gift->shortcut_type != ShortCutType::None) notice = GiftNotiType::Shoutcut;
    }
    return notice;
}

// With refresh_wait the server has sent no list, and the rows stay as they are.
void GiftBoxUI::Set(const GiftListGetAck& answer) {
    if (answer.refresh_wait) return;
    Make(answer.gift_list);
    if (!mGiftList->empty()) return;
    Hide();  // the last gift has run out, and the lobby's door goes with it
    PopupManager::Instance()->Open_Popup_Toast(Network::PacketErrorCode::UnpurchasableStatus);
}

void GiftBoxUI::Make(Gifts gifts) {
    mGiftList = Sorted(std::move(gifts));
    rows->Show<GiftBoxCard>(*mGiftList, [this](GiftBoxCard& row, const auto& gift, size_t /*index*/) {
        row.Set(gift, Call<&GiftBoxUI::OnClick_Back>(this));
    });
    rows->ScrollToStart();
}

void GiftBoxUI::Hide() {
    BaseUI::Hide();
    if (mGiftList) ClientGameData::GameDataManager::StoredAnswer().is_gift_notify = NoticeFor(*mGiftList);
    if (LobbyUISet* lobby = LobbyUISet::InFront()) lobby->Set_GiftBox();
}

DESCRIBE(GiftBoxUI)
SAMPLE("GiftBoxUI", [] {
    GiftBoxUI::Open();
    while (ServerInfo::IsWaiting()) TheLoop().Step();
})
