#pragma once
// Offers the package of the running uniform promotion.
#include "Script/UI/Framework/BaseUI.h"

class PopupUniformPromotion_Info;
namespace PacketData {
struct pd_ShopPackageItemInfo;
}

class PopupUniformPromotion : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/UniformPopup", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<SceneObject> m_sheet;
    FIELDS_AFTER(BaseUI, m_sheet)

    static bool IsDue();  // for opening by itself: it has not been shown for two days

    void Show(const PacketData::pd_ShopPackageItemInfo& entry);
    Routine<> Show_Coroutine(const PacketData::pd_ShopPackageItemInfo& entry);  // ends when it has closed

private:
    void OnOfferEnded();

    Ref<PopupUniformPromotion_Info> UniformInfoUI;
};
