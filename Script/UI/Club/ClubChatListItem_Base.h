#pragma once
// Base of the rows of a club's feed. A row shows an entry that it shares with the club's model, and raises events; the
// club's home makes the requests.
#include "Script/Network/Messages/ClubChannel.h"
#include "engine/ui/Screen.h"

class Control_PlayerCard;
class PlayerNickName;

class ClubChatListItem_Base : public ScreenPart {
public:
    // In the order of the feed's patterns.
    enum class eType { Chat = 0, Emoji, Noti, Donation, Gift, FriendlyMatch, NewPlayerCard };
    enum class eEvent { None = 0, Donate, DonateInfo, ReceiveGift };
    using Action = Callback<ClubChatListItem_Base&, eEvent>;
    FIELDS_AFTER(ScreenPart)

    static std::optional<eType> TypeOf(const Tcp::Club::ChatBase& entry);  // none: it gets no row

    void Set(std::shared_ptr<Tcp::Club::ChatBase> entry, Action onClick);  // of the row's own kind
    virtual void Refresh() {}                                              // shows the entry as it is now
    template<class M> std::shared_ptr<M> GetInfo() const { return std::dynamic_pointer_cast<M>(mInfo); }

protected:
    enum class OwnName { AsMe, AsItIs };
    void ShowSender(PlayerNickName& name, OwnName ownName) const;  // by his present name, or as a former member
    // Shows the name that an entry carries ("True|Ida"), with the member's present marks.
    static void ShowCarriedName(PlayerNickName& name, int64_t accountIdx, std::string_view nameText);
    Control_PlayerCard& CardUnder(SceneObject& parent);  // made at the first call
    Callback<Control_PlayerCard&> OpenCardInfo();

    std::shared_ptr<Tcp::Club::ChatBase> mInfo;
    bool m_IsMe = false;
    Action OnClickAction;

private:
    void OnClick_Card(Control_PlayerCard& card);

    Ref<Control_PlayerCard> mUsedPlayerCard;
};
