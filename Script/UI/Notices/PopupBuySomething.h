#pragma once
// Confirms a purchase for goods, or tells how a picture or frame is earned that can't be bought.
#include "Script/UI/Notices/NoticeUI.h"

namespace engine {
class Sprite;
}
namespace StaticData {
struct sd_Appearance;
}

class PopupBuySomething : public NoticeUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Popup/PopupBuySomething", .UIType = eUIType::Modeless};

    void Open_Popup_Buy_OnlyMessage(eGoodsType goods, int64_t price, std::string_view heading, std::string_view message,
                                    Callback<> ok, Callback<> cancel = {});
    void Open_Popup_Confirm_Appearance(const StaticData::sd_Appearance& appearance, const SceneObject* image,
                                       Callback<> ok = {});  // shows a copy of the image

    Ref<Sprite> umpire, goodsIcon;
    Ref<SceneObject> imagePlace;
    FIELDS_AFTER(NoticeUI, umpire, goodsIcon, imagePlace)

private:
    void OnBackKey() override { OnClick_Other(); }
    void ShowImage(const SceneObject* image);

    Ref<SceneObject> m_image;
};
