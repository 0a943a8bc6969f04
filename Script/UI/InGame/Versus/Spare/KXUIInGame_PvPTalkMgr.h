#pragma once
// Quick reactions, the emoji's simpler sibling. No panel of a match holds it yet, since the receiving client shows no
// reaction: ./play --screen KXUIInGame_PvPTalkMgr is its only place.
#include "Script/Framework/Enums/PvP.h"
#include "engine/ui/Screen.h"

class TalkBubble;

class KXUIInGame_PvPTalkMgr : public ScreenPart {
public:
    void SendPvPTalk(ePvPTalk talk);
    void SetTalk(bool isMine, ePvPTalk talk);

    Ref<TalkBubble> left, right;
    FIELDS_AFTER(ScreenPart, left, right)
    METHODS(SendPvPTalk)
};
