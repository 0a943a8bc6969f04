#pragma once
// Chooses the sound that a moment of the match calls for. It plays nothing and remembers nothing.
#include "Script/Framework/Enums/Match.h"
#include "Script/Framework/Enums/Stadium.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/MatchEnums.h"
#include "Script/Game.h"

class SoundDecisionController {
public:
    static eSoundID GetSoundID(eSoundType type, eGameStep step);                   // None: no sound
    static std::vector<eSoundID> GetSoundIDList(eSoundType type, eGameStep step);  // lines spoken in a row

    static eSoundID GetSoundEffectID(eGameStep step);
    static eSoundID GetSoundMainBGMID(eGameStep step);
    static eSoundID GetSoundRefereeID(eGameStep step);
    static eSoundID GetSoundCheerID_EnterHitter(eGameStep step);
    static eSoundID GetSoundSpectatorID(eGameStep step);

    // A club's own cheers would be named after its key; the game has none yet to play.
    static eSoundID GetSoundCheerID_EnterHitter(eCLUB club, int inning);
    static std::string GetCheerClubToString(eCLUB club);

    // ---- what a commentator would say
    static void GetSoundCommentaryID(eGameStep step, eSoundID& id);
    static void GetSoundCommentaryIDList(eGameStep step, std::vector<eSoundID>& list);
    static void GetSoundCommentaryID_EnterHitter(eSoundID& id);
    static eSoundID GetSoundCommentaryID_InPlayReady();
    static void GetSoundCommentaryID_ChangeInning(eSoundID& id);
    static void GetSoundCommentaryID_ChangeInning_Scored(eSoundID& id);
    static void GetSoundCommentaryID_ChangeInning_LeftOnBase(eSoundID& id);
    static void GetSoundCommentaryID_ChangeInning_Normal(eSoundID& id);
    static void DecisionScored(eSoundID& id, int attackerScoreBefore, int defenderScore, int inningScore);
    static eSoundID GetSoundID(int inningScore, int group = 0);
    static void GetSoundCommentaryIDList_EndGame_Formal(std::vector<eSoundID>& list);
    static void GetSoundCommentaryIDList_EndGame_PostSeason(std::vector<eSoundID>& list);

private:
    static bool On(eEnterOrder runnerID) { return runnerID != eEnterOrder::NONE; }

public:
    // Not called by the game itself.
    static void GetSoundCommentaryIDList_EndGame_RankingFight(std::vector<eSoundID>& list) {
        GetSoundCommentaryIDList_EndGame_Formal(list);
    }
    // Which bases are taken; NONE is an empty one.
    static bool GetBaseCheck_1_2_3(eEnterOrder first, eEnterOrder second, eEnterOrder third) {
        return On(first) && On(second) && On(third);
    }
    static bool GetBaseCheck_2_3(eEnterOrder first, eEnterOrder second, eEnterOrder third) {
        return !On(first) && On(second) && On(third);
    }
    static bool GetBaseCheck_3(eEnterOrder first, eEnterOrder second, eEnterOrder third) {
        return !On(first) && !On(second) && On(third);
    }
    static bool GetBaseCheck_1_3(eEnterOrder first, eEnterOrder second, eEnterOrder third) {
        return On(first) && !On(second) && On(third);
    }
    static bool GetBaseCheck_2(eEnterOrder first, eEnterOrder second, eEnterOrder third) {
        return !On(first) && On(second) && !On(third);
    }
    static bool GetBaseCheck_1_2(eEnterOrder first, eEnterOrder second, eEnterOrder third) {
        return On(first) && On(second) && !On(third);
    }
    static bool GetNoBobyBase_1_2_3(eEnterOrder first, eEnterOrder second, eEnterOrder third) {
        return !On(first) && !On(second) && !On(third);
    }
};
