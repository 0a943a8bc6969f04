// Registers the club screens that need other players, each in a scene of the sample world.
#include "Script/Records/SampleWorld.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubListItem.h"
#include "Script/UI/Club/Club_Create.h"
#include "Script/UI/Club/Club_Main.h"
#include "Script/UI/Club/Club_Recommand.h"
#include "Script/UI/Club/Club_Search.h"
#include "Script/UI/Club/PopupClubCreateAndSet.h"
#include "Script/UI/Club/PopupClubInfo.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/KeyedList.h"
#include "engine/scene/Loop.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"

using namespace ClubUI;

namespace {

void AsMember() { SampleWorld::Enter(SampleWorld::Scene::Club); }

void AsOutsider() {
    SampleWorld::Enter(SampleWorld::Scene::Outsider);
    for (const Answer<bool> loaded = Relations().RefreshRecommandClub(); !loaded.Done();) TheLoop().Step();
}

ClubInfo::Club RecommendedClub() { return Relations().List_ClubRecommanded->front(); }

template<int Rank> void ShowCard(PopupClubInfo& card) {
    PacketData::pd_ClubStats week;
    week.player_count = 9;
    week.total_play_count = 27;
    week.total_win_count = 15;
    card.Show(*RecommendedClub(), &week, Rank);
}

}  // namespace

SCREEN(Club_Main, AsMember)
SCREEN_STATE(Club_Main, members, AsMember, [](Club_Main& home) { home.m_ToggleMember->Set(true); })
SCREEN_STATE(Club_Main, applicants, AsMember, [](Club_Main& home) { home.m_ToggleApply->Set(true); })
SCREEN(Club_Create, AsMember, [](Club_Create& greeting) { greeting.ShowJoin(); })
SCREEN(Club_Search, AsMember, [](Club_Search& search) {
    search.m_InputSearch->Set("CPU");
    search.OnClick_Search();
})
SCREEN(Club_Recommand, AsOutsider, [](Club_Recommand& list) { list.OnClick_Recommand(); })
SCREEN_STATE(Club_Recommand, invited, AsOutsider)
SAMPLE("ClubInfo", [] {
    AsOutsider();
    auto& list = *KXUIManager::Instance()->OpenUI<Club_Recommand>();
    list.OnClick_Recommand();
    list.m_GridRecommand->RowOf<ClubListItem>(RecommendedClub())->OnClick_Item();
})
SCREEN(PopupClubInfo, AsOutsider, ShowCard<2>)
SCREEN_STATE(PopupClubInfo, ninth, AsOutsider, ShowCard<9>)
SCREEN(PopupClubCreateAndSet, [](PopupClubCreateAndSet& form) { form.Show(PopupClubCreateAndSet::eType::Create); })
SCREEN_STATE(PopupClubCreateAndSet, settings, AsMember,
             [](PopupClubCreateAndSet& form) { form.Show(PopupClubCreateAndSet::eType::Setting); })
