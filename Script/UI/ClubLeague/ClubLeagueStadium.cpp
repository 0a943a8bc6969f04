#include "Script/UI/ClubLeague/ClubLeagueStadium.h"

#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/ClubLeagueBus.h"
#include "engine/ui/Tween.h"

using namespace ClubUI;
using ClubLeagueRules::Arrival;
using ClubLeagueRules::eLobbyState;
using PacketData::pd_ClubLeagueGroup;
using eBusState = ClubLeagueBus::eBusState;

namespace {

eBusState OwnBusIn(eLobbyState state) {
    if (state == eLobbyState::Enter) return eBusState::ComeIn;
    const bool isAway = state == eLobbyState::None || state == eLobbyState::Ready || state == eLobbyState::NoJoin;
    return isAway ? eBusState::Disable : eBusState::Wait;
}

}  // namespace

void ClubLeagueStadium::Init() {
    for (ClubLeagueBus* bus : m_ListOtherBus) bus->ChangeState(eBusState::Disable);
    m_MyBus->ChangeState(eBusState::Disable);
}

std::vector<Arrival> ClubLeagueStadium::Create_EnterBuses() {
    auto others = League().List_LeagueGroupInfo;
    std::erase_if(others, [](const auto& club) { return club->club_idx == OwnClub().club_idx; });
    const auto seed = static_cast<uint32_t>(OwnClub().club_idx + League().m_ClubLeagueIdx);
    const auto arrivals = ClubLeagueRules::DrawArrivals(seed, others.size(), m_ListOtherBus.size());
    for (size_t i = 0; i < arrivals.size(); ++i) m_ListOtherBus[arrivals[i].slot]->UpdateBus(others[i]);
    return arrivals;
}

Routine<> ClubLeagueStadium::CoChangeBusState(eLobbyState state) {
    if (state == eLobbyState::Disable) co_return;
    std::vector<Arrival> arrivals;
    if (ClubLeagueRules::ShowsGroup(state)) {
        arrivals = Create_EnterBuses();
        m_MyBus->UpdateBus(ClientGameData::FindRecord(League().List_LeagueGroupInfo, &pd_ClubLeagueGroup::club_idx,
                                                      OwnClub().club_idx));
    } else {
        m_MyBus->UpateBusMe();
    }
    std::vector<RoutineHandle> moves{m_MyBus->ChangeState(OwnBusIn(state))};
    for (size_t slot = 0; slot < m_ListOtherBus.size(); ++slot) {
        const auto arrival = std::ranges::find(arrivals, slot, &Arrival::slot);
        ClubLeagueBus& bus = *m_ListOtherBus[slot];
        if (arrival == arrivals.end()) bus.ChangeState(eBusState::Disable);
        else if (state == eLobbyState::Start) moves.push_back(bus.ChangeState(eBusState::ComeIn, arrival->delay));
        else bus.ChangeState(eBusState::Wait);
    }
    while (std::ranges::any_of(moves, &RoutineHandle::Running)) co_await NextFrame();
}

void ClubLeagueStadium::PlayTweenAlpah() {
    m_GoStadiumOut->delay = DelayTweenAlph;
    m_GoStadiumOut->Reset();
    m_GoStadiumOut->PlayForward();
}

DESCRIBE(ClubLeagueStadium)
