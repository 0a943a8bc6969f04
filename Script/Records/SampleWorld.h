#pragma once
// The sample account is alone on its server, which keeps most screens' pictures quick. The step of a screen that shows
// other players asks for them:
//
//   SCREEN(Club_Main, [] { SampleWorld::Enter(SampleWorld::Scene::Club); })
#include "Script/Game.h"

struct SampleWorld {
    // In each there are the computer-run accounts and clubs, rankings and a hall of fame, and the player has ranked
    // points. In all but the first he leads a club with four friends, applicants and every kind of entry in its feed.
    enum class Scene {
        Outsider,      // no club, but two invitations
        Club,          // Wednesday: the club is in a league group, and the day's match is not yet played
        LeagueEntry,   // Monday: the club has not entered, and has no result to show
        LeagueResult,  // Monday: the club has won its group and is promoted; the reward waits
        WorldClass,    // as Club, with trophies for a place in the world ranking
        SeasonEnd,     // as WorldClass, on the next season's first day: both rankings have a reward for him
    };

    // Changes the sample account and the time, and logs in again: all models are new afterwards. Once in a game.
    static void Enter(Scene scene) { Runtime::Current().Service<SampleWorld>().enter(scene); }

    std::function<void(Scene)> enter;  // set with the sample account
};
