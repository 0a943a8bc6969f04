#include "Script/UI/Profile/Profile_ChangeName.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Data/Texts/KXUtil_Names.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Records/GameConfig.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

using namespace ClientGameData;
using Tcp::Session::Game::UserNicknameChangeAck;

namespace {

bool IsPaid() { return Model<UserInfo>().Data().bSetNickname; }

void ApplyNickname(const std::string& name, const UserNicknameChangeAck& answer) {
    if (!ServerInfo::Instance()->Check_ErrorCode(answer.error_code)) return;
    Model<UserInfo>().SetNickName(name);
    Model<Goods>().SetGoodsData(answer.result_goods, true);
    if (auto* profile = KXUIManager::Instance()->GetUI<Profile_Common>()) profile->RefreshNickName();
    EventManager::Instance().TriggerEvent(OnChangeProfileIcon());
    PopupManager::Instance()->Open_Popup_Toast(Extensions::Get(eString::Common_Popup_Type4_NicknameChange));
}

}  // namespace

eString Profile_ChangeName::Objection(std::string_view name, std::string_view present) {
    constexpr int MostLetters = 14;
    const std::string lower = Lower(name);
    if (name == present) return eString::Profile_NickName_ChangeAlready;
    if (lower.empty() || Length16(lower) > MostLetters) return eString::Common_Popup_Type1_NicknameFail;
    return KXUtil::CheckNickName(lower) ? eString::None : eString::Profile_NickName_Filter;
}

void Profile_ChangeName::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    m_Input->Set("");
    m_text->SetText(IsPaid() ? Extensions::Get(eString::Profile_NickName_ChangeUsedGem)
                             : KFSLocalization::Get("Profile_FirstNameFree"));
    m_free->Object().SetActive(!IsPaid());
    m_paid->Object().SetActive(IsPaid());
    m_paid->SetCaption(Format("{0:n0}", GameConfig::NicknameChangeCost()));
}

bool Profile_ChangeName::CheckNickName() const {
    const eString objection = Objection(m_Input->Value(), ServerInfo::Instance()->MyTeamName);
    if (objection != eString::None) PopupManager::Instance()->Open_Popup_Toast(Extensions::Get(objection));
    return objection == eString::None;
}

void Profile_ChangeName::OnClick_OK() {
    if (CheckNickName()) Send_NickName();
}

void Profile_ChangeName::OnClick_OK_UseGem() {
    if (CheckNickName() && ServerInfo::Instance()->Check_EnoughMoney(eGoodsType::GEM, GameConfig::NicknameChangeCost(),
                                                                     ServerInfo::OnLack::OfferShop))
        Send_NickName();
}

void Profile_ChangeName::Send_NickName() {
    Tcp::Session::Game::UserNicknameChange request;
    request.cash_change = IsPaid();
    request.change_nickname = m_Input->Value();
    Hide();
    ServerInfo::C2S_SendSession(request, {.apply = std::bind_front(ApplyNickname, request.change_nickname)});
}

DESCRIBE(Profile_ChangeName)
SCREEN(Profile_ChangeName)
