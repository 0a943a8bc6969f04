#pragma once
// Beside the pitch buttons: what the pitcher's next knuckleball would gain.
#include "Script/UI/InGame/IngameUI.h"

namespace engine {
class Label;
}

class SkillBalloonUI : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Skills/Balloon",
                                            .UIType = eUIType::Modeless};
    bool IsWanted() const override;
    void OnFrame() override;
    void OpenSample() override;

    Ref<Label> gain, amount;
    FIELDS(gain, amount)
};
