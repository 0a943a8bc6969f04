#pragma once
// The coach of the tutorial match. Before each pitch it works out which controls the player may use, so that the
// scripted situations come about, and it plays queued lessons one after the other, each once a match.
//
// Other parts of the match read its control states in every mode; outside the tutorial all of them are false.
#include <bitset>
#include <deque>
#include <set>

#include "Script/Framework/Enums/Progress.h"
#include "Script/Framework/EventManager.h"
#include "Script/Framework/MatchEnums.h"

struct CtrlOrder;

// A fielder will reach the batted ball in a moment.
struct OnTutorialCatchNearEvent : GameEvent {};

// Asks the screens for the mask or the cartoon of a lesson. They call `next` when it is over.
struct OnTutorialOverlayEvent : GameEvent {
    eInGameTutorialStep step{};
    Callback<> next;
};

class KXInGameTutorialKXT : public Tracked {
public:
    static constexpr float RunSpeed = 5.5f;  // metres a second, of runners in the state SlowRunners

    // ---- the match
    void OnMatchStart();  // takes over the player's controls
    void OnMatchEnd();    // gives them back, and forgets all

    // ---- control states, numbered from 1: what holds before a pitch of the scripted inning. First its top half, then
    // who bats in its bottom half. "Late" is a count of two strikes or three balls. What each needs stands in the
    // source.
    enum State {
        EarlyCount = 1,
        AimlessPitcher,  // the computer's, on a late count
        SlowRunners,
        NinthBatter,  // he only learns to swing
        NinthBatterLate,
        CentrePitches,
        StealLesson,   // the first batter is up
        SecondBatter,  // the bat aims itself
        SecondBatterLate,
        RunnerOnThird,  // he is sent home
        ThirdBatter,    // may aim himself
        ThirdBatterLate,
        LongHomeRun,  // the fourth batter is up, and learns the power swing
        FourthBatterLate,
    };
    static constexpr int StateCount = FourthBatterLate;
    bool IsCtrlState(int state) const { return m_states[static_cast<size_t>(state - 1)]; }
    bool IsAnyCtrlState(std::initializer_list<int> states) const;
    void SetPlayerControlState();       // all of them, before a pitch
    bool CheckControlState(int state);  // works it out anew for IsCtrlState
    bool Allows(const CtrlOrder& order) const;

    static bool IsInningTo9Top();
    static int GetThrowBallCount();

    // ---- what the pages of the tutorial's panel decide
    eBASE m_eThrowBase = eBASE::BASE_NONE;  // the only base that a fielder may throw to
    bool isAimed = false;                   // the pitch may be thrown
    bool isSwingAsked = false;              // the batter may swing, whatever the states say

    // ---- lessons. A trigger does nothing outside the tutorial; `finish` runs when its lessons are over.
    using Action = Callback<>;
    void PlayToStartAnimation(Action finish = {});
    void PlayToSelectBallType(Action finish = {});
    void PlayToSelectBallGauge(Action finish = {});
    void PlayToThrowBase2(Action finish = {});
    void PlayToThrowBase1(Action finish = {});
    void PlayToRapidSwing(Action finish = {});
    void PlayToHitSwing(Action finish = {});  // the lesson of the batter who is up, on a late count
    void PlayToStealAndBunt(Action finish = {});
    void PlayToAutoTrace(Action finish = {});
    void PlayToRunnerCtrl(Action finish = {});
    void PlayToPowerHit(Action finish = {});
    void PlayToEndAnimation(Action finish = {});
    void NextPlayStep();  // passes over a lesson that has no end of its own

    // The panel's pages teach the match, so masks and cartoons are passed over unless a developer switches them on.
    bool showsOverlays = false;

private:
    void Play(eInGameTutorialStep first, eInGameTutorialStep last, Action finish);
    void Play(std::span<const eInGameTutorialStep> steps, Action finish);
    void PlayTutorial();
    void OnEventToAnimationFinish();
    bool Holds(int state) const;

    std::bitset<StateCount> m_states;
    std::deque<eInGameTutorialStep> m_qPlayList;
    std::set<eInGameTutorialStep> m_dicIsExcute;  // a lesson counts as played from the moment it is queued
    Action m_pFinishCallback;
    std::optional<int> m_ownHitterControl;  // the player's way of batting, while the tutorial uses its own

public:
    // Not called by the game itself.
    static bool IsInningTo9Bottom();
};
