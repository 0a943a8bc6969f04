#pragma once
// The system's alert with two buttons. This platform has none of its own, so the shared popup shows it, in place of
// whatever that popup showed.
#include "Script/Framework/MonoSingleton.h"

class NativePopupUI : public MonoSingleton<NativePopupUI> {
public:
    void ShowNativePopup(std::string_view title, std::string_view message, Callback<> positive, Callback<> negative);

    void OnInitialize() override { SetDontDestroy(); }
};

extern template class MonoSingleton<NativePopupUI>;
