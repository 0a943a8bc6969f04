/*
 * Shows the result of a match once the server's answer lies in Facts().pEndGame. Present calls Set
 * when the screen is not yet active, and Set fills everything in one go: progress, banner, gains,
 * both players and the invitation. After that only the buttons act: one leaves the match, one
 * reports the opponent, one notes an invitation for the lobby to send.
 */
#include "Script/UI/InGame/MatchEnd/EndGameScreen.h"

#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/Account.h"
#include "Script/Records/Common.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/Message.h"
#include "Script/Records/Play.h"
#include "Script/Records/Teams.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/Entrance/IntroCard.h"
#include "Script/UI/InGame/MatchEnd/MatchOutcome.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Options/Popup_UserReport.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/render/Theme.h"
#include "engine/scene/Loop.h"
#include "engine/ui/MarkUp.h"

using namespace Tcp::PVP;
using ClientGameData::Model;

namespace {

// Reads through the opponent's team without asking for null, so it may be called only while that
// team and its info exist.
const pd_TeamInfo& Opponent() { return *Single::TeamOpponent()->Info()->m_pd_TeamInfo; }
// The computer's teams have negative numbers, and no tag.
std::string TagOf(int64_t account) { return account > 0 ? Format("#{0}", pd_Common::GetTag(account)) : ""; }

}  // namespace

void EndGameScreen::OnCreate() {
    // The base class goes first. The three buttons are used without a test for null, so the
    // template must have them all.
    IngameUI::OnCreate();
    button_exit->onClick.Add(Call<&EndGameScreen::OnClick_Exit>(this));
    report->onClick.Add(Call<&EndGameScreen::OnClick_Report>(this));
    go_InviteButton->Get<MenuButton>()->onClick.Add(Call<&EndGameScreen::OnClick_InviteClub>(this));
}

bool EndGameScreen::IsWanted() const { return Facts().pEndGame != nullptr; }

// Being called again while the screen is up does nothing, so the result is not applied a second
// time. A false is ignored too: this method never hides the screen.
void EndGameScreen::Present(bool shown) {
    if (shown && !Object().ActiveSelf()) Set(*Facts().pEndGame);
}

void EndGameScreen::Set(const EndGameAck& result) {
    // From here on the screen is active, which is what keeps Present from calling Set again.
    Object().SetActive(true);
    PopupManager& popups = *PopupManager::Instance();
    if (popups.IsOpenPopupType(PopupType::Type7_FriendlyPvPAbstaining)) popups.Close_Popup();  // too late to give up
    Show(label_EventMissionComplete, MatchOutcome::ApplyProgress(result));
    constexpr pe_GameResult Banners[] = {pe_GameResult::Win, pe_GameResult::Lose, pe_GameResult::Draw};
    // Banner i belongs to the object at index i, so the template must list them as win, lose,
    // draw. With fewer than three objects, at() throws.
    for (size_t i = 0; i < std::size(Banners); ++i) Show(gos_winlosedraw.at(i), result.game_result == Banners[i]);
    Show(go_winlight, result.game_result == pe_GameResult::Win);
    button_exit->SetCaption(KFSLocalization::Get(eString::Common_BT_Exit));
    ShowGains(result);
    ShowPlayers(result);
    ShowInvitation();
}

// The user is on the left, the opponent on the right, and their runs are looked up by account
// number in the result, not taken from the teams.
void EndGameScreen::ShowPlayers(const EndGameAck& result) {
    const LoginRecord& login = *Single::Login();
    user->Set(*Single::TeamUser());
    opponent->Set(*Single::TeamOpponent());
    Write(label_leftscore, MatchOutcome::RunsOf(result, login.AccountIdx));
    Write(label_rightscore, MatchOutcome::RunsOf(result, login.OpponentTeamID));
    // The loser's score is the paler one: after a defeat the left is SecondText and the right Ink.
    // After a draw both are Ink.
    label_leftscore->color = ColorOf(result.game_result == pe_GameResult::Lose ? "SecondText" : "Ink");
    label_rightscore->color = ColorOf(result.game_result == pe_GameResult::Win ? "SecondText" : "Ink");
    Write(label_Left_Tag, TagOf(login.AccountIdx));
    Write(label_Right_Tag, TagOf(login.OpponentTeamID));
    Show(&report->Object(), login.OpponentTeamID > 0);  // nobody answers for the computer's team
}

void EndGameScreen::ShowInvitation() {
    const pd_TeamInfo& other = Opponent();
    // The user must be in a club, and the opponent must have none, accept invitations and have
    // reached the level for clubs.
    const bool mayInvite = Model<ClientGameData::ClubGroup>().IsJoin() && !other.club_info &&
                           !other.refuse_invitation && other.player_level >= GameConfig::ClubUserMinLevel();
    Show(go_InviteButton, mayInvite);
    // Hides the button and leaves before m_ClubInfo is read, which is needed only for a user who
    // is in a club.
    if (!mayInvite) return;
    const pd_ClubInfoBase& club = *Model<ClientGameData::ClubGroup>().m_ClubInfo;
    // The mark takes its league and tier from the club's trophies. If no league fits them, the
    // mark stays as the template has it.
    if (const auto* league = TableOf<ClubLeagueTable>().Get_LeagueByPoint(club.clubleague_trophy))
        ClubLogoUI_IviteClub->Set(club.logo, league->League, league->Tire);
}

