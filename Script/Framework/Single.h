#pragma once
// The service locator for managers and match objects. A manager is created on first use; match objects are null outside
// a match. Each accessor is defined in the source of the class that it returns.
class KXGlobalKXT;
class KXGamePlayData;
class KXDataManagerKXT;
class KXTableData;
class KXResourceData;
class KXGameData;
class KXSceneManagerKXT;
class KX3DUIInGameManagerKXT;
class KXUIStrikeZone;
class KXGameEngineKXT;
class KXGameState;
class KXGameStepManager;
class KXActorCtrlManager;
class KXSimulator;
class KXCoach;
class KXJudge;
class KXRecorder;
class KXTeam;
class KXFrameReplayKXT;
class KXInGameTutorialKXT;
class KXPhysicsKXT;
class SoundManagerKXT;
class KXCameraManagerKXT;
class KXGameObjectKXT;
class KXTimerKXT;
class EffectManagerKXT;
class KXCoroutineKXT;
class KXObjectPoolKXT;
class KXVibrateKXT;
class KXHardKXT;
class HardValueTable;
struct LoginRecord;

struct Single {
    static KXGlobalKXT* Global();
    static KXGamePlayData* GameInfo();
    static KXDataManagerKXT* Data();
    static KXTableData* TableData();
    static KXResourceData* ResourceData();
    static KXGameData* GameData();
    static KXSceneManagerKXT* Scene();
    static KXUIStrikeZone* StrikeZone();
    static KXGameEngineKXT* Engine();
    static KXGameState* GameState();
    static KXGameStepManager* GameStep();
    static KXActorCtrlManager* ActorCtrl();
    static KXSimulator* Simulator();
    static KXCoach* Coach();
    static KXJudge* Judge();
    static KXRecorder* Recorder();
    static KXTeam* TeamUser();
    static KXTeam* TeamOpponent();
    static KXFrameReplayKXT* FrameReplay();
    static KXInGameTutorialKXT* InGameTutorial();
    static KXPhysicsKXT* Physics();
    static SoundManagerKXT* Sound();
    static KXCameraManagerKXT* Camera();
    static KXGameObjectKXT* Object();
    static KXTimerKXT* Timer();
    static EffectManagerKXT* Effect();
    static KXCoroutineKXT* Coroutine();
    static KXObjectPoolKXT* ObjectPool();
    static KXVibrateKXT* Vibrate();
    static const KXHardKXT* Hard();  // these two to read: a developer changes them through MatchCheats
    static const HardValueTable* HardValue();
    static LoginRecord* Login();

    // Not called by the game itself.
    static KX3DUIInGameManagerKXT* UI3DInGameManager();
};
