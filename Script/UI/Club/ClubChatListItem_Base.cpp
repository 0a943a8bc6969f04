/*
 * Holds what the rows of the club chat have in common. TypeOf picks the kind of row for an entry;
 * Set then stores the entry, whose it is and the click handler, and calls Refresh to draw it. The
 * other methods help with that drawing: they write the sender's name, write a name that the entry
 * carries as text, and provide a card that opens its details when tapped.
 */
#include "Script/UI/Club/ClubChatListItem_Base.h"

#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/WorldClass.h"
#include "Script/Data/Texts/KXUtil_Names.h"
#include "Script/UI/Cards/PlayerCardInfo.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Widgets/PlayerNickName.h"

using namespace ClubUI;
using namespace Tcp::Club;

// An entry whose class doesn't fit its TYPE gets no row, so that a row can rely on the class.
std::optional<ClubChatListItem_Base::eType> ClubChatListItem_Base::TypeOf(const ChatBase& entry) {
    // The entry's dynamic type is compared exactly, so a class derived from Chat would not pass as
    // Chat.
    const std::type_info& type = typeid(entry);
    if (entry.TYPE == eChat::Chat && type == typeid(Chat)) return eType::Chat;
    if (entry.TYPE == eChat::Emoji && type == typeid(Emoji)) return eType::Emoji;
    if (entry.TYPE == eChat::Donation && type == typeid(Donation)) return eType::Donation;
    if (entry.TYPE == eChat::Gift && type == typeid(ClubGift)) return eType::Gift;
    // Notices are accepted whatever their class, so their rows can't count on one. They are asked
    // for before the two kinds below and win over them.
    if (entry.IsNoti()) return eType::Noti;
    if (type == typeid(FriendlyMatch)) return eType::FriendlyMatch;
    if (entry.TYPE == eChat::NewPlayerCard && type == typeid(NewPlayerCard)) return eType::NewPlayerCard;
    return std::nullopt;
}

void ClubChatListItem_Base::Set(std::shared_ptr<ChatBase> entry, Action onClick) {
    mInfo = std::move(entry);
    m_IsMe = IsMe(mInfo->AccountIdx);
    OnClickAction = std::move(onClick);
    // Comes last, since drawing relies on the entry, m_IsMe and the handler.
    Refresh();
}

void ClubChatListItem_Base::ShowSender(PlayerNickName& name, OwnName ownName) const {
    auto sender = Joined().GetNickName(mInfo->AccountIdx);
    if (m_IsMe && ownName == OwnName::AsMe) sender.nickName = Extensions::Get(eString::Club_List_Chat_Grade_Me);
    // An account for which the club knows no name is shown with the text for a member who has
    // left.
    if (sender.nickName.empty()) sender.nickName = Extensions::Get(eString::Club_List_Chat_Dropout_Desc);
    name.Set(sender.isGoldenPass, sender.nickName, static_cast<int>(sender.prevRank), m_IsMe);
}

// The name and golden pass are unpacked from the text. For the player himself, the pass and rank
// come from his own models instead; for others, the rank comes from the club.
void ClubChatListItem_Base::ShowCarriedName(PlayerNickName& name, int64_t accountIdx, std::string_view nameText) {
    std::string nickName;
    bool isGoldenPass = false;
    KXUtil::GetNickName(nameText, nickName, isGoldenPass);
    if (IsMe(accountIdx)) {
        name.Set(Model<ClientGameData::SeasonInfo>().IsGoldenPass(), nickName,
                 Model<ClientGameData::WorldClass>().PrevSeasonMyRank, true);
    } else {
        name.Set(isGoldenPass, nickName, static_cast<int>(Joined().GetNickName(accountIdx).prevRank), false);
    }
}

Control_PlayerCard& ClubChatListItem_Base::CardUnder(SceneObject& parent) {
    // The card is taken once and reused when the row is filled again; from then on the parent
    // passed in has no effect.
    if (!mUsedPlayerCard) {
        mUsedPlayerCard = Control_Base::Get<Control_PlayerCard>(&parent);
        mUsedPlayerCard->SetWidth(Control_PlayerCard::SmallWidth);
    }
    return *mUsedPlayerCard;
}

Callback<Control_PlayerCard&> ClubChatListItem_Base::OpenCardInfo() {
    return Call<&ClubChatListItem_Base::OnClick_Card>(this);
}

void ClubChatListItem_Base::OnClick_Card(Control_PlayerCard& card) {
    const auto* row = card.m_sd_PlayerCard;
    // A card widget without a table row has nothing to open.
    if (!row) return;
    const auto owned = Model<ClientGameData::PlayersBaseInfo>().GetPlayerDataByIdn(row->CardUID);
    auto* info = KXUIManager::Instance()->OpenUI<PlayerCardInfo>();
    // If the player owns the card, the screen shows his own copy; otherwise it shows the plain
    // table row.
    owned ? info->Set(owned, eLineupType::None) : info->Set(*row, 0);
}

DESCRIBE(ClubChatListItem_Base)
