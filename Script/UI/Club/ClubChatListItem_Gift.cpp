#include "Script/UI/Club/ClubChatListItem_Gift.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

namespace {

// The template has a look, and with it a picture, for each of these.
std::string_view LookOf(eClubGiftType category) {
    switch (category) {
    case eClubGiftType::GoldenPass: return "GoldenPass";
    case eClubGiftType::PlatinumPass:
    case eClubGiftType::PlatinumPassUpgrade: return "PlatinumPass";
    case eClubGiftType::Goods: return "Gem";
    case eClubGiftType::LevelPackage: return "LevelPack";
    default: return "LeaguePack";
    }
}

}  // namespace

void ClubChatListItem_Gift::Refresh() {
    const auto gift = GetInfo<Tcp::Club::ClubGift>();
    const sd_ClubGiftData* row = TableOf<ClubGiftTable>().Get(gift->TableID);
    ShowCarriedName(*m_NickNameGift, gift->AccountIdx, gift->NickName);
    Object().Get<StateLooks>()->Set(LookOf(row ? row->Category : eClubGiftType::None));
    m_LabelGetGiftItem->SetText(
        row ? Extensions::Format(eString::Club_List_Chat_Gift_Info_Bundle, KFSLocalization::Get(row->PackageID)) : "");
    m_LabelGiftDescription->SetText(Extensions::Get(m_IsMe ? eString::Club_List_Chat_Gift_Info_BundleMsg
                                                           : eString::Club_List_Chat_Gift_Info_GiftMsg));
    m_GoReward->SetActive(row && !m_IsMe);
    if (row) {
        m_SpriteRewardIcon->sprite = KXUtil::Get_GoodsSpriteName(row->RewardType);
        Write(m_RewardCount, row->RewardValue);
    }
    m_GoRewardCheck->SetActive(gift->IsReceived);
    m_GoClaim->Object().SetActive(!m_IsMe);
    m_GoClaim->SetEnabled(!gift->IsReceived);
    m_GoClaim->SetCaption(Extensions::Get(gift->IsReceived ? eString::Club_List_Chat_Gift_Received_BT
                                                           : eString::Club_List_Chat_Gift_Claim_BT));
}

DESCRIBE(ClubChatListItem_Gift)
