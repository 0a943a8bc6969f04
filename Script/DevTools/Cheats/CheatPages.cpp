// The pages of the cheat panel. None of them restores what it has changed.
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/DevTools/Cheats/KXUI_BtnMessage.h"
#include "Script/DevTools/Tools/KXCtrlGameState.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextList.h"

namespace {

// To a multiple of the step; halves go to even.
float Rounded(float value, float step) { return std::nearbyint(value / step) / std::nearbyint(1 / step); }

}  // namespace

// A page tells what was last done on it.
class CheatPage : public Control {
public:
    Ref<Label> m_pDescription;
    FIELDS_AFTER(Control, m_pDescription)
    void OnEventToClose() { Object().SetActive(false); }

protected:
    template<class... A> void Tell(std::string_view text, const A&... values) {
        m_pDescription->SetText(Format(text, values...));
    }
};

class KXCheatUI_BallBound : public CheatPage {
public:
    FIELDS_AFTER(CheatPage)
    METHODS(OnEventToSet, OnEventToClose)

    void OnStart() override { Tell("볼 바운드 설정!!"); }

    void OnEventToSet(int preset) {  // 1 to 5
        HardValueTable* balance = MatchCheats::Balance();
        if (!balance) return;
        HardValueTable& b = *balance;
        const std::array presets = {
            std::tie(b.f_FenseDecrease_Set1, b.l_CollDescreaseGap_Set1, b.l_CollDecreaseSpeed_Set1),
            std::tie(b.f_FenseDecrease_Set2, b.l_CollDescreaseGap_Set2, b.l_CollDecreaseSpeed_Set2),
            std::tie(b.f_FenseDecrease_Set3, b.l_CollDescreaseGap_Set3, b.l_CollDecreaseSpeed_Set3),
            std::tie(b.f_FenseDecrease_Set4, b.l_CollDescreaseGap_Set4, b.l_CollDecreaseSpeed_Set4),
            std::tie(b.f_FenseDecrease_Set5, b.l_CollDescreaseGap_Set5, b.l_CollDecreaseSpeed_Set5),
        };
        std::tie(b.f_FenseDecrease, b.l_CollDescreaseGap, b.l_CollDecreaseSpeed) =
            presets.at(static_cast<size_t>(preset - 1));
        Tell("{0}번 볼 바운드 설정!!(FenseValue : {1})", preset, b.f_FenseDecrease);
    }
};

class KXCheatUI_CtrlFrame : public CheatPage {
public:
    FIELDS_AFTER(CheatPage)
    METHODS(OnUIEventUp, OnUIEventDown, OnUIEventSet, OnEventToClose)

    void OnEnable() override { Tell("Frame : {0}", Single::Global()->GetFrameRate()); }
    void OnUIEventUp() { OnUIEventSet(Single::Global()->GetFrameRate() + 1); }
    void OnUIEventDown() { OnUIEventSet(Single::Global()->GetFrameRate() - 1); }
    void OnUIEventSet(int rate) {
        Single::Global()->SetFrameRate(Clamp(rate, 0, KXGlobalKXT::FullFrameRate));
        OnEnable();
    }
};

// Edits the fields of the console's KXCtrlGameState.
class KXCheatUI_GameState : public CheatPage {
public:
    FIELDS_AFTER(CheatPage)
    METHODS(OnEventToStaticCount, OnEventToAIHitting, OnEventToUserTeamStatUp, OnEventToUserTeamStatDown,
            OnEventToOppoTeamStatUp, OnEventToOppoTeamStatDown, OnEventToUserTeamAILevel, OnEventToOppoTeamAILevel,
            OnEventToClose)

    void OnStart() override { Tell("게임상태 설정 치트메뉴!!"); }

    void OnEventToStaticCount() {
        Tell("볼 카운트를 {0}합니다.", Flip(&Tool::bStaticCount, "bStaticCount") ? "고정" : "고정 안");
    }
    void OnEventToAIHitting() { Tell("AI타격을 {0}니다.", Flip(&Tool::bAINonBatting, "bAINonBatting") ? "끕" : "켭"); }
    void OnEventToUserTeamStatUp() { ChangeStats(m_user, 1); }
    void OnEventToUserTeamStatDown() { ChangeStats(m_user, -1); }
    void OnEventToOppoTeamStatUp() { ChangeStats(m_opponent, 1); }
    void OnEventToOppoTeamStatDown() { ChangeStats(m_opponent, -1); }
    void OnEventToUserTeamAILevel() { NextAILevel(m_user, *Single::TeamUser()); }
    void OnEventToOppoTeamAILevel() { NextAILevel(m_opponent, *Single::TeamOpponent()); }

private:
    using Tool = KXCtrlGameState;
    struct Side {
        std::string_view name;
        float Vec2::*part;  // of the stat pairs
        float stat = 40;
        int aiLevel = 1;
    };

    static bool Flip(bool Tool::*field, std::string_view name) {
        Tool& tool = *Tool::Instance();
        tool.*field = !(tool.*field);
        tool.OnEdited(name);
        return tool.*field;
    }

