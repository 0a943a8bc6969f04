#include "Script/UI/Profile/PicBase.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/Appearance.h"
#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/UI/Notices/PopupBuySomething.h"
#include "Script/UI/Profile/ExtensionIcon.h"
#include "Script/UI/Shop/Shop_BuyPopup.h"
#include "engine/ui/Sprite.h"

using ClientGameData::GameDataManager;

namespace {

bool IsEarned(const PicBase::Row& row) { return row.ProfileRoute == "Achievement" || row.ProfileRoute == "WorldClass"; }

}  // namespace

void PicBase::Set(const Row& row, Callback<const Row&> onChoose, Callback<> onBought) {
    const auto& account = GameDataManager::StoredAnswer();
    const bool wasLocked = m_sd_Profile == &row && isLock;
    m_sd_Profile = &row;
    m_TouchAct = std::move(onChoose);
    m_refresh = std::move(onBought);
    isLock =
        std::ranges::count(account.appearance_info, row.ProfileIDN, &PacketData::pd_Appearance::appearance_idn) == 0;
    go_New->SetActive(PlayerPrefsInfo::ContainValueByAccount(NewMarksKey, std::to_string(row.ProfileIDN)));
    if (m_facebookIcon)
        m_facebookIcon->SetThumbIDN(row.ProfileIDN, ExtensionIcon::MySocialID(), account.user_info->IsModerateImage);
    else KXUtil::Set_FrameSprite(&row, sprite_img);
    if (!wasLocked || isLock) return ShowState();
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_unlock_01, &Object());
    Pulse(Call<&PicBase::ShowState>(this));
}

void PicBase::ShowState() {
    if (!isLock) ShowOwned({});
    else if (IsEarned(*m_sd_Profile)) ShowLocked(KFSLocalization::Get("Profile_Route_" + m_sd_Profile->ProfileRoute));
    else ShowPrice(m_sd_Profile->GoodsType, m_sd_Profile->GoodsValue);
}

void PicBase::SetUse(bool inUse) {
    go_Used->SetActive(inUse);
    go_Chosen->SetActive(inUse);
}

void PicBase::OnClick_Me() {
    if (!isLock) {
        Callback{m_TouchAct}(*m_sd_Profile);  // a copy: the handler may fill the tile anew
    } else if (IsEarned(*m_sd_Profile)) {
        KXUIManager::Instance()->OpenUI<PopupBuySomething>()->Open_Popup_Confirm_Appearance(*m_sd_Profile,
                                                                                            &sprite_img->Object());
    } else if (m_sd_Profile->ProfileRoute != ExtensionIcon::SocialRoute) {
        Start(Offer());
    }
}

Routine<> PicBase::Offer() {
    if (co_await KXUIManager::Instance()->OpenUI<Shop_BuyPopup>()->Set_AppearanceAsync(*m_sd_Profile))
        Callback{m_refresh}();  // a copy, as above
}

DESCRIBE(PicBase)
