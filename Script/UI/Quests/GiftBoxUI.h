#pragma once
// The player's gifts from the server. When it closes it leaves the lobby a notice of what is still in it.
#include "Script/Records/Enums.h"
#include "Script/UI/Framework/BaseUI.h"

class GiftBoxUI_Popup;
class KeyedList;
namespace PacketData {
struct pd_GiftInfo;
}
namespace Tcp::Session::Game {
struct GiftListGetAck;
}

class GiftBoxUI : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/GiftBox/GiftBoxUI", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    using Gifts = std::vector<std::shared_ptr<PacketData::pd_GiftInfo>>;

    static void Open();                // asks the server for the gifts first
    static Gifts Sorted(Gifts gifts);  // the unclaimed ones first, then the claimed; each by their number
    static PacketData::GiftNotiType NoticeFor(const Gifts& gifts);

    void Set(const Tcp::Session::Game::GiftListGetAck& answer);
    void OnClick_Back() { Hide(); }
    void Hide() override;

    Ref<KeyedList> rows;
    Ref<GiftBoxUI_Popup> m_GiftBoxUI_Popup;
    FIELDS(rows, m_GiftBoxUI_Popup)
    METHODS(OnClick_Back)

private:
    void Make(Gifts gifts);

    std::optional<Gifts> mGiftList;  // none until the server has sent them
};
