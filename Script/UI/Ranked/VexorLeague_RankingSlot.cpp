#include "Script/UI/Ranked/VexorLeague_RankingSlot.h"

#include "Script/Data/Tables/ClubTables.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Leagues/RankBadge.h"
#include "Script/UI/Profile/ExtensionIcon.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "Script/UI/Ranked/RankedRanks.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

void VexorLeague_RankingSlot::Set(const PacketData::pd_VexorLeagueRankingData& data) {
    const bool isOwn = ServerInfo::Instance()->IsThatMe(data.account_idx);
    Object().Get<StateLooks>()->Set(isOwn ? "Own" : "Normal");
    m_rank->Set(data.rank, RankedRanks::RankText(data.rank));
    const auto percent =
        isOwn ? RankedRanks::ShownPercent(data.rank, Ranked::League().Total_week_member) : std::nullopt;
    m_rankPercent->SetText(percent ? Format("{0}%", *percent) : "");
    m_point->SetText(Format("{0:n0}", data.rp));

    // The colour of the own team is the one that reads on the own row's dark ground.
    m_nickname->Set(false, data.nickname, data.wc_prev_reward != 0 ? static_cast<int>(data.wc_prev_rank) : 0, isOwn);
    m_exIcon->Set(data.equip_icon_idn, data.equip_frame_idn, data.facebook_platform_id, data.is_moderate_image);

    const bool hasClub = static_cast<int>(data.club_logo) > 0;
    const auto* logo = hasClub ? TableOf<ClubLogoTable>().Get(data.club_logo) : nullptr;
    m_clubIcon->sprite = logo ? logo->ResourceName : "None";
    m_clubName->SetText(hasClub ? data.club_name : "");
}

DESCRIBE(VexorLeague_RankingSlot)
