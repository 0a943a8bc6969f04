#include "Script/UI/Ranked/VexorLeague_Ranking.h"

#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Options/DebugOptions.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/Account.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Profile/ExtensionIcon.h"
#include "Script/UI/Ranked/RankedAccess.h"
#include "Script/UI/Ranked/VexorLeague_RankingReward.h"
#include "Script/UI/Ranked/VexorLeague_RankingSlot.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"

using namespace Ranked;
using ClientGameData::GameDataManager;
using Entry = PacketData::pd_VexorLeagueRankingData;

namespace {

std::shared_ptr<Entry> MakeOwnEntry() {
    const PacketData::pd_UserInfo& user = Model<ClientGameData::UserInfo>().Data();
    const auto& club = *Model<ClientGameData::ClubGroup>().m_ClubInfo;
    auto entry = std::make_shared<Entry>();
    entry->account_idx = ServerInfo::Instance()->AccountIdx;
    entry->rank = League().MyRank;
    entry->rp = League().MyRankPoint;
    entry->club_name = club.name;
    entry->club_logo = club.logo;
    entry->nickname = user.NickName;
    entry->equip_icon_idn = user.UseThumbIDN;
    entry->equip_frame_idn = user.UseFrameIDN;
    entry->is_moderate_image = user.IsModerateImage;
    entry->facebook_platform_id = ExtensionIcon::MySocialID();
    return entry;
}

}  // namespace

void VexorLeague_Ranking::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    GameDataManager::AddHandle<ClientGameData::VexorLeague>(Call<&VexorLeague_Ranking::OnRefresh>(this));
    OnRefresh();
}

void VexorLeague_Ranking::OutFocus(bool isHide) {
    GameDataManager::RemoveOwner(this);
    BaseUI::OutFocus(isHide);
}

void VexorLeague_Ranking::Set(const Tcp::Session::Game::VexorLeagueSeasonRankingGetAck& answer) {
    m_lstData = answer.weekly_rank;
    m_ownIndex.reset();
    if (!m_lstData.empty() || DebugOptions::Current().IsIgnore_VexorLeague_RankingCount) {
        League().Total_week_member = answer.total_member_count;
        PlaceOwnEntry();
    }
    m_emptyString->SetActive(m_lstData.empty() && League().IsOnSeason());
    m_rows->Show<VexorLeague_RankingSlot>(
        m_lstData, [](VexorLeague_RankingSlot& row, const auto& entry, size_t /*index*/) { row.Set(*entry); });
    m_rows->ScrollToStart();
    m_rows->EnterAgain();
}

// A listed player is ranked anew with his present points. Any other follows the list, with the rank that he has.
void VexorLeague_Ranking::PlaceOwnEntry() {
    const int64_t account = ServerInfo::Instance()->AccountIdx;
    const auto findOwn = [&] { return std::ranges::find(m_lstData, account, &Entry::account_idx); };
    const bool isListed = findOwn() != m_lstData.end();
    if (isListed) (*findOwn())->rp = League().MyRankPoint;
    RankedRanks::UpdateRankingData(m_lstData, account);
    if (!isListed) m_lstData.push_back(MakeOwnEntry());

    m_ownIndex = static_cast<size_t>(findOwn() - m_lstData.begin());
    const Entry& own = *m_lstData[*m_ownIndex];
    League().MyRank = own.rank;
    m_myTopSlot->Set(own);
    m_myBottomSlot->Set(own);
}

// Only the rows in view exist, so the own row's height in the column is computed; all rows are as high as its copies.
void VexorLeague_Ranking::UpdateMySlot() {
    const auto rowHeight = static_cast<float>(m_myTopSlot->Object().Get<Widget>()->Height());
    const float ownY = -static_cast<float>(m_ownIndex.value_or(0)) * (rowHeight + m_rows->gap) - rowHeight / 2;
    const auto heightOf = [&](const Component& copy) {
        return m_rows->column->Place().ToLocal(copy.Place().Position()).y;
    };
    m_myTopSlot->Object().SetActive(m_ownIndex && ownY >= heightOf(*m_myTopSlot));
    m_myBottomSlot->Object().SetActive(m_ownIndex && ownY <= heightOf(*m_myBottomSlot));
}

void VexorLeague_Ranking::OnRefresh() {
    m_Title->SetText(RankedRanks::Title(League().IsOnSeason()));
    m_seasonTimer.Stop();
    m_seasonTimer = Start(CoVexorLeagueTimer());
}

Routine<> VexorLeague_Ranking::CoVexorLeagueTimer() {
    m_goTime->SetActive(true);
    while (League().IsOnSeason()) {
        WriteTimeLeft(*m_timer, League().CalculateSeasonTimeToString());
        co_await RealSeconds(RankedRanks::ClockSeconds);
    }
    m_goTime->SetActive(false);
}

void VexorLeague_Ranking::OnClick_Reward() { KXUIManager::Instance()->OpenUI<VexorLeague_RankingReward>(); }

DESCRIBE(VexorLeague_Ranking)
