#pragma once
// What the infielders behind the bases share: they run to their base when a runner steals, on a pick-off and on a wild
// pitch, and look for a relay, a base to cover or one to back up whenever they stand without the ball.
#include "Script/Match/Action/KXActionDefender_PvPAI.h"

class KXActionBaseman : public KXActionDefender_PvPAI {
public:
    explicit KXActionBaseman(eBASE base) : m_eBase(base) {}

    void SetStealPlay() override;
    void SetCheckPlay() override;
    void SetPitchErrorPlay() override;
    void OnFixedUpdateToIdleOfWithOutBall(int stateID) override;

protected:
    virtual eBASE GetPlayBase() { return m_eBase; }  // to cover when runners or pitcher act
    bool MayLookAround(int stateID);                 // he still stands there, free to act
    bool GoToRelay();
    bool GoToCover(eBASE base);  // if it needs him
    void CoverBase(eBASE base, Vec3 arrivalLookPos = {});
    void BackUpBase(eBASE base);
    void CoverOrBackUp(eBASE coverBase, eBASE backUpBase);

    eBASE m_eBase;  // his own
};

// The second baseman and the short stop: whoever is nearer has second base, and one of them relays the throws of the
// outfielder on his side.
class KXActionMiddleInfielder : public KXActionBaseman {
public:
    explicit KXActionMiddleInfielder(eDefensePosition neighbour)
        : KXActionBaseman(eBASE::BASE_2), m_eNeighbour(neighbour) {}

    void OnFixedUpdateToIdleOfWithOutBall(int stateID) override;
    // Claims of a back-up; true when he has one already.
    bool CheckAIToBaseBackUpOfBase2();
    bool CheckAIToBaseBackUpOf2Or3();
    virtual bool CheckAIToBaseBackUpOfBase3() { return true; }

protected:
    eBASE GetPlayBase() override;
    bool HasClaim() const;
    bool IsSecondMine() const;

    eDefensePosition m_eNeighbour;
};

class KXActionBase1 : public KXActionBaseman {
public:
    KXActionBase1() : KXActionBaseman(eBASE::BASE_1) {}
};
class KXActionBase2 : public KXActionMiddleInfielder {
public:
    KXActionBase2() : KXActionMiddleInfielder(eDefensePosition::SHORTSTOP) {}
};
class KXActionBase3 : public KXActionBaseman {
public:
    KXActionBase3() : KXActionBaseman(eBASE::BASE_3) {}
};
class KXActionShortStop : public KXActionMiddleInfielder {
public:
    KXActionShortStop() : KXActionMiddleInfielder(eDefensePosition::BASE2) {}

    bool CheckAIToBaseBackUpOfBase3() override;  // for flies to the third baseman
};
