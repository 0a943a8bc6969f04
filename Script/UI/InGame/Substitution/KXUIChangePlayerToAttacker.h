#pragma once
// The page of the substitution popup that brings a pinch hitter or a pinch runner in.
#include "Script/UI/InGame/Substitution/KXUIChangePlayerToBase.h"

class KXUIChangePlayerToAttacker : public KXUIChangePlayerToBase {
public:
    void Open() override;
    bool GiveOrder() const override;
    void OnOutPlayer(eBASE base);  // home: the batter
    static bool CheckToDefensePosition(eGroupPosition group, eDefensePosition position);

    std::vector<Ref<SceneObject>> leavers;  // buttons: the batter, then the runners from first base on
    Ref<KXUIInGameToTraceTarget> leaverMark;
    FIELDS_AFTER(KXUIChangePlayerToBase, leavers, leaverMark)
    METHODS(OnInPlayer, OnOutPlayer)

private:
    eBASE m_eBase = eBASE::BASE_HOME;  // of the player who leaves
};
