#include "Script/UI/Club/ClubChatListItem_Chat.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Strip.h"

using PacketData::pd_Common;

// The age that it shows goes on, but not every second: each change may move the bubble's edge.
void ClubChatListItem_Chat::OnFrame() {
    constexpr float Step = 10;  // seconds
    if ((m_shownFor += Time().UnscaledDelta()) >= Step) Refresh();
}

void ClubChatListItem_Chat::Refresh() {
    m_shownFor = 0;
    const auto line = GetInfo<Tcp::Club::Chat>();
    m_SpriteBack->Object().Get<StateLooks>()->Set(m_IsMe ? "Own" : "Normal");
    ShowSender(*m_NickNameChat, OwnName::AsMe);
    const TimeSpan age = std::max(ServerTime() - pd_Common::GetDateTime(line->Time, false), TimeSpan());
    const std::string ageText = KXUtil::GetTimeSpanTwoByLocal(age);
    m_LabelRole->SetText(Format("{0}{1}", ageText.empty() ? "" : Format("{0} /", ageText),
                                KFSLocalization::GetClubRoleName(line->ClubRole)));
    m_LabelChat->SetText(line->Msg);
    m_Heading->Arrange();

    constexpr int BottomMargin = 10;
    const Insets& margins = m_LabelChat->stretch;
    const int width = std::max(m_LabelChat->Width(), m_Heading->Object().Get<Widget>()->Width());
    const int height = ToInt(*margins.top) + m_LabelChat->Height() + BottomMargin;
    Object().Get<Widget>()->SetHeight(height);
    m_SpriteBack->stretch.left = m_IsMe ? std::nullopt : std::optional(0.0f);
    m_SpriteBack->stretch.right = m_IsMe ? std::optional(0.0f) : std::nullopt;
    m_SpriteBack->SetSize(width + 2 * ToInt(*margins.left), height);
    m_SpriteBack->Stretch();
}

DESCRIBE(ClubChatListItem_Chat)
