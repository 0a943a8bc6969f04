#pragma once
// The button with which a batter arms his skill for the next swing. It also lets any touch cut his start motion short.
#include "Script/UI/InGame/IngameUI.h"

class SkillButtonUI : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Skills/Button",
                                            .UIType = eUIType::Modeless};
    bool IsWanted() const override;
    void OnCreate() override;
    void OnFrame() override;
    void OpenSample() override;
    void OnClickSkill();

    Ref<SceneObject> skill, armed, spent, locked;
    FIELDS(skill, armed, spent, locked)
    METHODS(OnClickSkill)

private:
    void OnPressAnywhere(SceneObject* object, bool begins);
};