    void ChangeStats(Side& side, float change) {
        constexpr std::pair<Vec2 Tool::*, std::string_view> Stats[] = {
            {&Tool::vPower_XuserYoppo, "vPower_XuserYoppo"},
            {&Tool::vContact_XuserYoppo, "vContact_XuserYoppo"},
            {&Tool::vRunSpeed_XuserYoppo, "vRunSpeed_XuserYoppo"},
            {&Tool::vThrowing_XuserYoppo, "vThrowing_XuserYoppo"},
            {&Tool::vDefend_XuserYoppo, "vDefend_XuserYoppo"},
            {&Tool::vControl_XuserYoppo, "vControl_XuserYoppo"},
            {&Tool::vStamina_XuserYoppo, "vStamina_XuserYoppo"},
        };
        Tool& tool = *Tool::Instance();
        side.stat = std::max(side.stat + change, 1.0f);
        for (const auto& [pair, name] : Stats) {
            tool.*pair.*side.part = side.stat;
            tool.OnEdited(name);
        }
        Tell("{0}의 모든선수 능력치가 {1}로 일괄 변경되었습니다.", side.name, side.stat);
    }

    void NextAILevel(Side& side, KXTeam& team) {
        constexpr int Levels = 5;
        side.aiLevel = side.aiLevel % Levels + 1;
        team.SetAILevel(side.aiLevel);
        Tell("{0}의 AILevel이 {1}로 변경되었습니다.", side.name, side.aiLevel);
    }

    Side m_user{"유저팀", &Vec2::x}, m_opponent{"상대팀", &Vec2::y};
};

class KXCheatUI_Hitter : public CheatPage {
public:
    FIELDS_AFTER(CheatPage)
    METHODS(OnEventToShowHitArea, OnEventToAutoHitting, OnEventToPowerHitAreaSize, OnEventToPowerHitStatGap,
            OnEventToPowerStat, OnEventToClose)

    void OnStart() override { Tell("타자설정 치트메뉴!!"); }

    void OnEventToShowHitArea() {
        const bool isShown = !Single::Hard()->m_bShowHittingArea;
        MatchCheats::Set(&DevSwitches::m_bShowHittingArea, isShown);
        Single::StrikeZone()->SetActiveToObject(eZoneObject::HittingArea, isShown);
        Tell(isShown ? "타격영역을 출력합니다." : "타격영역을 숨깁니다.");
    }

    void OnEventToAutoHitting() {
        if (DevSwitches* switches = MatchCheats::Switches()) switches->SetAutoSwing(!switches->AutoSwing());
        Tell(Single::Hard()->AutoSwing() ? "자동으로 타격합니다." : "자동으로 타격하지 않습니다.");
    }

    // These three go up (1) or down (-1) by one step.
    void OnEventToPowerHitAreaSize(float direction) {
        constexpr float Step = 0.01f, Largest = 1;
        HardValueTable* balance = MatchCheats::Balance();
        if (!balance) return;
        float& size = balance->f_HA_PowerSwingToSize;
        const float wanted = Rounded(size + direction * Step, Step);
        size = Clamp(wanted, Step, Largest);
        if (Single::Engine()->GetActorToNowHitter()) Single::Coach()->SetCalcHittingArea();
        Tell("{0}(PowerHitAreaSize : {1})",
             wanted > size   ? "타격영역은 1.0을 넘을 수 없습니다."
             : wanted < size ? "타격영역은 0.01보다 작을 수 없습니다."
                             : "",
             size);
    }

    void OnEventToPowerHitStatGap(float direction) {
        constexpr float Step = 0.001f;
        HardValueTable* balance = MatchCheats::Balance();
        if (!balance) return;
        float& gap = balance->f_HA_PowerSwingToStatGapUp;
        gap = Rounded(gap + direction * Step, Step);
        Tell("{0}(PowerHitStatGap+@ : {1})", GetDescStatGapInfo(), gap);
    }

    void OnEventToPowerStat(float direction) {
        const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
        if (!hitter) return Tell("아직 타자가 없습니다!!");
        KXPlayerInfo& player = *hitter->Info();
        float& power = player.OwnCard().Power;
        power = std::max(power + direction, 1.0f);
        KXTeam::ChangeLevel(player, player.GetLevel(false), 0);
        Tell("({0}선수카드 PowerStat : {1}){2}", player.strPlayerName(), power, GetDescStatGapInfo());
    }

private:
    static std::string GetDescStatGapInfo() {
        constexpr float Least = 0.7f, Most = 1.4f, Step = 0.01f;
        const KXActor *hitter = Single::Engine()->GetActorToNowHitter(),
                      *pitcher = Single::Engine()->GetActorToPitcher();
        if (!hitter || !pitcher) return {};
        const float power = hitter->Info()->GetStatToHitPower() + Single::HardValue()->f_HA_PowerSwingToStatGapUp;
        return Format("[P/H StatGap Info : {0}]",
                      Rounded(Clamp(power / pitcher->Info()->GetStatToPitch(), Least, Most), Step));
    }
};

