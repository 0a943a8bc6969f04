#include "Script/UI/Profile/Profile_SetInfoPhoto.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Platform/Login/SNSLoginManager.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Profile/ExtensionIcon.h"
#include "Script/UI/Profile/PicBase.h"
#include "Script/UI/Profile/Profile_Common.h"

using namespace ClientGameData;
using Row = StaticData::sd_Appearance;

namespace {

PacketData::pd_UserInfo& Me() { return Model<UserInfo>().Data(); }

// The player's own picture comes first, and only while the account is linked.
std::vector<const Row*> RowsOf(bool wantsPictures) {
    std::vector<const Row*> rows;
    for (const Row& row : TableOf<ProfileTable>().Get_ProfileInfoList()) {
        if ((row.ProfileType == pe_ItemType::Icon) != wantsPictures) continue;
        if (row.ProfileRoute != ExtensionIcon::SocialRoute) rows.push_back(&row);
        else if (SNSLoginManager::Instance()->IsLoginFacebook()) rows.insert(rows.begin(), &row);
    }
    return rows;
}

}  // namespace

void Profile_SetInfoPhoto::Show() {
    m_CurThumb = Me().UseThumbIDN;
    m_CurFrame =
        TableOf<ProfileTable>().Get_ProfileData(Me().UseFrameIDN) ? Me().UseFrameIDN : ProfileTable::PlainFrame;
    Refresh_PhotoAndFrame();
    m_pictures->ScrollToStart();
    m_frames->ScrollToStart();
}

void Profile_SetInfoPhoto::Refresh_PhotoAndFrame() {
    for (ListBox* list : {m_pictures.Get(), m_frames.Get()}) {
        const std::vector<const Row*> rows = RowsOf(list == m_pictures.Get());
        list->Fill<PicBase>(rows.size(), [&](PicBase& tile, size_t i) {
            tile.Set(*rows[i], Call<&Profile_SetInfoPhoto::Choose>(this),
                     Call<&Profile_SetInfoPhoto::Refresh_PhotoAndFrame>(this));
            tile.SetUse(rows[i]->ProfileIDN == m_CurThumb || rows[i]->ProfileIDN == m_CurFrame);
        });
    }
    m_preview->Set(m_CurThumb, m_CurFrame, ExtensionIcon::MySocialID(), Me().IsModerateImage);
}

void Profile_SetInfoPhoto::Choose(const Row& row) {
    (row.ProfileType == pe_ItemType::Icon ? m_CurThumb : m_CurFrame) = row.ProfileIDN;
    Refresh_PhotoAndFrame();
}

void Profile_SetInfoPhoto::OnClick_OK() {
    if (m_CurFrame != Me().UseFrameIDN) {
        Tcp::Session::Game::UserFrameChange request;
        request.frame_idn = Me().UseFrameIDN = m_CurFrame;
        const auto apply = [id = m_CurFrame](const auto&) { Me().UseFrameIDN = id; };  // a reconnection resets it
        ServerInfo::C2S_Send(request, {.apply = apply});
    }
    if (m_CurThumb != Me().UseThumbIDN) {
        Tcp::Session::Game::UserIconChange request;
        request.icon_idn = Me().UseThumbIDN = m_CurThumb;
        ServerInfo::C2S_Send(request);
    }
    if (auto* profile = KXUIManager::Instance()->GetUI<Profile_Common>()) profile->RefreshFrameAndIcon();
    EventManager::Instance().TriggerEvent(OnChangeProfileIcon());
    Hide();
}

void Profile_SetInfoPhoto::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    if (!PlayerPrefsInfo::DeleteKeyByAccount(PicBase::NewMarksKey)) return;
    if (auto* profile = KXUIManager::Instance()->GetUI<Profile_Common>()) profile->RefreshAlram();
}

DESCRIBE(Profile_SetInfoPhoto)
SCREEN(Profile_SetInfoPhoto, [](Profile_SetInfoPhoto& picker) { picker.Show(); })
