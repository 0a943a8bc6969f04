#include "Script/UI/Notices/Spare/NativePopupUI.h"

#include "Script/UI/Framework/PopupManager.h"

void NativePopupUI::ShowNativePopup(std::string_view title, std::string_view message, Callback<> positive,
                                    Callback<> negative) {
    PopupManager::Instance()->Open_ForcePopup(PopupType::Type2_TwoBtn, title, message, std::move(positive),
                                              std::move(negative));
}

template class MonoSingleton<NativePopupUI>;
