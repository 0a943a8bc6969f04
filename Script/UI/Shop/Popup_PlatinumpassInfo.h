#pragma once
// Tells what the platinum pass gives, beside the looks of this season's pass.
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Shop/GoldenPassIcon.h"

class Popup_PlatinumpassInfo : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Shop/Popup_PlatinumpassInfo", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<GoldenPassIcon> GoldenPassIcon_Icon;
    FIELDS_AFTER(BaseUI, GoldenPassIcon_Icon)

    void Focus(bool isNew) override;
};
