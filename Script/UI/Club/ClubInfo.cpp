#include "Script/UI/Club/ClubInfo.h"

#include "Script/ClientGameData/ClubLeague.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubHead.h"
#include "Script/UI/Club/PopupClubCreateAndSet.h"
#include "Script/UI/Club/PopupClubRequest.h"
#include "Script/UI/ClubLeague/ClubLeague_Lobby.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Kit/PanelMotion.h"
#include "Script/UI/Options/Button_More.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/anim/Curve.h"
#include "engine/render/Theme.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

using namespace ClubUI;
using namespace PacketData;
using ClientGameData::ClubLeague;
using Network::PacketErrorCode;
namespace Game = Tcp::Session::Game;

namespace {

// Of the club-league button.
std::string_view LookOf(const ClubLeague& league) {
    if (league.IsReward()) return "Result";
    switch (league.State) {
    case eClubLeagueState::Reserve: return league.IsJoinLeague() ? "Enter.Disable" : "Enter";
    case eClubLeagueState::WaitPlayable: return "Enter.Disable";
    case eClubLeagueState::Playable: return league.IsJoinLeague() && league.MayPlay() ? "Play" : "Play.Disable";
    default: return "Play.Disable";
    }
}

}  // namespace

void ClubInfo::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    Joined().AddHandler_RefreshClubInfo(Call<&ClubInfo::OnRefresh_ClubInfo>(this));
    Model<ClubLeague>().AddHandler_ChangeClubLeagueState(Call<&ClubInfo::OnRefresh_ClubInfo>(this));
    Model<ClubLeague>().AddHandler_EnalbePlay(Call<&ClubInfo::OnRefresh_ClubInfo>(this));
}

void ClubInfo::OutFocus(bool isHide) {
    AnsweringUI::OutFocus(isHide);
    GameDataManager::RemoveOwner(this);
}

// ---- showing

void ClubInfo::Refresh(Club club) {
    if (m_Type == eType::MyClub ? Joined().IsJoin() : club != nullptr) Show(m_Type, std::move(club), true);
}

Answer<ClubInfoEvent> ClubInfo::Show(eType type, Club club, bool refresh) {
    m_Type = type;
    mClubInfo = type == eType::MyClub ? nullptr : std::move(club);
    const pd_ClubInfoBase& shown = mClubInfo ? *mClubInfo : *Joined().m_ClubInfo;
    m_Head->Set(shown);
    m_LabelType->SetText(Extensions::GetClubInvateString(shown.type));
    m_LabelRequiredTrophy->SetText(Format("{0:n0}", shown.required_elo));
    m_LabelDonations->SetText(Format("{0:n0}", shown.weekly_donations));
    ShowButtons();
    if (refresh) return PendingAnswer();
    m_movingIn.Stop();
    m_movingIn = Start(MoveIn());
    return NewAnswer();
}

void ClubInfo::ShowButtons() {
    const bool isMine = m_Type == eType::MyClub, isOffered = m_Type == eType::YourClub;
    Object().Get<StateLooks>()->Set(isMine ? "MyClub" : "OtherClub");
    m_Head->m_ButtonMore->SetActvie_LeaveClub(isMine);
    m_ButtonSetting->SetActive(isMine && MyRole() >= eClubRole::Co_leader);
    m_GoTickerSetting->SetActive(!ClientGameData::ClubGroup::UnseenLogos().empty());
    m_ButtonClose->SetActive(!isMine);
    m_ButtonJoin->SetActive(isOffered && mClubInfo->type == eClubType::Open);
    m_ButtonRequest->SetActive(isOffered && mClubInfo->type == eClubType::InviteOnly &&
                               !HasAskedToJoin(mClubInfo->club_idx));
    m_ButtonClubLeague->Object().SetActive(isMine);
    m_countdown.Stop();
    if (isMine) ShowClubLeague();
}

void ClubInfo::ShowClubLeague() {
    const ClubLeague& league = Model<ClubLeague>();
    m_ButtonClubLeague->Object().Get<StateLooks>()->Set(LookOf(league));
    m_ButtonClubLeague->SetStyle(league.IsReward() ? ButtonStyle::Leaf : ButtonStyle::Ink);
    if (league.IsReward() && league.m_LeagueReward)
        m_SpriteLeaguePicture->sprite =
            KXUtil::Get_BoxSpriteName(KXUtil::GetClubLeagueChestType(league.m_LeagueReward->rank));
    m_countdown = Start(CountDownToNextState());
}

