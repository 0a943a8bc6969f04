#include "Script/UI/Notices/EULAPopup.h"

#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/UI/Framework/ScreenSample.h"

void EULAPopup::Focus(bool isNew) {
    NoticeUI::Focus(isNew);
    Ask(Call<&EULAPopup::Accept>(this), Call<&EULAPopup::Refuse>(this));
}

void EULAPopup::OnClick_TermOfService() { LumoSDKObject::TermOfService(); }
void EULAPopup::OnClick_PrivacyPolicy() { LumoSDKObject::PrivacyPolicy(); }

DESCRIBE(EULAPopup)
SCREEN(EULAPopup)
