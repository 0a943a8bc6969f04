#include "Script/DevTools/Console/DevTool.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"
#include "Script/UI/Tutorial/KXUITutorial2DAnimation.h"
#include "Script/UI/Tutorial/KXUITutorialOverlays.h"

// Plays the scenes, cartoons and masks of the tutorial match that its pages don't use.
class TutorialScenes : public DevTool {
public:
    FIELDS_AFTER(DevTool)
    METHODS(PlayToStartAnimation, PlayToRapidSwing, PlayToStealAndBunt, PlayToAutoTrace, PlayToPowerHit,
            PlayToEndAnimation, PlayEndTalk, NextPlayStep)

    std::string Refusal() const override {
        return KXGameEngineKXT::Living() && KXHardKXT::IsTutorialMode() ? "" : "Start the tutorial from the options.";
    }

    void PlayToStartAnimation() { Play(&KXInGameTutorialKXT::PlayToStartAnimation); }
    void PlayToRapidSwing() { Play(&KXInGameTutorialKXT::PlayToRapidSwing); }
    void PlayToStealAndBunt() { Play(&KXInGameTutorialKXT::PlayToStealAndBunt); }
    void PlayToAutoTrace() { Play(&KXInGameTutorialKXT::PlayToAutoTrace); }
    void PlayToPowerHit() { Play(&KXInGameTutorialKXT::PlayToPowerHit); }
    void PlayToEndAnimation() { Play(&KXInGameTutorialKXT::PlayToEndAnimation); }
    void NextPlayStep() { Single::InGameTutorial()->NextPlayStep(); }

    void PlayEndTalk(eCLUB club) {
        auto* overlays = KXUIManager::Instance()->GetUI<KXUITutorialOverlays>();
        if (!overlays) return;
        overlays->Object().SetActive(true);
        overlays->cartoons->m_pEndTalkAnimation->SetActiveToTalkBox(club);
        overlays->cartoons->PlayAnimation(eInGameTutorialStep::Animation_Start2D_Scene12, {});
    }

private:
    void Play(void (KXInGameTutorialKXT::*trigger)(Callback<>)) {
        Single::InGameTutorial()->showsOverlays = true;  // also for the lessons that the match itself asks for
        (Single::InGameTutorial()->*trigger)({this, "log", [] { Log("The lessons have ended"); }});
    }
};

DEV_TOOL(TutorialScenes, Tutorial)
