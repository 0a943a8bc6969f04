#include "Script/UI/Club/ClubChatListItem_NewPlayer.h"

#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Widgets/PlayerNickName.h"

void ClubChatListItem_NewPlayer::Refresh() {
    ShowSender(*m_NickNameDonation, OwnName::AsItIs);
    const auto* row = TableOf<PlayerCardTable>().Get_BasePlayerCardData(GetInfo<Tcp::Club::NewPlayerCard>()->PlayerIdn);
    m_ParentCard->SetActive(row != nullptr);
    if (row) CardUnder(*m_ParentCard).Set_Normal(*row, OpenCardInfo());
}

DESCRIBE(ClubChatListItem_NewPlayer)
