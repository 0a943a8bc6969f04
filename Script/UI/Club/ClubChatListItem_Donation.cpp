#include "Script/UI/Club/ClubChatListItem_Donation.h"

#include "Script/Data/Rules/CalcStatPlayer.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

using namespace ClubUI;
using ClientGameData::PlayerInfo;
using Tcp::Club::Donation;

void ClubChatListItem_Donation::Refresh() {
    const auto request = GetInfo<Donation>();
    ShowSender(*m_NickNameDonation, OwnName::AsItIs);
    const auto card = Model<ClientGameData::PlayersBaseInfo>().GetPlayerDataByIdn(request->PlayerIdn, true);
    CardUnder(*m_ParentCard).Set_Normal(card, OpenCardInfo(), card->OriginLevel());
    m_LabelHeld->SetText(Format(KFSLocalization::Get("Club_Request_Held"), card->m_pd_PlayerData->player_exp));

    const int given = request->GetTotalCount(Donation::AllDonors);
    m_ProgressDonation->SetValue(static_cast<float>(given) / static_cast<float>(std::max(request->CardMaxCount, 1)));
    m_LabelDonationCount->SetText(Fraction(given, request->CardMaxCount));
    SetDonateButton(*card);
}

ClubRules::eDisableType ClubChatListItem_Donation::IsEnableDonateButton(const PlayerInfo& card) const {
    const PacketData::sd_ClubDonation& rule = MyDonationRule();
    return ClubRules::RefusalOf(
        {.level = card.OriginLevel(),
         .baseLevel = BaseCradeLv(card.Grade()),
         .copies = static_cast<int>(card.m_pd_PlayerData->player_exp),
         .pointsToday = DonatedToday(),
         .weight = DonationWeight(card.Grade()),
         .allowance = rule.DailyDonation,
         .givenToRequest = GetInfo<Donation>()->GetTotalCount(ServerInfo::Instance()->AccountIdx),
         .requestLimit = rule.GetRequestByDonateCount(card.Grade())});
}

void ClubChatListItem_Donation::SetDonateButton(const PlayerInfo& card) {
    m_grade = card.Grade();
    mDisableType = IsEnableDonateButton(card);
    m_ButtonDonate->SetActive(!m_IsMe && mDisableType == eDisableType::None);
    m_ButtonDonateDisable->SetActive(!m_IsMe && mDisableType != eDisableType::None);
}

void ClubChatListItem_Donation::OnClick_DonateDisable() {
    Refresh();  // a new day may have brought a new allowance
    switch (mDisableType) {
    case eDisableType::Lack_CardCoount: return ShowToast(eString::Club_Notice_Donate_Dontcards);
    case eDisableType::Limimte_DailyDonation: return ShowToast(eString::Club_Notice_Donate_limit);
    case eDisableType::Limite_RequestDonation:
        return ShowToast(Extensions::Format(eString::Club_List_Chat_Msg_RequestMax,
                                            MyDonationRule().GetRequestByDonateCount(m_grade)));
    case eDisableType::None: return;
    }
}

void ClubChatListItem_Donation::OnDisable() {
    if (m_GoDonateInfo) SetDonationInfo(false);
}

DESCRIBE(ClubChatListItem_Donation)
