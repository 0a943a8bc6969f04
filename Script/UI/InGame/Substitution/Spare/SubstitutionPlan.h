#pragma once
// The substitutions that a player puts together during a time-out of a ranked match, and the rules that they must meet.
// A place is an index into `lineUp`: when batting the batter and the three bases, else the nine positions from the
// pitcher to right field.
#include <map>

#include "Script/Framework/MatchEnums.h"
#include "Script/Game.h"

struct SubstitutionPlan {
    struct Player {
        int card = 0;  // 0: the place is empty
        eGroupPosition group{};
    };
    enum class Need { Free, MustChange, CannotChange };
    static constexpr size_t Mound = 0;

    static eDefensePosition PositionOf(size_t place) { return static_cast<eDefensePosition>(place + 1); }

    Player At(size_t place) const;  // with the substitutes
    Need NeedOf(size_t place) const;
    std::vector<Player> FreeBench(eGroupPosition group) const;  // not chosen yet
    bool MayConfirm() const;
    bool MayCancel() const;

    // The place's own player undoes its substitution; another fielder swaps places with him.
    void Replace(size_t place, int card);
    void AutoSet();  // discards the choices and makes only those that are needed

    bool isBatting = false;
    bool isPitcherSpent = false;  // he has reached his pitch count
    std::vector<Player> lineUp, bench;
    std::map<size_t, Player> substitutes;

private:
    bool HasOnBench(eGroupPosition group) const;
    bool NeedsChange(size_t place, const Player& player) const;
    void Put(size_t place, const Player& player);
};
