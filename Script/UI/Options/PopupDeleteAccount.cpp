#include "Script/UI/Options/PopupDeleteAccount.h"

#include "Script/ClientGameData/AccountInfo.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Login/SNSLoginManager.h"
#include "Script/Session/KXUtil_Exit.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "engine/ui/Touches.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;

namespace {

struct Step {
    std::string_view textName;
    eString main, other = eString::None;
};
constexpr Step Steps[] = {  // by eType
    {"Step1", eString::Lobby_DeleteUser_Step1_Bt1, eString::Lobby_DeleteUser_Step1_Bt2},
    {"Step2", eString::Lobby_DeleteUser_Step2_Bt1, eString::Lobby_DeleteUser_Step2_Bt2},
    {"Ing", eString::None},
    {"ByeBye", eString::Common_BT_Exit},
    {"Indelete", eString::Common_BT_Exit}};

void StoreDeletion(const AccountDeleteAck& answer) {
    const auto stored = ServerInfo::Instance()->m_ConnectAck;
    if (!answer.request_success || !stored) return;
    AccountInfo& model = Model<AccountInfo>();
    model.account_deleted_reserve = stored->account_deleted_reserve = true;
    model.account_deleted_at = stored->account_deleted_at = answer.deleted_at;
    SNSLoginManager::Instance()->RevokeSignInWithApple({});
}

}  // namespace

void PopupDeleteAccount::Show(eType step) {
    m_step = step;
    const Step& shown = Steps[static_cast<size_t>(step)];
    SetTexts(KFSLocalization::Get(Format("Lobby_DeleteUser_{0}_Title", shown.textName)),
             KFSLocalization::Get(Format("Lobby_DeleteUser_{0}_Desc", shown.textName)));
    SetButtons(Extensions::Get(shown.main), Extensions::Get(shown.other));
    main->Object().SetActive(shown.main != eString::None);
    TheTouches().ForgetClick();  // a double click must not answer both questions
}

bool PopupDeleteAccount::Check_DeleteAccoaunt() {
    if (Model<AccountInfo>().GetAccountState() != AccountInfo::eAccountState::Deledted) return false;
    KXUIManager::Instance()->OpenUI<PopupDeleteAccount>()->Show_ByeBye();
    return true;
}

void PopupDeleteAccount::OnClick_Keep() { m_step >= eType::ByeBye ? KXUtil::Quit() : Hide(); }

void PopupDeleteAccount::OnClick_Delete() {
    if (m_step == eType::Step1) return Show(eType::Step2);
    if (m_step == eType::Step2) Start(Delete());
}

Routine<> PopupDeleteAccount::Delete() {
    Show(eType::Ing);
    const auto answer = co_await ServerInfo::IC2S_Send(AccountDelete(), StoreDeletion);
    if (answer && answer->request_success) co_return Show_ByeBye();
    if (answer)
        PopupManager::Instance()->Open_PopupLocalization(PopupType::Type1_OneBtn, eString::Common_Notice_Title,
                                                         answer->exist_platforms.empty()
                                                             ? eString::Lobby_DeleteUser_Noti_Clubdeletion
                                                             : eString::Lobby_DeleteUser_Noti_Facedeletion);
    Hide();
}

DESCRIBE(PopupDeleteAccount)
SCREEN(PopupDeleteAccount, [](PopupDeleteAccount& popup) { popup.Show(PopupDeleteAccount::eType::Step1); })
SCREEN_STATE(PopupDeleteAccount, inDelete,
             [](PopupDeleteAccount& popup) { popup.Show(PopupDeleteAccount::eType::InDelete); })
