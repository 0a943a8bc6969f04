#pragma once
// Celebrates the promotion to a higher league with that league's stadium. Only a touch closes it.
#include "Script/UI/Framework/BaseUI.h"

class PvPLeague_Stadium;
namespace engine {
class Label;
class Tween;
}  // namespace engine

class PvpLeague_Up : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Pvp/PvpLeague_Up", .UIType = eUIType::Modeless, .HoldsBackKey = true};

    // The stadium stays the caller's: `after` is where he takes it back, with PvPLeague_Stadium::MoveTo.
    void Set(int tier, PvPLeague_Stadium& stadium, Callback<> after);
    void OnClick_Touch();

    Ref<Tween> m_Animator;  // fades the popup out; it ends when that has
    Ref<Label> label_league, label_prevChestLeague, label_nowChestLeague;
    Ref<SceneObject> go_ChestInfo, go_UpperLeagueTalkBox, go_UpperLeagueDesc, tf_StadiumParent;
    FIELDS(m_Animator, label_league, label_prevChestLeague, label_nowChestLeague, go_ChestInfo, go_UpperLeagueTalkBox,
           go_UpperLeagueDesc, tf_StadiumParent)
    METHODS(OnClick_Touch, End)

private:
    void End();

    Callback<> Act_After;
};
