#pragma once
// A match's engine on an empty field, for plays that a test sets up by hand. It has no tables, and no step runs.
#include "tests/Test.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Engine/Stadium/KXStadiumObject.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

struct BareField {
    TestGame game;
    KXGameEngineKXT* engine = Single::Engine();
    TeamData team;
    std::vector<std::unique_ptr<KXActor>> actors;

    BareField() {
        Create("ST_002")->Add<KXStadiumObject>();
        Single::GameData()->Stadium()->SetStadium(eStadium::ST_002);
        engine->m_KXGameState = std::make_unique<KXGameState>();
        engine->m_KXGameStep = std::make_unique<KXGameStepManager>();
        engine->m_KXRecorder = std::make_unique<KXRecorder>();
        engine->m_KXTeamUser = std::make_unique<KXTeam>();
        engine->m_KXTeamOpponent = std::make_unique<KXTeam>();
        engine->m_KXJudge = std::make_unique<KXJudge>();
        engine->Judge()->Initialize();
    }

    KXActor* AddPlayer() {
        auto stats = std::make_shared<ClientGameData::ObscuredPlayerStatData>();
        stats->RunSpeed = stats->Throwing = stats->Defend = 200;
        auto info = std::make_shared<KXPlayerInfo>();
        info->m_pServerPlayerInfo = std::make_shared<ObscuredPlayerInfo>();
        info->m_pServerPlayerInfo->Stats = stats;
        info->Health = 100;
        info->CardUID = 101;  // any card
        return actors.emplace_back(std::make_unique<KXActor>(info, &team, nullptr)).get();
    }
    void Tick() {
        Single::Timer()->FrameMove();
        for (auto& actor : actors) actor->FrameMove();
    }
};
