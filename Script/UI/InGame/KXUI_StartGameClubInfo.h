#pragma once
// Introduces the two clubs before the first pitch. The match goes on by itself, or at a tap on Skip.
#include "Script/UI/InGame/IngameUI.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Two cards that come in from the sides.
class KXUIClubInfomationManager : public engine::Control {
public:
    void OnEnable() override;
    void OnFrame() override;

    Ref<SceneObject> go_myteam, go_adversaryteam;
    Ref<engine::Sprite> ClubLogoUI_My, ClubLogoUI_Adversary;
    Ref<engine::Label> label_myclub, label_adversaryclub, My_PlayerNickName, Adversary_PlayerNickName;
    FIELDS_AFTER(engine::Control, go_myteam, go_adversaryteam, ClubLogoUI_My, ClubLogoUI_Adversary, label_myclub,
                 label_adversaryclub, My_PlayerNickName, Adversary_PlayerNickName)

private:
    void Put();
    Vec3 m_vMy, m_vAdversary;  // where the template has them
    float m_fPassed = -1;      // seconds; below 0: not yet looked
};

class KXUI_StartGameClubInfo : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Ingame/Panel - StartGameClubInfo",
                                            .UIType = eUIType::Modeless};
    std::optional<bool> IsWanted() const override { return IsStep({eGameStep::StartGameClubInfo}); }
    FIELDS()
};
