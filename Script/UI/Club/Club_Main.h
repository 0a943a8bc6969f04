#pragma once
// The home of a club's member: the feed with chat and card requests, the members, and for officers the applicants.
// ClubInfo stands at its left while it has the focus.
#include "Script/ClientGameData/ClubGroup.h"
#include "Script/UI/Club/ClubApplyListItem.h"
#include "Script/UI/Club/ClubChatListItem_Base.h"
#include "Script/UI/Club/ClubMemberListItem.h"
#include "Script/UI/Framework/BaseUI.h"

enum class eString : int32_t;
class ClubChatListItem_Donation;
class ClubChatListItem_Gift;
class KeyedList;
class Mono_SpeechBubble;
struct OnClickLeaveClub;
namespace engine {
class InputField;
class Label;
class Toggle;
}  // namespace engine

class Club_Main : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Club/Club_Main", .IsCheckBackKey = true};

    Ref<Toggle> m_ToggleChat, m_ToggleMember, m_ToggleApply;
    Ref<SceneObject> m_GoChat, m_GoTickerApply, m_GoMemeberCount, m_GoOnlineCount, m_GoFriendlyMatch;
    Ref<KeyedList> m_TableChat, m_GridMemeber, m_GridApply;
    Ref<Label> m_LabelMemeberCount, m_LabelOnlineCount;
    Ref<InputField> m_InputChat;
    Ref<SceneObject> m_GoRequest, m_GoRequestReset, m_GoRequestEvent;
    Ref<Label> m_LabelTime, m_LabelResetPrice;
    Ref<Mono_SpeechBubble> m_Tooltip;
    FIELDS(m_ToggleChat, m_ToggleMember, m_ToggleApply, m_GoChat, m_GoTickerApply, m_GoMemeberCount, m_GoOnlineCount,
           m_GoFriendlyMatch, m_TableChat, m_GridMemeber, m_GridApply, m_LabelMemeberCount, m_LabelOnlineCount,
           m_InputChat, m_GoRequest, m_GoRequestReset, m_GoRequestEvent, m_LabelTime, m_LabelResetPrice, m_Tooltip)
    METHODS(OnToggle_Chat, OnToggle_Member, OnToggle_Apply, OnClick_ShareFriendlyMatch, OnChange_ChatMsg,
            Submit_ChatMsg, OnClick_Emoji, OnClick_CardRequest)

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;
    void Hide() override;  // opens the lobby when no other main screen is left
    void OnFrame() override { ShowRequestTime(); }

    void OnToggle_Chat();
    void OnToggle_Member();
    void OnToggle_Apply();
    void OnClick_ShareFriendlyMatch();
    void OnChange_ChatMsg();
    void Submit_ChatMsg();
    void OnClick_Emoji() { Start(SendEmoji()); }
    void OnClick_CardRequest();

private:
    void Subscribe();
    void Unsubscribe();
    void ShowPage();
    void FillPage();
    void ShowCounts();
    void SetActvieApply(PacketData::eClubRole role);
    Routine<> ShowClubJoin();
    void OnRefresh_Apply();
    void OnKick_Club(const std::string& clubName);
    void OnLeave_Club();
    void OnReconnect_Club();
    void GiveWayToRecommendations();

    // Club_Main_Chat.cpp
    static int64_t TimeOfNewestEntry();
    void InitChat();
    void OnRefresh_Chat(ClientGameData::ClubGroup::eChatRefesh refresh, int64_t seq);
    void OnClick_HideInput();
    void ReturnLostLine();
    Routine<> SendEmoji();
    void PlayNewEmojis();
    Routine<> PlayEmoji(ClientGameData::ClubGroup::Entry entry);

    // Club_Main_Members.cpp
    void InitMember();
    void InitApply();
    void OnRefresh_Member(int64_t accountIdx);  // also when one has joined or left
    void OnClickItem_Memeber(ClubMemberListItem& item, ClubMemberListItem::eEvent eventType);
    void OnClickItem_Apply(ClubApplyListItem& item, ClubApplyListItem::eEvent eventType);
    void OpenProfile(std::shared_ptr<PacketData::pd_ClubMember> member);
    void ShowTip(const SceneObject& anchor, eString text);
    void OnClick_LeaveClub(const OnClickLeaveClub& click);
    Routine<> LeaveClub();

    // Club_Main_Cards.cpp
    void ShowRequestTime();
    Routine<> RequestCards();
    Routine<> ResetRequestTime();
    void OnClickChatItem(ClubChatListItem_Base& chatListItem, ClubChatListItem_Base::eEvent eventType);
    void Donate(const ClubChatListItem_Donation& row);
    void OnDonationRefused(Network::PacketErrorCode code);
    void ClaimGift(const ClubChatListItem_Gift& row);

    int64_t mLastChatUpdateTime = 0;  // of the newest entry that the chat tab has shown, as ChatBase::Time
    std::string m_sentLine;           // until the server relays it back
    int64_t m_sentAfter = 0;          // the newest entry's time when it was sent
};
