#pragma once
// The strips at the top of a match: inning and score on the left; bases, count and the buttons on the right. They slide
// away where the picture tells the story alone.
#include "Script/UI/InGame/IngameUI.h"

class KXTeam;
class KXUIGameStateBar_CheatCtrl;
class KXUIMultiImgButton;
class PlayerNickName;
class UIWifiController;
namespace engine {
class Label;
class Sprite;
class TweenAlpha;
class TweenPosition;
class TweenScale;
enum class ButtonState : int32_t;
}  // namespace engine

enum class eGameStateBarButton { Option, ChangePlayer, GameSpeed };

class KXUIGameStateBar_InningCtrl : public engine::Control {
public:
    void SetInningInfo(int inning, eInning half);

    Ref<engine::Label> m_pInningInfo;
    std::vector<Ref<SceneObject>> gos_inningtype;  // top, bottom
    FIELDS_AFTER(engine::Control, m_pInningInfo, gos_inningtype)
};

class KXUIGameStateBar_TeamCtrl : public engine::Control {
public:
    void SetTeamInfo(int score, const KXTeam& team);
    void SetScoreAction(int score);  // a score that has risen jumps
    void OnEventToEndTweenScale();
    void OnEventToEndTweenAlpha();

    Ref<engine::Label> m_pScore, m_pActionScore;
    Ref<PlayerNickName> m_pName;
    Ref<SceneObject> m_pIsAttack;
    Ref<engine::Sprite> m_pColour;
    Ref<engine::TweenScale> m_pTwsScore;
    Ref<engine::TweenAlpha> m_pTwaScore;
    int m_iScore = 0;
    FIELDS_AFTER(engine::Control, m_pScore, m_pActionScore, m_pName, m_pIsAttack, m_pColour, m_pTwsScore, m_pTwaScore)
    METHODS(OnEventToEndTweenScale, OnEventToEndTweenAlpha)
};

class KXUIGameStateBar_BallCountCtrl : public engine::Control {
public:
    void SetStrike(int count) { Light(m_arrStrike, count); }
    void SetBall(int count) { Light(m_arrBall, count); }
    void SetOut(int count) { Light(m_arrOut, count); }

    std::vector<Ref<SceneObject>> m_arrOut, m_arrStrike, m_arrBall;  // lamps
    FIELDS_AFTER(engine::Control, m_arrOut, m_arrStrike, m_arrBall)

private:
    static void Light(const std::vector<Ref<SceneObject>>& lamps, int count);
};

class KXUIGameStateBar_BaseCtrl : public engine::Control {
public:
    void SetActiveToBase(eBASE base, bool taken);

    Ref<SceneObject> m_pBase1On, m_pBase2On, m_pBase3On;
    FIELDS_AFTER(engine::Control, m_pBase1On, m_pBase2On, m_pBase3On)
};

class KXUIGameStateBar_ButtonsCtrl : public engine::Control {
public:
    void SetState(eGameStateBarButton kind, engine::ButtonState state);

    Ref<KXUIMultiImgButton> m_pOption, m_pChangePlayer;
    FIELDS_AFTER(engine::Control, m_pOption, m_pChangePlayer)

    // Not called by the game itself.
    engine::ButtonState GetOptionButtonState() const;
};

class KXUIGameStateBarManager : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panel - GameStateBar",
                                            .UIType = eUIType::Modeless};
    void Present(bool shown) override { SetShow(shown ? eBOOL::Y : eBOOL::N); }
    void OpenSample() override;
    void OnFrame() override;

    void SetShow(eBOOL shown);
    void SetInformation();
    void SetInningInfo();
    void SetTeamInfo();
    void SetBallCountInfo();
    void SetBaseInfo();
    void SetButtonCtrl();
    void SetEnableButton(bool enabled);
    bool IsActive() const { return m_eIsShowType == eBOOL::Y; }
    void SetWifiInfo(float ping, bool isHome);  // seconds
    static bool ShowsSignals();                 // of both players' connections
    void OnEventToButtonOfChangePlayer();
    void OnEventToButtonOfOption();
    static bool IsCheat();  // the bar of the running match shows its developer buttons

    Ref<KXUIGameStateBar_InningCtrl> m_pInningCtrl;
    Ref<KXUIGameStateBar_TeamCtrl> m_pHomeTeamCtrl, m_pAwayTeamCtrl;
    Ref<KXUIGameStateBar_BallCountCtrl> m_pBallCountCtrl;
    Ref<KXUIGameStateBar_BaseCtrl> m_pBaseCtrl;
    Ref<KXUIGameStateBar_ButtonsCtrl> m_pButtonCtrl;
    Ref<engine::TweenPosition> m_pTween2, m_pTween3;  // slide the left and the right strip
    Ref<SceneObject> m_goBoard;                       // bases and count
    Ref<engine::Label> m_labelPitches;                // of the pitcher on the mound
    Ref<UIWifiController> m_HomeUIWifiController, m_AwayUIWifiController;
    Ref<KXUIGameStateBar_CheatCtrl> m_cheats;
    eBOOL m_eIsShowType = eBOOL::None;
    FIELDS(m_pInningCtrl, m_pHomeTeamCtrl, m_pAwayTeamCtrl, m_pBallCountCtrl, m_pBaseCtrl, m_pButtonCtrl, m_pTween2,
           m_pTween3, m_goBoard, m_labelPitches, m_HomeUIWifiController, m_AwayUIWifiController, m_cheats)
    METHODS(OnEventToButtonOfChangePlayer, OnEventToButtonOfOption)

private:
    static bool IsBoardDue();
    static bool IsButtonsDue();
    static bool HasRunner(eBASE base);
    bool IsChanged();
    std::array<int, 12> m_arrShown{};  // what the bar tells now

public:
    // Not called by the game itself.
    bool IsActiveOptionButton() const;
};
