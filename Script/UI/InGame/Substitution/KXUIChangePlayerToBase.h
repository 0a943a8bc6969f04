#pragma once
// A page of the substitution popup: the leaving and the incoming player side by side, and the bench to choose from.
#include "Script/Framework/MatchEnums.h"
#include "engine/ui/Control.h"

class KXActor;
class KXUIInGameToPlayerInfo;
class KXUIInGameToTraceTarget;

class KXUIChangePlayerToBase : public engine::Control {
public:
    virtual void Open() = 0;             // chooses the present batter or pitcher to leave
    virtual bool GiveOrder() const = 0;  // of the chosen substitution
    bool IsChange() const { return m_pSelectOutPlayer && m_pSelectInPlayer; }
    void OnInPlayer(int index);  // from 1

    Ref<KXActor> m_pSelectOutPlayer, m_pSelectInPlayer;
    Ref<KXUIInGameToPlayerInfo> m_pOutPlayerInfo, m_pInPlayerInfo;
    std::vector<Ref<KXUIInGameToPlayerInfo>> bench;
    Ref<KXUIInGameToTraceTarget> chosenMark;
    Ref<SceneObject> m_pNonPlayer;  // shown when the bench is empty
    FIELDS_AFTER(engine::Control, m_pOutPlayerInfo, m_pInPlayerInfo, bench, chosenMark, m_pNonPlayer)
    METHODS(OnInPlayer)

protected:
    // Also clears the incoming choice and lists the candidates anew.
    void SetOutPlayer(KXActor* actor, const OrderedMap<eEnterOrder, KXActor*>& substitutes);

private:
    void SetComparePlayer() const;
};