class KXCheatUI_Pitcher : public CheatPage {
public:
    Ref<KXUI_BtnMessage> m_pBtnPitchCenter;
    std::vector<Ref<KXUI_BtnMessage>> m_pitchButtons;  // each is named like its ePitchType
    FIELDS_AFTER(CheatPage, m_pBtnPitchCenter, m_pitchButtons)
    METHODS(SetPitchType, OnBtnPressToPitchCenter, OnBtnPressToInit, OnBtnPressToHealth_100, OnBtnPressToStat_Down,
            OnBtnPressToStat_Up, OnBtnPressToStat, OnEventToClose)

    void SetPitchType(ePitchType type) { ForcePitch(Single::Hard()->m_ePitchType == type ? ePitchType::None : type); }
    void OnBtnPressToPitchCenter() {
        MatchCheats::Set(&DevSwitches::m_bPitchToCenterPos, m_pBtnPitchCenter->ToggleButton(On, Off));
    }

    void OnBtnPressToInit() {
        ForcePitch(ePitchType::None);
        m_pBtnPitchCenter->ToggleButton(false, On, Off);
        MatchCheats::Set(&DevSwitches::m_bPitchToCenterPos, false);
        SetStats(0);
        Tell("모든 설정이\n초기화 되었습니다!");
    }

    void OnBtnPressToHealth_100() {
        Single::Engine()->GetActorToPitcher()->Info()->Health =
            static_cast<float>(Single::HardValue()->i_MaxPlayerHealth);
        Tell("체력이\n회복 되었습니다!");
    }

    void OnBtnPressToStat_Down() {
        SetStats(Single::Hard()->m_iStatPitch - StatStep);
        Tell("능력치가\n10 감소했습니다.");
    }
    void OnBtnPressToStat_Up() {
        SetStats(Single::Hard()->m_iStatPitch + StatStep);
        Tell("능력치가\n10 증가했습니다.");
    }
    void OnBtnPressToStat(int stat) {
        SetStats(stat);
        Tell("능력치가\n{0}이 되었습니다.", stat);
    }

private:
    static constexpr Color On{0, 1, 0, 1}, Off{1, 1, 1, 1};
    static constexpr int StatStep = 10;

    static void SetStats(int stat) {
        MatchCheats::Set(&DevSwitches::m_iStatPitch, stat);
        MatchCheats::Set(&DevSwitches::m_iPitchStatControll, stat);
    }

    void ForcePitch(ePitchType type) {
        MatchCheats::Set(&DevSwitches::m_ePitchType, type);
        for (const auto& button : m_pitchButtons) button->ToggleButton(button->Object().name == NameOf(type), On, Off);
    }
};

class KXCheatUI_Simulation : public CheatPage {
public:
    FIELDS_AFTER(CheatPage)

    void OnCreate() override {
        for (KXUI_BtnMessage* button : Object().AllDown<KXUI_BtnMessage>(true))
            button->EventClick.Add(Call<&KXCheatUI_Simulation::OnEventClickCategoryButton>(this));
    }

private:
    void OnEventClickCategoryButton(SceneObject* button) {
        const std::string& name = button->name;
        if (name == "BtnClose") OnEventToClose();
        if (name != "BtnIntrude") return;
        Single::GameState()->m_eIntrude = eIntrude::ActorIntrude;
        Tell("다음 새로운 타자 입장시 개입 합니다.");
    }
};

// Shows the frame rate and the lines of the log while the match goes on.
class KXUI_LogMessage : public Control {
public:
    Ref<Label> m_UIFPS;
    Ref<TextList> m_UILog;
    Ref<KXUI_BtnMessage> m_close;
    FIELDS_AFTER(Control, m_UIFPS, m_UILog, m_close)

    void OnCreate() override {
        m_close->EventClick.Add(Call<&KXUI_LogMessage::OnClickClose>(this));
        ListenLog(Call<&KXUI_LogMessage::AddLog>(this));
    }
    void OnEnable() override { Single::Global()->m_pFPS.m_bShowLogMessagePanel = true; }
    void OnDisable() override { Single::Global()->m_pFPS.m_bShowLogMessagePanel = false; }

    void OnFrame() override {
        constexpr float Slow = 30;  // frames a second
        const float seconds = Single::Timer()->AveDeltaTime(), rate = seconds > 0 ? 1 / seconds : 0;
        SetFPS(Format("FPS : {0:F0}", rate), rate < Slow ? Color{1, 0, 0, 1} : Color{0, 1, 0, 1});
    }

private:
    void AddLog(const LogLine& line) {
        if (Single::Global()->m_pFPS.m_bShowLogMessagePanel) m_UILog->Add(line.text);
    }
    void SetFPS(std::string_view text, Color color) {
        m_UIFPS->SetText(text);
        m_UIFPS->color = color;
    }
    void OnClickClose() { Object().SetActive(false); }
};

DESCRIBE(CheatPage)
DESCRIBE(KXCheatUI_BallBound)
DESCRIBE(KXCheatUI_CtrlFrame)
DESCRIBE(KXCheatUI_GameState)
DESCRIBE(KXCheatUI_Hitter)
DESCRIBE(KXCheatUI_Pitcher)
DESCRIBE(KXCheatUI_Simulation)
DESCRIBE(KXUI_LogMessage)
