#pragma once
// A picture or a frame in the picker. A tap chooses an owned one, and offers a locked one or tells how it is earned.
#include "Script/UI/Profile/AppearanceTile.h"

class ExtensionIcon;
namespace StaticData {
struct sd_Appearance;
}

class PicBase : public AppearanceTile {
public:
    static constexpr std::string_view NewMarksKey = "ALRAM_FRAME_ICON_{0}";  // the account's list of unseen ones
    using Row = StaticData::sd_Appearance;

    Ref<ExtensionIcon> m_facebookIcon;  // shows the picture; none on a frame's tile
    FIELDS_AFTER(AppearanceTile, m_facebookIcon)

    void Set(const Row& row, Callback<const Row&> onChoose, Callback<> onBought);
    void SetUse(bool inUse);
    const Row* Shown() const { return m_sd_Profile; }
    void OnClick_Me() override;

private:
    void ShowState();
    Routine<> Offer();

    const Row* m_sd_Profile = nullptr;
    Callback<const Row&> m_TouchAct;
    Callback<> m_refresh;
    bool isLock = false;
};
