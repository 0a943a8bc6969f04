#pragma once
// Base of the screens that live only in a match. All are made when a match begins, hidden, and show when the moment of
// play needs them.
#include "Script/Framework/Enums/StepSet.h"
#include "Script/Match/Control/KXCtrlPort.h"
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Framework/ScreenSample.h"

class SkillControls;
struct PanelFacts;

class IngameUI : public BaseUI {
public:
    static constexpr int PopupGroup = 3;  // the depth group above those of the match's keys

    void Focus(bool isNew) override;  // hides it

    // Asked in each frame in which its row of PanelTable.cpp lets it show.
    virtual bool IsWanted() const { return true; }
    virtual void Present(bool shown) { Object().SetActive(shown); }

    // For its picture and the test of all screens: plays on until the match shows it, or else shows it.
    virtual void OpenSample();

    static KXCtrlPort& Port();         // the player's orders
    static SkillControls& Skills();    // the controls that skills offer him
    static const PanelFacts& Facts();  // of a match over the relay
    static float TouchRatio();         // where between two ticks the present touch was made
    static bool IsStep(StepSet steps);
    static bool ShowsHints();  // not in the tutorial, whose pages say the same

    struct Panel {
        std::string_view strName;
        IngameUI* (*pRegist)();
    };
    static bool Add(Panel panel);
    static const std::vector<Panel>& Kinds();                        // by name
    static void PlaySampleUntil(const std::function<bool()>& done);  // by plain orders, for an inning or two at most
    static void PlaySampleTo(eGameStep step, bool isBatting);        // and on, until the panels have slid in
};

// Stands at the end of a panel's source: describes the class, has it made at the start of every match, and registers
// its sample, which runs in a match or on the given stage.
#define INGAME_UI_ON(T, stage)                                                                                         \
    DESCRIBE(T)                                                                                                        \
    [[maybe_unused]] static const bool DESCRIBE_NAME_(panel_, __COUNTER__) =                                           \
        IngameUI::Add({#T, []() -> IngameUI* { return KXUIManager::Instance()->RegistUI<T>(); }});                     \
    SAMPLE(                                                                                                            \
        #T, [] { KXUIManager::Instance()->RegistUI<T>()->OpenSample(); }, ScreenSample::Stage::stage)
#define INGAME_UI(T) INGAME_UI_ON(T, Match)
// One more sample of a panel, named T.state: plays on to the step, and then hands the panel to the function.
#define INGAME_STATE(T, state, step, ...)                                                                              \
    SAMPLE(                                                                                                            \
        #T "." #state,                                                                                                 \
        [] {                                                                                                           \
            IngameUI::PlaySampleUntil([] { return IngameUI::IsStep({step}); });                                        \
            (__VA_ARGS__)(*KXUIManager::Instance()->RegistUI<T>());                                                    \
        },                                                                                                             \
        ScreenSample::Stage::Match)
