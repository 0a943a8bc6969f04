#include "Script/UI/Profile/ExtensionIcon.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Login/FacebookPlatform.h"
#include "Script/Platform/PlatformManager.h"
#include "engine/render/Texture.h"
#include "engine/ui/Sprite.h"

using ClientGameData::GameDataManager;
using ClientGameData::Model;

namespace {

struct DownloadedPictures {
    OrderedMap<std::string, std::shared_ptr<const Texture>> m_dicFacebookTex;  // by the user's id
};
auto& Downloaded() { return Runtime::Current().Service<DownloadedPictures>().m_dicFacebookTex; }

const StaticData::sd_Appearance* RowOf(int id) { return TableOf<ProfileTable>().Get_ProfileData(id); }

}  // namespace

std::string ExtensionIcon::MySocialID() {
    for (const auto& link : GameDataManager::StoredAnswer().activated_platform)
        if (link->platform == PacketData::LoginPlatform::Facebook) return link->platform_id;
    return {};
}

void ExtensionIcon::Set(int pictureID, int frameID, const std::string& socialID, bool moderated) {
    SetThumbIDN(pictureID, socialID, moderated);
    SetFrameIDN(frameID);
}

void ExtensionIcon::Set_Me() {
    const PacketData::pd_UserInfo& user = Model<ClientGameData::UserInfo>().Data();
    Set(user.UseThumbIDN, user.UseFrameIDN, MySocialID(), user.IsModerateImage);
}

bool ExtensionIcon::SetThumbIDN(int pictureID, const std::string& socialID, bool moderated) {
    const StaticData::sd_Appearance* row = RowOf(pictureID);
    const bool isSocial = row && row->ProfileRoute == SocialRoute;
    facebookID.clear();
    sprite_playerimage->Object().SetActive(row && !isSocial);
    m_icon->Object().SetActive(isSocial);
    if (isSocial) SetFaceIcon(socialID, moderated);
    else if (row) sprite_playerimage->sprite = row->ProfileName;
    return row != nullptr;
}

void ExtensionIcon::SetFrameIDN(int frameID) {
    const StaticData::sd_Appearance* row = RowOf(frameID);
    sprite_frame->Object().SetActive(row != nullptr);
    KXUtil::Set_FrameSprite(row, sprite_frame);
}

void ExtensionIcon::SetFaceIcon(const std::string& socialID, bool moderated) {
    facebookID = moderated ? "" : socialID;
    m_icon->texture = Texture::FromContent(moderated ? m_moderatedTexture : m_defaultTexture);
    if (facebookID.empty()) return;
    if (const auto* known = Downloaded().Find(socialID)) {
        m_icon->texture = *known;
    } else if (auto* network = Platform::PlatformManager::Find<Platform::FacebookPlatform>()) {
        network->GetUserPic(socialID, {this, "OnDownloaded", [this, socialID](std::shared_ptr<Texture> picture) {
                                           OnDownloaded(socialID, picture);
                                       }});
    }
}

// A row of a list may show another user by the time the picture arrives.
void ExtensionIcon::OnDownloaded(const std::string& socialID, const std::shared_ptr<Texture>& picture) {
    if (!picture) return;
    Downloaded().Set(socialID, picture);
    if (socialID == facebookID) m_icon->texture = picture;
}

void ExtensionIcon::SetDefault() {
    sprite_playerimage->Object().SetActive(false);
    m_icon->Object().SetActive(true);
    SetFaceIcon({}, false);
}

DESCRIBE(ExtensionIcon)