Routine<> ClubInfo::CountDownToNextState() {
    constexpr double RefreshSeconds = 0.33;
    const auto left = [] { return Model<ClubLeague>().RemainTime_NextState(); };
    if (Model<ClubLeague>().State == eClubLeagueState::Close && left() < TimeSpan())
        co_return m_LabelLeagueTime->SetText(Extensions::Get(eString::Club_League_Lobby_Closed_BT));
    while (left() > TimeSpan()) {
        WriteTimeLeft(*m_LabelLeagueTime, KXUtil::GetTimeSpanThree(left()));
        co_await Seconds(RefreshSeconds);
    }
    m_LabelLeagueTime->SetText("");
}

// The player's own club fades in from the left; another grows into its place.
Routine<> ClubInfo::MoveIn() {
    constexpr float SlideWay = 56;
    const bool slides = m_Type == eType::MyClub;
    for (float part = 0;; part = std::min(part + Time().UnscaledDelta() / TimeOf("PanelIn"), 1.0f)) {
        const float scale = slides ? 1 : PanelMotion::Opening(part).scale;
        m_Slide->place.SetLocalPosition({slides ? SlideWay * (Ease(EaseKind::EaseOut, part) - 1) : 0, 0, 0});
        m_Head->Place().SetLocalScale({scale, scale, 1});
        Object().Get<Panel>()->SetAlpha(PanelMotion::Opening(part).alpha);
        if (part == 1) co_return;
        co_await NextFrame();
    }
}

// ---- joining

bool ClubInfo::CheckAdmission() {
    const pd_MatchInfo* standing = Model<ClientGameData::SeasonInfo>().MatchInfo();
    if ((standing ? standing->elo_point : 0) < mClubInfo->required_elo) {
        ShowToast(eString::Club_Notice_Join_LackTrop);
        return false;
    }
    if (mClubInfo->member_count < GameConfig::ClubMemberMaxCount()) return true;
    ShowToast(PacketErrorCode::ClubMaxedMember);
    Close(eEvent::Error);
    return false;
}

void ClubInfo::OnClick_Join() {
    if (!CheckAdmission()) return;
    Game::ClubJoin request;
    request.club_idx = mClubInfo->club_idx;
    const auto apply = [clubIdx = request.club_idx](const Game::ClubJoinAck& answer) {
        if (answer.rejoin_cooldown == 0) Relations().JoinClub(clubIdx, false);
    };
    const auto show = [this](const Game::ClubJoinAck& answer) {
        if (answer.rejoin_cooldown != 0) ShowToast(PacketErrorCode::ClubJoinRequestFailedCooldown);
        Close(eEvent::Close);
    };
    SendOnce(request, {.apply = apply, .owner = this, .show = show, .refused = [this](auto code) { OnRefused(code); }});
}

Routine<> ClubInfo::AskToJoin(Club club) {
    if (!CheckAdmission()) co_return;
    const auto written = co_await KXUIManager::Instance()->OpenUI<PopupClubRequest>()->ShowJoin();
    if (written.m_Event != PopupClubRequest::eEvent::Send) co_return;
    Game::ClubJoinRequest request;
    request.club_idx = club->club_idx;
    request.message = written.m_Msg;
    const auto show = [this](const Game::ClubJoinRequestAck&) {
        ShowToast(eString::Club_Notice_Join_RequestClub);
        Close(eEvent::Request);
    };
    ServerInfo::C2S_SendSession(request, {.apply = [club](const auto&) { Relations().AddClubJoinRequest(club); },
                                          .owner = this,
                                          .show = show,
                                          .refused = [this](auto code) { OnRefused(code); }});
}

void ClubInfo::OnRefused(PacketErrorCode code) {
    using enum PacketErrorCode;
    constexpr PacketErrorCode Final[] = {ClubJoinFailed, ClubJoinRequestFailedInviteOnly, ClubJoinRequestFailedCooldown,
                                         ClubMaxedMember, ClubDisbanded};
    if (std::ranges::count(Final, code) > 0) Close(eEvent::Error);
}

// ---- the player's own club

// The mark on the button goes once he has seen the new patches.
Routine<> ClubInfo::EditSettings() {
    co_await KXUIManager::Instance()->OpenUI<PopupClubCreateAndSet>()->Show(PopupClubCreateAndSet::eType::Setting);
    Refresh(nullptr);
}

void ClubInfo::OnClick_ClubLeague() { KXUIManager::Instance()->OpenUI<ClubLeague_Lobby>(); }

DESCRIBE(ClubInfo)
