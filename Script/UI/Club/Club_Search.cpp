/*
 * Turns typed text into a list of players and lets the user open one of them to invite him. Text
 * that reads as a tag goes to SearchByTag, other text to a search by name, and both answers end in
 * ShowResult, which replaces mListSearchedUser and draws it. A tap on a row runs OfferInvitation,
 * which takes the invited player out of that same list. Focus and OutFocus bracket the time in
 * which the screen listens for the player's removal from his club.
 */
#include "Script/UI/Club/Club_Search.h"

#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/Club_Recommand.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/InputField.h"

using namespace ClubUI;
using namespace PacketData;
namespace Game = Tcp::Session::Game;

// A new screen starts empty, while one that regains the focus keeps its text and result. The
// handler is added at each focus, and OutFocus is its counterpart.
void Club_Search::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (isNew) {
        OnClick_X();
        ShowResult({}, eString::None);
    }
    Relations().AddHandler_KickClub(Call<&Club_Search::OnKick_Club>(this));
}

void Club_Search::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    GameDataManager::RemoveOwner(this);
}

// Without a club there is nobody to invite for, so the screen for players without a club takes
// this one's place.
void Club_Search::OnKick_Club(const std::string& /*clubName*/) {
    Hide();
    KXUIManager::Instance()->OpenUI<Club_Recommand>();
}

// ---- searching

void Club_Search::OnClick_X() {
    m_InputSearch->Deselect();
    m_InputSearch->Set("");
}

void Club_Search::OnClick_Search() {
    const std::string& typed = m_InputSearch->Value();
    // An empty input sends nothing and shows the present list again from its start. The list is
    // passed by value, so it is copied before ShowResult moves it back into the member.
    if (typed.empty()) return ShowResult(mListSearchedUser, eString::None);
    if (const auto uid = pd_Common::GetTypedUID(typed)) return SearchByTag(*uid);
    Game::ClubUserSearch request;
    request.nickname = typed;
    const auto show = [this](const Game::ClubUserSearchAck& answer) {
        ShowResult(answer.users, eString::Club_Invite_List_Info_Nosearch);
    };
    SendOnce(request, {.owner = this, .show = show});
}

void Club_Search::SearchByTag(int64_t uid) {
    // A number below 1 gets the same notice as a tag that nobody has, but without a request.
    if (uid < 1) return ShowResult({}, eString::Club_Invite_Notice_Tag);
    Game::ClubUserSearchTag request;
    request.account_idx = uid;
    const auto show = [this](const Game::ClubUserSearchTagAck& answer) {
        if (!answer.user) return ShowResult({}, eString::Club_Invite_Notice_Tag);
        if (answer.user->club_idx > 0) return ShowResult({}, eString::Club_Invite_Notice_AlreadyClub);
        ShowResult({answer.user}, eString::None);
    };
    SendOnce(request, {.owner = this, .show = show});
}

// For a fresh result: the list goes back to its start and its rows enter anew. ShowUsers alone
// does neither, which suits the removal of a single row.
void Club_Search::ShowResult(std::vector<User> users, eString whenNone) {
    mListSearchedUser = std::move(users);
    ShowUsers(whenNone);
    m_Users->ScrollToStart();
    m_Users->EnterAgain();
}

void Club_Search::ShowUsers(eString whenNone) {
    m_LabelNotFound->SetText(Extensions::Get(whenNone));
    Write(m_LabelSearchCount, static_cast<int>(mListSearchedUser.size()));
    m_Users->Show<ClubMemberListItem>(mListSearchedUser,
                                      [this](ClubMemberListItem& row, const User& user, size_t /*index*/) {
                                          row.Set_Search(user, Call<&Club_Search::OnClickItem_SearchUser>(this));
                                      });
}

// ---- inviting

void Club_Search::OnClickItem_SearchUser(ClubMemberListItem& row, ClubMemberListItem::eEvent /*event*/) {
    if (!ServerInfo::IsWaiting()) Start(OfferInvitation(row.GetUserInfo<pd_AnyMember>()));
}

// The profile screen sends the invitation.
Routine<> Club_Search::OfferInvitation(User user) {
    // `user` is held by value, so the record outlives the waits below even if another search
    // replaces the list meanwhile.
    Game::OpponentInfo request;
    request.opponent_idx = user->account_idx;
    const auto answer = co_await ServerInfo::IC2S_Send(request);
    if (!answer) co_return;
    const auto done = co_await KXUIManager::Instance()->OpenUI<Profile_Common>()->Set_User(*answer, user->account_idx);
    if (done != Profile_Common::eConfirm::InviteClub) co_return;
    // This compares pointers, not players. If a later search has replaced the list, nothing is
    // erased and the new result stays whole.
    std::erase(mListSearchedUser, user);
    ShowUsers(eString::Club_Invite_List_Info_Nosearch);
}

DESCRIBE(Club_Search)
