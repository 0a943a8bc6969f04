#pragma once
// One state of an action: its row of the state table, and how far it has come.
#include "Script/Data/Tables/Records/Presentation.h"
#include "Script/Match/Action/States/StateRow.h"
#include "engine/anim/ClipPlayer.h"

struct ActionState {
    const StateRow* pRow = nullptr;
    int m_iStateID = 0;
    std::string m_strAnimClip;
    const Clip* pClip = nullptr;  // none when content has none of that name: the state then ends in its first tick
    mutable ClipState* pPlaying = nullptr;         // that clip on the actor's body, once it has been looked up
    bool bHasSounds = false, bHasEffects = false;  // whether the tables hold cues for the clip; most clips have none
    int iMaxFrame = 0;                             // the clip's end frame
    float m_fTimeScale = 1;                        // fixed when the state is made
    eStateUpdate m_eUpdatetype = eStateUpdate::NONE;
    bool m_bAniPass = false;  // entering keeps the clip that plays
    bool YdirectionModify = false;
    Vec4 m_vHeadRotate;                     // limits of the head's turn: low, high, left, right
    float m_fTurn = 0;                      // degrees, added whenever the actor turns to a direction
    float m_fBeforeEndOfInterpolation = 0;  // the end is reported this part of the clip early

    int m_iFixedTic = 0;  // ticks in the state
    int m_iFrameFromTic = 0, m_iBeforeFrameFromTic = 0;
    int m_iFrame = -1, m_iBeforeFrame = -1;
    Vec3 m_vAccumPos;  // root motion applied so far
    const std::vector<AniPositionData>* m_listAnimMoveInfo = nullptr;
    double m_fPauseTime = 0;

    void InitToValue();
    void SetAnimMovePos();
    bool IsAnimMoveInfo() const { return m_listAnimMoveInfo && !m_listAnimMoveInfo->empty(); }
    int GetCntToAnimMoveInfo() const { return m_listAnimMoveInfo ? static_cast<int>(m_listAnimMoveInfo->size()) : 0; }
    Vec3 GetAnimMovePos(int frame) const;  // the last one beyond the end
};
