// The club home's feed and its message bar.
#include "Script/Session/NetworkGroupClub.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubChatListItem_Emoji.h"
#include "Script/UI/Club/ClubRules.h"
#include "Script/UI/Club/Club_Main.h"
#include "Script/UI/Club/Popup_ChatSelectEmoji.h"
#include "Script/UI/Kit/KeyedList.h"
#include "engine/ui/InputField.h"

using namespace ClubUI;
using ClientGameData::ClubGroup;

namespace {
bool IsMyLine(const Tcp::Club::ChatBase& entry) {
    return IsMe(entry.AccountIdx) && entry.TYPE == Tcp::Club::eChat::Chat;
}
}  // namespace

int64_t Club_Main::TimeOfNewestEntry() {
    int64_t newest = 0;
    for (const auto& entry : Joined().List_Chat) newest = std::max(newest, entry->Time);
    return newest;
}

void Club_Main::InitChat() {
    std::vector<ClubGroup::Entry> feed = Joined().List_Chat;
    std::erase_if(feed, [](const auto& entry) { return !ClubChatListItem_Base::TypeOf(*entry); });
    std::ranges::stable_sort(feed, {}, &Tcp::Club::ChatBase::Time);
    std::vector<KeyedList::Entry> rows;
    for (const auto& entry : feed) rows.push_back({entry, static_cast<size_t>(*ClubChatListItem_Base::TypeOf(*entry))});
    m_TableChat->Show(std::move(rows), [this, feed = std::move(feed)](SceneObject& row, size_t index) {
        row.Get<ClubChatListItem_Base>()->Set(feed[index], Call<&Club_Main::OnClickChatItem>(this));
    });
}

// A player who has scrolled up to read is brought back to the end only by an entry of his own.
void Club_Main::OnRefresh_Chat(ClubGroup::eChatRefesh refresh, int64_t /*seq*/) {
    if (refresh == ClubGroup::eChatRefesh::Add && IsMyLine(*Joined().List_Chat.back())) m_sentLine.clear();
    if (!m_GoChat->ActiveSelf()) return;
    const bool wasAtEnd = m_TableChat->IsAtEnd();
    InitChat();
    if (refresh != ClubGroup::eChatRefesh::Add) return;
    const ClubGroup::Entry added = Joined().List_Chat.back();
    if (wasAtEnd || IsMe(added->AccountIdx)) m_TableChat->ScrollToEnd();
    PlayNewEmojis();
}

// Also those that came while another tab was open. What the feed held when the home was opened stays still.
void Club_Main::PlayNewEmojis() {
    const int64_t seen = std::exchange(mLastChatUpdateTime, TimeOfNewestEntry());
    for (const auto& entry : Joined().List_Chat)
        if (entry->Time > seen && entry->TYPE == Tcp::Club::eChat::Emoji) Start(PlayEmoji(entry));
}

Routine<> Club_Main::PlayEmoji(ClubGroup::Entry entry) {
    co_await NextFrame();
    auto* row = m_TableChat->RowOf<ClubChatListItem_Emoji>(entry);
    if (row && row->Active()) row->PlayEmoji();
}

// ---- the message bar. What is sent enters the feed when the server relays it back.

void Club_Main::OnChange_ChatMsg() { m_InputChat->Set(ClubRules::WithoutPictographs(m_InputChat->Value()), false); }

void Club_Main::OnClick_HideInput() {
    m_InputChat->Deselect();
    m_InputChat->Set("");
}

void Club_Main::Submit_ChatMsg() {
    const std::string& msg = m_InputChat->Value();
    if (!msg.empty()) m_InputChat->Select();  // who chats types on
    if (!msg.empty() && !Network::NetworkGroupClub::Instance()->Send_Chat(msg))
        return ShowToast(eString::Club_List_Chat_Notice_Spam);  // the text stays, so that he can send it later
    m_sentLine = msg;
    m_sentAfter = TimeOfNewestEntry();
    m_InputChat->Set("");
}

// A line that was lost with the connection returns to the bar.
void Club_Main::ReturnLostLine() {
    const std::string line = std::exchange(m_sentLine, {});
    const bool hasArrived = std::ranges::any_of(
        Joined().List_Chat, [this](const auto& entry) { return IsMyLine(*entry) && entry->Time > m_sentAfter; });
    if (!line.empty() && !hasArrived && m_InputChat->Value().empty()) m_InputChat->Set(line);
}

Routine<> Club_Main::SendEmoji() {
    const int emojiId = co_await KXUIManager::Instance()->OpenUI<Popup_ChatSelectEmoji>()->Show();
    if (emojiId > 0 && !Network::NetworkGroupClub::Instance()->Send_Emoji(emojiId))
        ShowToast(eString::Club_List_Chat_Notice_Spam);
}
