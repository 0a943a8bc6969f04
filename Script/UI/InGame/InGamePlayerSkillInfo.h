#pragma once
// The skills of pitcher and batter, beside their names: lit while they help. Who has none shows none.
#include "Script/UI/InGame/IngameUI.h"

class KXActor;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class InGamePlayerSkillInfo : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Skill",
                                            .UIType = eUIType::Modeless};
    std::optional<bool> IsWanted() const override;
    void OnEnable() override { m_iUntil = 0; }
    void OnFrame() override;
    void Set();

    // The visitors' first, then the hosts'.
    std::vector<Ref<SceneObject>> arrView;
    std::vector<Ref<engine::Sprite>> textures_skill;
    std::vector<Ref<engine::Label>> labels_skill;
    FIELDS(arrView, textures_skill, labels_skill)

private:
    void SetSkill(size_t iSide, const KXActor* pActor);
    int m_iUntil = 0;  // frames to the next look
};
