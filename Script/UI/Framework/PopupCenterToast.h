#pragma once
// A toast in the middle of the screen, independent of the shared popup.
#include "Script/UI/Framework/BaseUI.h"

class Toast;

class PopupCenterToast : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Popup/PopupCenterToast",
                                            .UIType = eUIType::DoModal,
                                            .IsDontDestroy = true,
                                            .depthGroup = 1600};
    void Set(std::string_view text);  // shows it for 3 seconds from now

    Ref<Toast> toast;
    FIELDS(toast)
};
