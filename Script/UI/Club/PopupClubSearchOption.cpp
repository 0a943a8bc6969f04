#include "Script/UI/Club/PopupClubSearchOption.h"

#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/Network/Extensions_ClubSearch.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubRules.h"
#include "Script/UI/Club/PopupClubLocation.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"

using namespace ClubUI;
using namespace PacketData;
namespace Game = Tcp::Session::Game;
using ClubRules::StepAround;

void PopupClubSearchOption::Show(Callback<const Found&> onSearch) {
    OnSearch = std::move(onSearch);
    Extensions::Init(&mClubSearchFilter);
    if (Relations().IsSetClubSearchFilter()) Extensions::Copy(*Relations().mClubSearchFilter, mClubSearchFilter);
    OnUpdateSearchFilter();
}

void PopupClubSearchOption::OnUpdateSearchFilter() {
    const Game::ClubSearchFilter& filter = mClubSearchFilter;
    m_InputClubName->Set(filter.club_name, false);
    m_LabelClubLocation->SetText(LocationName(filter.location));
    Write(m_LabelMinMembers, filter.member_min);
    Write(m_LabelMaxMembers, filter.member_max);
    m_LabelMinClubPoint->SetText(Format("{0}+", filter.point));
    m_LabelMinClubLeaguePoint->SetText(Format("{0}+", filter.club_league_point));
    m_ToggleCanJoin->Set(filter.required_elo, false);
    const auto& league = LeagueOf(filter.club_league_point);
    m_ClubTrophy->Set(league.League, league.Tire);
    m_ResetButton->SetEnabled(!Extensions::IsInitData(&filter));
}

// ---- changing the filter

void PopupClubSearchOption::OnChnage_InputClubName() {
    mClubSearchFilter.club_name = m_InputClubName->Value();
    OnUpdateSearchFilter();
}

Routine<> PopupClubSearchOption::PickLocation() {
    auto* picker = KXUIManager::Instance()->OpenUI<PopupClubLocation>();
    if (const auto picked = co_await picker->Show(mClubSearchFilter.location, PopupClubLocation::Any::Offered))
        mClubSearchFilter.location = *picked;
    OnUpdateSearchFilter();
}

void PopupClubSearchOption::OnClick_MinMember(int direction) {
    Game::ClubSearchFilter& filter = mClubSearchFilter;
    filter.member_min = StepAround(filter.member_min, direction, 1, filter.member_max);
    OnUpdateSearchFilter();
}

void PopupClubSearchOption::OnClick_MaxMember(int direction) {
    Game::ClubSearchFilter& filter = mClubSearchFilter;
    filter.member_max =
        StepAround(filter.member_max, direction, filter.member_min, GameConfig::ClubMemberMaxCount() - 1);
    OnUpdateSearchFilter();
}

void PopupClubSearchOption::OnClick_MinClubPoint(int direction) {
    mClubSearchFilter.point = StepAround(mClubSearchFilter.point, direction * IncrementClubPoint, 0, MaxClubPoint);
    OnUpdateSearchFilter();
}

void PopupClubSearchOption::OnClick_MinClubLeaguePoint(int direction) {
    int32_t& points = mClubSearchFilter.club_league_point;
    points = StepAround(points, direction * IncrementClubLeaguePoint, 0, MaxClubLeaguePoint);
    OnUpdateSearchFilter();
}

void PopupClubSearchOption::OnToggle_RequrieElo() {
    mClubSearchFilter.required_elo = m_ToggleCanJoin->Value();
    OnUpdateSearchFilter();
}

void PopupClubSearchOption::OnClick_Reset() {
    Extensions::Init(&mClubSearchFilter);
    OnUpdateSearchFilter();
}

// ---- searching

void PopupClubSearchOption::OnClick_Confirm() {
    if (Extensions::IsInitData(&mClubSearchFilter)) return OnClick_BackByList(std::nullopt);
    if (const auto uid = pd_Common::GetTypedUID(mClubSearchFilter.club_name)) return SearchByTag(*uid);
    const auto show = [this](const Game::ClubSearchFilterAck& answer) {
        OnClick_BackByList(WithoutClosed(answer.club_list));
    };
    SendOnce(mClubSearchFilter, {.owner = this, .show = show});
}

void PopupClubSearchOption::SearchByTag(int64_t uid) {
    if (uid == -1) return ShowToast(eString::Club_Search_Info_TagMsg_Not);
    Game::ClubSearchTag request;
    request.club_idx = uid;
    const auto show = [this](const Game::ClubSearchTagAck& answer) {
        OnClick_BackByList(answer.club_info ? Records<pd_Club>{answer.club_info} : Records<pd_Club>());
    };
    SendOnce(request, {.owner = this, .show = show});
}

void PopupClubSearchOption::OnClick_BackByList(const Found& found) {
    Relations().UpateClubSearchFilter(found ? &mClubSearchFilter : nullptr);
    OnSearch(found);
    Hide();
}

DESCRIBE(PopupClubSearchOption)
SCREEN(PopupClubSearchOption, [](PopupClubSearchOption& form) { form.Show({}); })
