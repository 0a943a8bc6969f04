#include "Script/UI/Notices/PopupBan.h"

#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"

Answer<NoticeUI::Choice> PopupBan::ShowAsync(std::string_view id, std::string_view nickname, TimeSpan left) {
    who->SetText(Format("{0}  #{1}", nickname, id));
    countdown->Play(ServerInfo::ServerTime() + left);
    return Ask();
}

Routine<bool> PopupBan::QuitIfBanned() {
    const auto ack = ServerInfo::Instance()->m_ConnectAck;
    const TimeSpan left = ack && ack->ban_info ? ack->ban_info->updated_at - ServerInfo::ServerTime() : TimeSpan();
    if (left <= TimeSpan()) co_return false;
    co_await KXUIManager::Instance()->OpenUI<PopupBan>()->ShowYield(std::to_string(ack->account_idx),
                                                                    ack->user_info->NickName, left);
    KXUtil::Quit();
    co_return true;
}

DESCRIBE(PopupBan)
SCREEN(PopupBan, [](PopupBan& popup) { popup.ShowAsync("1042", "Marlo Pike", TimeSpan::Hours(52)); })
