#include "Script/UI/Club/ClubChatListItem_Noti.h"

#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Widgets/ComplexWidget.h"
#include "Script/UI/Widgets/WidgetLayoutGroup.h"

using namespace ClubUI;
using namespace Tcp::Club;

namespace {

using Name = ComplexWidget::ComplexString;
struct Notice {
    eString text = eString::None;
    std::vector<Name> names = {};
};

// A member by his present name; one who has left by the name that the notice carries.
Name CreateComplexString(int64_t accountIdx, std::string_view nameText) {
    const auto member = Joined().GetNickName(accountIdx);
    if (member.nickName.empty()) return {nameText, IsMe(accountIdx)};
    return {member.nickName, member.isGoldenPass, static_cast<int>(member.prevRank), IsMe(accountIdx)};
}

Notice NoticeOf(const ChatBase& entry) {
    const Name actor = CreateComplexString(entry.AccountIdx, entry.NickName);
    if (const auto* left = dynamic_cast<const LeaveNoti*>(&entry)) {
        const Name leaver = CreateComplexString(left->LeaveUserAccountIdx, left->LeaveUserNickname);
        if (entry.TYPE == eChat::Noti_Kicked) return {eString::Club_List_Chat_Msg_Kick, {leaver, actor}};
        if (entry.TYPE == eChat::Noti_Leave) return {eString::Club_List_Chat_Msg_Left, {leaver}};
    }
    if (const auto* change = dynamic_cast<const RoleNoti*>(&entry)) {
        const Name target = CreateComplexString(change->OpponentAccountIdx, change->OpponentUserNickName);
        if (entry.TYPE == eChat::Noti_Promote) return {eString::Club_List_Chat_Msg_Promoted, {target}};
        if (entry.TYPE == eChat::Noti_Demote) return {eString::Club_List_Chat_Msg_demoted, {actor, target}};
    }
    if (const auto* founded = dynamic_cast<const CreateNoti*>(&entry))
        return {eString::Club_List_Chat_Msg_Create, {Name(founded->ClubName, false, INT32_MAX, false)}};
    if (entry.TYPE == eChat::Noti_Join) return {eString::Club_List_Chat_Msg_Join, {actor}};
    if (entry.TYPE == eChat::Noti_LeaderChange) return {eString::Club_List_Chat_Msg_Leaderchange, {actor}};
    return {};
}

}  // namespace

void ClubChatListItem_Noti::Refresh() {
    constexpr float Margin = 20;
    const Notice notice = NoticeOf(*mInfo);
    m_ComplexWidget->Place().SetLocalScale({1, 1, 1});
    m_ComplexWidget->Set_Noti(Extensions::Get(notice.text), notice.names);
    m_ComplexWidget->line->Reposition();
    const float length = WidgetBounds(m_ComplexWidget->line->Object(), &Object()).Size().x + 2 * Margin;
    const float scale = std::min(static_cast<float>(Object().Get<Widget>()->Width()) / length, 1.0f);
    m_ComplexWidget->Place().SetLocalScale({scale, scale, 1});
    m_Pill->Object().SetActive(notice.text != eString::None);
    m_Pill->SetWidth(ToInt(length * scale));
}

DESCRIBE(ClubChatListItem_Noti)