void EndGameScreen::PlayMusicAfter(float seconds) { After(seconds, Call<&EndGameScreen::Invoke_PlayBGM>(this)); }
void EndGameScreen::Invoke_PlayBGM() { Single::Sound()->PlaySoundMainBGM(eSoundID::SoundBGM_Result_Connection); }

// ---- the buttons

void EndGameScreen::OnClick_Exit() {
    // Only the first tap counts: the exchange sets the flag and gives its old value, so a second
    // tap ends here before Leave could be called twice.
    if (std::exchange(send_end_game, true)) return;
    button_exit->SetCaption(KFSLocalization::Get(eString::Common_BT_Quitting));
    button_exit->SetEnabled(false);
    // Sent only if the total count of plays is exactly 1.
    if (Single::Login()->m_ConnectAck->user_info->TotalPlayCount == 1) Platform::Analytics::SendEvent("Play_01_lobby");
    Port().Leave();
}

// The lobby sends the invitation: the game server is not connected during a match.
void EndGameScreen::OnClick_InviteClub() {
    // A reference into the club's data: writing to it below is what hands the invitation on. 0
    // means that none is waiting, so a second tap changes nothing.
    int64_t& invited = Model<ClientGameData::Club>().m_MatchOpponentUID;
    if (!Model<ClientGameData::ClubGroup>().IsJoin() || invited != 0) return;
    PopupManager& popups = *PopupManager::Instance();
    // A full club is told so and nothing is stored, so the button can be tried again. The signed
    // size matches the signed limit in the comparison.
    if (std::ssize(Model<ClientGameData::ClubGroup>().List_ClubMemeber) >= GameConfig::ClubMemberMaxCount()) {
        popups.Open_Popup_Toast(Network::PacketErrorCode::ClubInviteFailedFullMemberCount);
        return;
    }
    // The negative number of a computer's team becomes 0, the same as no invitation: -12 stores 0,
    // while 345 stays 345.
    invited = std::max<int64_t>(0, Single::Login()->OpponentTeamID);
    popups.Open_Popup_Toast(Format(KFSLocalization::Get(eString::Club_Invite_Notice_Invited),
                                   Harmless(Opponent().nickname),
                                   Harmless(Model<ClientGameData::ClubGroup>().m_ClubInfo->name)));
}

void EndGameScreen::OnClick_Report() {
    onClickReport = true;
    const LoginRecord& login = *Single::Login();
    const auto& club = Opponent().club_info;
    // An opponent without a club gives an empty club name and number; the pointer is tested for
    // each of them.
    const Report_Info info(login.OpponentTeamID, login.OpponentTeamName, TagOf(login.OpponentTeamID),
                           club ? club->name : "", club ? Format("{0}", club->club_idx) : "", "");
    KXUIManager::Instance()->OpenUI<Popup_UserReport>()->Set(Popup_UserReport::eCategory::Player, info, true);
}

// Plays a sample match up to a ready step, makes up a result and lets the screen open by its usual
// way through Facts. fill runs after the scores are set, so it can add to them or change them.
void EndGameScreen::OpenSampleOf(pe_GameResult outcome, void (*fill)(EndGameAck&)) {
    constexpr int More = 5, Fewer = 3, SettleFrames = 110;
    PlaySampleUntil([] { return IsStep({eGameStep::InPlayReady}); });
    const auto result = std::make_shared<EndGameAck>();
    result->game_mode = Single::GameInfo()->m_eGameMode;
    result->game_result = outcome;
    // The runs follow from the outcome: a win gives the user 5 and the opponent 3, a defeat 3 and
    // 5. A draw matches neither call, so both get 3.
    const auto score = [&](int64_t account, pe_GameResult winsAt) {
        (result->ScoreInfo[account] = std::make_shared<pd_ScoreInfo>())->Runs = outcome == winsAt ? More : Fewer;
    };
    score(Single::Login()->AccountIdx, pe_GameResult::Win);
    score(Single::Login()->OpponentTeamID, pe_GameResult::Lose);
    fill(*result);
    // The result must be in place before the frames run below, since IsWanted looks at nothing
    // else.
    KXPvPMgr::Instance()->Facts.pEndGame = result;
    Single::GameStep()->ChangeStepToDirect(eGameStep::EndGame);
    // Gives the screen 110 steps of the loop to open and come to rest.
    TheLoop().Steps(SettleFrames);
}

DESCRIBE(EndGameScreen)
