#pragma once
// A notice by the umpire with a countdown, mostly about the server's maintenance.
#include "Script/UI/Notices/NoticeUI.h"

class TimerUI;
namespace engine {
class Sprite;
}

class PopupNPC : public NoticeUI {
public:
    // It survives a change of scene, during which the notice of a maintenance may come. The question doesn't.
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Popup/PopupNPC",
                                            .UIType = eUIType::DoModal,
                                            .IsDontDestroy = true,
                                            .depthGroup = SessionDepthGroup};
    enum class eReturnType { None = 0, Confirm, Cancel, Maintenance };
    void OnCreate() override;

    // `character` is a sprite's name; empty: the umpire. Without time left there is no countdown.
    void Show(std::string_view message, std::string_view character, TimeSpan left, Callback<> onConfirm);
    // Asked before a match: warns when a maintenance is near. The caller goes on unless the answer is Cancel.
    static Routine<eReturnType> CheckMaintenance();

    Ref<Sprite> umpire;
    Ref<TimerUI> countdown;
    FIELDS_AFTER(NoticeUI, umpire, countdown)

private:
    void Fill(std::string_view message, std::string_view character, TimeSpan left) const;
    void OnChangeScene(eSceneType from, eSceneType to);

    bool m_isQuestion = false;
};
