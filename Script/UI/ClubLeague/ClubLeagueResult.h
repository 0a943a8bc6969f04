#pragma once
// The finished league: its stadium, then the group from the last place to the first, then the club's new trophies and
// its chest. A tap cuts each of these short. The lobby has loaded all of it into the models before.
#include "Script/UI/Framework/BaseUI.h"

class ClubLogoUI;
class ClubName;
class ClubTrophy;
class ClubTrophyInfoController;
class Control_ClubStadiumBase;
class KeyMotion;
namespace StaticData {
struct sd_ClubLeague;
}
namespace engine {
class DrawShift;
class Label;
class Sprite;
}  // namespace engine

class ClubLeagueResult : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/ClubLeague/ClubLeague_Result", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    struct RankInfo : ScreenPart {
        Ref<DrawShift> Target;
        Ref<Sprite> Sprite_Rank;
        Ref<::ClubLogoUI> ClubLogoUI;
        Ref<::ClubName> ClubName;
        Ref<Label> Lable_VictoruPoint, Label_LeaguePoint;
        Ref<::ClubTrophy> ClubTrophy_LeaguePoint;
        Ref<SceneObject> Go_MyBG, Go_YouBG;
        FIELDS_AFTER(ScreenPart, Target, Sprite_Rank, ClubLogoUI, ClubName, Lable_VictoruPoint, Label_LeaguePoint,
                     ClubTrophy_LeaguePoint, Go_MyBG, Go_YouBG)
    };
    Ref<SceneObject> Parent_Stadium, Button_Confirm, Button_Reward, Go_Reward, Go_MyWin, Label_WarnningReward;
    Ref<Label> Label_ClubLeague, Label_MyWinCount, Label_ChangeCount;
    Ref<::ClubTrophy> ClubTrophy;
    Ref<::ClubTrophyInfoController> ClubTrophyInfoController;
    std::vector<Ref<RankInfo>> ListRankInfo;
    Ref<KeyMotion> mAnim, Go_Buttons;
    Ref<Sprite> Sprite_RewardBox;
    FIELDS(Parent_Stadium, Button_Confirm, Button_Reward, Go_Reward, Go_MyWin, Label_WarnningReward, Label_ClubLeague,
           Label_MyWinCount, Label_ChangeCount, ClubTrophy, ClubTrophyInfoController, ListRankInfo, mAnim, Go_Buttons,
           Sprite_RewardBox)
    METHODS(OnClick_Tab, OnClick_ClaimReward, OnClick_Confirm)

    // A stadium that is handed over stays the caller's, who takes it back afterwards. With none it shows its own.
    void Set(Control_ClubStadiumBase* stadium);
    Routine<> ISet(Control_ClubStadiumBase* stadium);  // ends when the screen has closed

    void OnClick_Tab() { mTab = true; }  // a tap anywhere
    void OnClick_ClaimReward() { Hide(); }
    void OnClick_Confirm() { Hide(); }
    void OutFocus(bool isHide) override;

private:
    void FillGroup(const StaticData::sd_ClubLeague& league);
    Routine<> PlaySequence();
    Routine<> WaitUnlessTapped(float seconds);
    void AnimEvent_PlaySound_Rank(size_t rank);
    void AnimEvent_Show_Button();
    void ShowMyWins();

    Ref<Control_ClubStadiumBase> mPrevStadium;  // the one that it has taken from the pool itself
    size_t mMyListIndex = 0;
    bool mTab = false;
};
