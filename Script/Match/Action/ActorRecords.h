#pragma once
// What the umpire notes of a batter's appearance and of a pitcher's game.
#include "Script/Game.h"

struct HitterRecordValue : Record {
    bool IsFourBall{}, IsDeadBall{};
    bool IsFlyOut{}, IsForceOut{}, IsTagOut{}, IsStrikOut{};
    bool IsSwingHit{}, IsBuntHit{};
    bool IsHomeRun{};
    int32_t HomerunSocore{};  // the runs that his home run brings in
    eBASE eSafeBase = eBASE::BASE_NONE;
    bool IsRunsScored{}, IsSacrificeFly{}, IsSacrificeBunt{}, IsOutToFrontRunner{};
    int32_t iEnterOutCount{};
    bool IsAvoidDefenseError{}, IsErrorPitcher{};
    int32_t iRunnerOutToAllCount{}, iRunnerOutToNoFlyCount{};
    int32_t iChangeBeforeStrikeCount{};
    int64_t eWhoChangeBeforeHitter{};  // the player number of the batter whom he has replaced
    int64_t eWhoHitsPitcher{};         // the player number of the pitcher to whom his run is charged
    FIELDS(IsFourBall, IsDeadBall, IsFlyOut, IsForceOut, IsTagOut, IsStrikOut, IsSwingHit, IsBuntHit, IsHomeRun,
           HomerunSocore, eSafeBase, IsRunsScored, IsSacrificeFly, IsSacrificeBunt, IsOutToFrontRunner, iEnterOutCount,
           IsAvoidDefenseError, IsErrorPitcher, iRunnerOutToAllCount, iRunnerOutToNoFlyCount, iChangeBeforeStrikeCount,
           eWhoChangeBeforeHitter, eWhoHitsPitcher)

    void Initialize() {  // the four flags of the ball in play stay
        HitterRecordValue fresh;
        fresh.IsSwingHit = IsSwingHit;
        fresh.IsBuntHit = IsBuntHit;
        fresh.IsAvoidDefenseError = IsAvoidDefenseError;
        fresh.IsErrorPitcher = IsErrorPitcher;
        *this = fresh;
    }
    void InitToHitterInPlayReady() { IsSwingHit = IsBuntHit = IsAvoidDefenseError = IsErrorPitcher = false; }
    bool IsHit() const { return IsSwingHit || IsBuntHit; }
    bool IsHitOut() const { return IsFlyOut || IsForceOut || IsTagOut; }
    void CopyTo(const HitterRecordValue* other) {  // from the other into this one
        if (other) *this = *other;
    }
};

struct PitcherRecordValue : Record {
    bool IsStartPitcher{}, IsWinPitcher{}, IsTurnAround{}, IsHold{}, IsLoses{};
    int32_t iEnterInning{}, iExitInning{};
    int32_t iEnterToDiffScore{}, iEnterToRunnerCnt{};
    int32_t iOutCount{}, iStrike_OutCount{}, iPitchCount{};
    int32_t iChangeBeforeBallCount{}, iChangeBeforeStrikeCount{};
    int64_t eWhoChangeBeforePitcher{};  // the player number of the pitcher replaced
    FIELDS(IsStartPitcher, IsWinPitcher, IsTurnAround, IsHold, IsLoses, iEnterInning, iExitInning, iEnterToDiffScore,
           iEnterToRunnerCnt, iOutCount, iStrike_OutCount, iPitchCount, iChangeBeforeBallCount,
           iChangeBeforeStrikeCount, eWhoChangeBeforePitcher)

    void Initialize() { *this = {}; }
    void InitChangeCount() {
        iChangeBeforeBallCount = iChangeBeforeStrikeCount = 0;
        eWhoChangeBeforePitcher = 0;
    }
    void CopyTo(const PitcherRecordValue* other) {
        if (other) *this = *other;
    }
};
