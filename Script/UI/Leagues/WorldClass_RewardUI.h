#pragma once
// One item of a world-ranking reward: a stadium, a frame or a badge, with its name.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

namespace StaticData {
struct sd_WorldClassRankRewardInfo;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class WorldClass_RewardUI : public ScreenPart {
public:
    using Reward = StaticData::sd_WorldClassRankRewardInfo;
    using Slots = std::vector<Ref<WorldClass_RewardUI>>;

    // Shows an item of the reward in each slot and hides the slots beyond its items; all, without a reward.
    static void SetAll(const Slots& slots, const Reward* reward, bool tellsNextSeason);
    static std::string WithNextSeason(std::string_view name);  // adds a line that says how long the item is kept

    void Set(const Reward& reward, size_t index, bool tellsNextSeason);
    const std::string& Name() const { return m_name; }
    Vec3 BubblePosition() const;

    void OnClick_Slot() { onClick(*this); }
    Callback<WorldClass_RewardUI&> onClick;

    Ref<Sprite> picture;
    Ref<Label> Label_Name;
    FIELDS_AFTER(ScreenPart, picture, Label_Name)
    METHODS(OnClick_Slot)

private:
    std::string m_name;
};
