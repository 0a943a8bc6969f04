#include <thread>

#include "Script/App/KXInGameScene.h"
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/DevTools/Console/DebugEntries.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/InGame/Versus/PVPLog.h"

namespace {

KXPvPMgr& Peer() { return *KXPvPMgr::Instance(); }

void SetPVPLog(bool on) {
    if (GameConfig::IsInit()) GameConfig::SetValue("PVPLog", on ? "True" : "False");
    // Only a match over the relay has this panel.
    if (auto* panel = KXUIManager::Instance()->GetUI<PVPLog>()) panel->SetActive(on);
}

void ToggleHomeRun(bool) {
    constexpr float Power = 50;
    DevSwitches* switches = MatchCheats::Switches();
    if (!switches) return;
    const bool wasOn = switches->m_fHittingPower > 0;
    switches->m_fHittingPower = wasOn ? 0 : Power;
    switches->vHittingDirection = wasOn ? Vec3{} : Vec3{0, Power, Power};
}

void SetSkip(bool on) {
    if (DevSwitches* switches = MatchCheats::Switches()) switches->IsSkip = on;
    Options().OnValueChanged("IsSkip", Single::Hard()->IsSkip);
}

void SetRain(bool on) {
    constexpr eCommonEffect Rain = eCommonEffect::FX_UI_BG_Rain_01;
    Options().CheckEnable = on;
    Single::Effect()->StopCommonEffect(Rain);
    if (on) Single::Effect()->PlayEffectCommon(Rain, Vec3{}, Quat{}, NameOf(Rain));
}

DevEntry CameraChoice(std::string name, int KXHardKXT::*field) {
    return DevEntry::Value(
        std::move(name), [field] { return static_cast<eDebugCamera>(Single::Hard()->*field); },
        [field](eDebugCamera camera) {
            KXHardKXT::Instance()->*field = static_cast<int>(camera);
            if (Single::GameStep() && KXHardKXT::IsInPlayStep())
                Single::Camera()->SetCamera(Single::Hard()->GetCameraToInPlayReady());
        });
}

void BlockTheMainThread(bool) { std::this_thread::sleep_for(std::chrono::seconds(5)); }

// The relay takes it only from a server that was started for developers.
DevEntry EndMatchWith(std::string name, int score) {
    return DevEntry::Command(std::move(name), [score] {
        KXGameStepManager* steps = Single::GameStep();
        if (!steps || !Peer().GroupPVP || steps->GetCurrentStep() <= eGameStep::EnterReady) return;
        Tcp::PVP::WinTest result;
        result.win_score = score;
        Peer().GroupPVP->Send(result);
        steps->ChangeStepToDirect(eGameStep::EndGame);
        Peer().Facts.SetPvPWait(false);
    });
}

void StartSingleMode() {
    if (!Single::Scene()->IsCurrentScene(eSceneType::Lobby) || Single::Scene()->IsLoading()) return;
    LoginRecord& login = *Single::Login();
    const int64_t account = login.AccountIdx;
    KXInGameScene::CreateTestTeams();
    // The player's own test team has taken over his AccountIdx. He leads that team, but stays who he is.
    login.ClubTeamUID = std::exchange(login.AccountIdx, account);
    Single::GameInfo()->m_eGameMode = PacketData::eGameMode::HitSimul;
    Single::Scene()->GoTo(eSceneType::InGame);
}

// The choices go round from ST_001 to ST_012 and pass over the home parks, which lie before them.
void SetStadium(eStadium stadium) {
    constexpr int FirstNamed = 1, LastNamed = 10;
    if (static_cast<int>(stadium) == FirstNamed || stadium == eStadium::End) stadium = eStadium::ST_001;
    if (static_cast<int>(stadium) == LastNamed) stadium = eStadium::ST_012;
    GameConfig::Instance().FixStadium = stadium;
    Options().OnValueChanged("FixStadium", stadium);
}

void SetTimeZone(PacketData::eStadiumTimeZone zone) {
    GameConfig::Instance().StadiumTimeSlot = zone;
    Options().OnValueChanged("StadiumTimeZone", zone);
}

}  // namespace

DevEntries DebugEntries::Ingame() {
    return {
        DevEntry::Value(
            "IsPVPLog", [] { return GameConfig::IsInit() && GameConfig::IsPVPLog(); }, SetPVPLog),
        DevEntry::Value(
            "IsHomeRun", [] { return Single::Hard()->m_fHittingPower > 0; }, ToggleHomeRun),
        DevEntry::Value(
            "IsSkip", [] { return Single::Hard()->IsSkip; }, SetSkip),
        DevEntry::Value("IsLog", LogWanted, [](bool) { WantLog(!LogWanted()); }),
        DevEntry::Value(
            "IsEnableRain", [] { return Options().CheckEnable; }, SetRain),
        CameraChoice("PitcherCamera", &KXHardKXT::InplayReadyCamForPitcher),
        CameraChoice("HitterCamera", &KXHardKXT::InplayReadyCamForHitter),
        DevEntry::Value(
            "CheatMode", [] { return Single::Global()->CheatMode(); },
            [](bool on) { Single::Global()->CheatMode(on); }),
        Option("SetAsLive", &DebugOptions::activeAsLive),
        DevEntry::Value(
            "ForceDelay", [] { return false; }, BlockTheMainThread),
        EndMatchWith("PVPWin_1", 1),
        EndMatchWith("PVPWin_7", 7),
        EndMatchWith("PVPWin_10", 10),
        EndMatchWith("PVPWin_100", 100),
        EndMatchWith("PVPWin_2000", 2000),
        EndMatchWith("PVPLose_1", -1),
        EndMatchWith("PVPDraw", 0),
        DevEntry::Command("PVPWaitFalse", [] { Peer().Facts.SetPvPWait(false); }),
        DevEntry::Command("StartSingleMode", StartSingleMode),
        DevEntry::Command("GoOutGame", [] { KXUIManager::Instance()->OnUIEventGoToOutGame(); }),
    };
}

DevEntries DebugEntries::Stadium() {
    return {
        DevEntry::Value(
            "FixStadium", [] { return GameConfig::Instance().FixStadium; }, SetStadium),
        DevEntry::Value(
            "StadiumTimeZone", [] { return GameConfig::Instance().StadiumTimeSlot; }, SetTimeZone),
    };
}
