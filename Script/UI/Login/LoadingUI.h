#pragma once
// Covers the loading of a match and presents the opponent: his name, his nine batters, and the best of them with his
// card and first skill.
#include "Script/UI/Framework/BaseUI.h"

class Control_PlayerCard;
class KXPlayerInfo;
class PlayerNickName;
struct TeamData;
namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine

class LoadingUI : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/LoadingUI", .UIType = eUIType::Modeless, .IsDontDestroy = true, .depthGroup = 1000};

    // One row of the line-up, with the looks Normal and Best.
    struct StartingLineupItem : ScreenPart {
        Ref<Label> label_position, label_name, label_avg;
        Ref<Sprite> sprite_backforgrade, bases;
        FIELDS_AFTER(ScreenPart, label_position, label_name, label_avg, sprite_backforgrade, bases)
    };

    void Set_ProgressBarValue(float value);  // 0 to 1
    void DestoryLoadingUI() { Hide(); }

    void Focus(bool isNew) override;
    void Hide() override;

    Ref<ProgressBar> m_UIProgressBar;
    Ref<Sprite> texture_skillicon, coach;
    Ref<Label> label_AdversaryTeamName, label_bestplayerskillname, label_bestplayerskill;
    Ref<PlayerNickName> m_adversaryTeamName;
    std::vector<Ref<StartingLineupItem>> arr_StartingLineupItem;
    Ref<SceneObject> PlayerCardPos, skillPanel, versus;
    FIELDS(m_UIProgressBar, texture_skillicon, coach, label_AdversaryTeamName, label_bestplayerskillname,
           label_bestplayerskill, m_adversaryTeamName, arr_StartingLineupItem, PlayerCardPos, skillPanel, versus)

private:
    void ShowNobody();
    void ShowName(const TeamData& team);
    void ShowCoach(const TeamData& team);
    std::shared_ptr<KXPlayerInfo> ShowLineUp(const TeamData& team);  // answers the best batter
    void ShowSkill(const KXPlayerInfo& batter);

    Ref<Control_PlayerCard> mControl_PlayerCard;
};
