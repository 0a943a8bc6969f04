#pragma once
// One player's half of the match's stat panel: his skill, lit while it helps, and two drawers with what it does and
// with his stats.
#include "engine/ui/Control.h"

class InfoDrawer;
class KXPlayerInfo;
class StatCell;
namespace engine {
class Label;
class Sprite;
class TextureWidget;
}  // namespace engine

class SkillInfoSide : public engine::Control {
public:
    Ref<SceneObject> skill, marker, arrowDown;
    Ref<TextureWidget> icon;
    Ref<Label> skillName, description, level;
    Ref<Sprite> grade, role;
    Ref<InfoDrawer> skillDrawer, statDrawer;
    std::vector<Ref<StatCell>> stats;
    FIELDS_AFTER(engine::Control, skill, marker, arrowDown, icon, skillName, description, level, grade, role,
                 skillDrawer, statDrawer, stats)
    METHODS(ToggleSkill, ToggleStats)

    void SetPlayer(const KXPlayerInfo& info, bool isBatter);  // all but his stats
    void SetMarker(const KXPlayerInfo& info) const;
    void ToggleSkill();
    void ToggleStats();
    void OpenStatsBelow();  // under the skill, and not beside the score

    void OnFrame() override;

private:
    void SetSkill(const KXPlayerInfo& info) const;

    int64_t m_shownPlayer = 0;
    std::optional<Vec3> m_skillDrawerAt;  // while the stats, which open above it, are shut
};
