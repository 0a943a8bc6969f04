/*
 * Fills a ranking row from one shared entry and clears its callback for the pool. Set must come
 * before a tap, since the profile is opened from the stored entry. The player's own row gets its
 * own look and mark.
 */
#include "Script/UI/Leagues/Control_WorldRankListItem.h"

#include "Script/ClientGameData/WorldClass.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Leagues/RankBadge.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

void Control_WorldRankListItem::Set(std::shared_ptr<RankerView::Entry> entry, bool isCurrentSeason) {
    // The parameter is empty after the move, so the rest reads mRankingData.
    mRankingData = std::move(entry);
    const bool isMine = ServerInfo::Instance()->IsThatMe(mRankingData->account_idx);
    if (isMine && isCurrentSeason) ClientGameData::WorldClassExtension::UpdateMyRankData(*mRankingData);

    SetLookIfAny(Object(), isMine ? "Own" : "Normal");
    Go_SlotMe->SetActive(isMine);
    rank->Set(mRankingData->rank, Format("{0}", mRankingData->rank));
    Label_TrophyPoint->SetText(Format("{0:n0}", mRankingData->elo_point));
    Go_UserInfo->Set(*mRankingData);
}

void Control_WorldRankListItem::OnClick_UserInfo() { RankerView::OpenProfile(mRankingData->account_idx, *this); }

void Control_WorldRankListItem::ReturnPool() {
    // Otherwise a row that is used again could still call its former handler.
    OnRewardInfo = {};
    Control_Base::ReturnPool();
}

DESCRIBE(Control_WorldRankListItem)
