#pragma once
// The picker of the player's picture and frame. The choice counts only with OK. Call Show after opening it.
#include "Script/UI/Framework/BaseUI.h"

class ExtensionIcon;
class ListBox;
namespace StaticData {
struct sd_Appearance;
}

class Profile_SetInfoPhoto : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Profile/Set_InfoPhoto", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void Show();
    void OnClick_OK();

    void OutFocus(bool isHide) override;

    Ref<ListBox> m_pictures, m_frames;
    Ref<ExtensionIcon> m_preview;
    FIELDS(m_pictures, m_frames, m_preview)
    METHODS(OnClick_OK)

private:
    void Refresh_PhotoAndFrame();
    void Choose(const StaticData::sd_Appearance& row);

    int m_CurThumb = 0, m_CurFrame = 0;  // the chosen ones' ids
};
