#pragma once
// Chooses the sound that a moment of the match calls for. It plays nothing and remembers nothing.
#include "Script/Framework/Enums/Match.h"
#include "Script/Framework/Enums/Stadium.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/MatchEnums.h"
#include "Script/Game.h"

class SoundDecisionController {
public:
    static eSoundID GetSoundID(eSoundType eType, eGameStep eStep);                   // None: no sound
    static std::vector<eSoundID> GetSoundIDList(eSoundType eType, eGameStep eStep);  // lines spoken in a row

    static eSoundID GetSoundEffectID(eGameStep eStep);
    static eSoundID GetSoundMainBGMID(eGameStep eStep);
    static eSoundID GetSoundRefereeID(eGameStep eStep);
    static eSoundID GetSoundCheerID_EnterHitter(eGameStep eStep);
    static eSoundID GetSoundSpectatorID(eGameStep eStep);

    // A club's own cheers would be named after its key; the game has none yet to play.
    static eSoundID GetSoundCheerID_EnterHitter(eCLUB eClub, int iInning);
    static std::string GetCheerClubToString(eCLUB eClub);

    // ---- what a commentator would say
    static void GetSoundCommentaryID(eGameStep eStep, eSoundID& eID);
    static void GetSoundCommentaryIDList(eGameStep eStep, std::vector<eSoundID>& list);
    static void GetSoundCommentaryID_EnterHitter(eSoundID& eID);
    static eSoundID GetSoundCommentaryID_InPlayReady();
    static void GetSoundCommentaryID_ChangeInning(eSoundID& eID);
    static void GetSoundCommentaryID_ChangeInning_Scored(eSoundID& eID);
    static void GetSoundCommentaryID_ChangeInning_LeftOnBase(eSoundID& eID);
    static void GetSoundCommentaryID_ChangeInning_Normal(eSoundID& eID);
    static void DecisionScored(eSoundID& eID, int iAttackerTotalScore, int iDefenderTotalScore,
                               int iAttackerCurrentScore);
    static eSoundID GetSoundID(int iAttackerCurrentScore, int iSoundIDDecision = 0);
    static void GetSoundCommentaryIDList_EndGame_Formal(std::vector<eSoundID>& list);
    static void GetSoundCommentaryIDList_EndGame_PostSeason(std::vector<eSoundID>& list);

private:
    static bool On(eEnterOrder eRunner) { return eRunner != eEnterOrder::NONE; }

public:
    // Not called by the game itself.
    static void GetSoundCommentaryIDList_EndGame_RankingFight(std::vector<eSoundID>& list) {
        GetSoundCommentaryIDList_EndGame_Formal(list);
    }
    // Which bases are taken; NONE is an empty one.
    static bool GetBaseCheck_1_2_3(eEnterOrder e1, eEnterOrder e2, eEnterOrder e3) {
        return On(e1) && On(e2) && On(e3);
    }
    static bool GetBaseCheck_2_3(eEnterOrder e1, eEnterOrder e2, eEnterOrder e3) { return !On(e1) && On(e2) && On(e3); }
    static bool GetBaseCheck_3(eEnterOrder e1, eEnterOrder e2, eEnterOrder e3) { return !On(e1) && !On(e2) && On(e3); }
    static bool GetBaseCheck_1_3(eEnterOrder e1, eEnterOrder e2, eEnterOrder e3) { return On(e1) && !On(e2) && On(e3); }
    static bool GetBaseCheck_2(eEnterOrder e1, eEnterOrder e2, eEnterOrder e3) { return !On(e1) && On(e2) && !On(e3); }
    static bool GetBaseCheck_1_2(eEnterOrder e1, eEnterOrder e2, eEnterOrder e3) { return On(e1) && On(e2) && !On(e3); }
    static bool GetNoBobyBase_1_2_3(eEnterOrder e1, eEnterOrder e2, eEnterOrder e3) {
        return !On(e1) && !On(e2) && !On(e3);
    }
};
