#pragma once
// The shout that announces a time-out, and hides itself. No step opens it; see KXUIInGame_ReplacePlayer.
#include "Script/UI/InGame/IngameUI.h"

namespace engine {
class Tween;
}

class KXUIInGame_TimeOut : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - TimeOutAni",
                                            .UIType = eUIType::Modeless};
    bool IsPlayAni() const;

    void OpenSample() override;
    void OnEnable() override;
    void OnFrame() override;

    Ref<Tween> shout;
    FIELDS(shout)
};
