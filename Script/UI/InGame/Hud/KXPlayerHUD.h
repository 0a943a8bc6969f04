#pragma once
// The tags of the players whose part in the play counts now: a fielder's fielding or throwing, a runner's speed. They
// lie below a player's feet, so that they hide neither him nor the ball, and keep clear of the keys.
#include "Script/UI/InGame/IngameUI.h"

class KXActor;
class KXTeam;
class KXUIPlayerHUDController;

class KXPlayerHUD : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - PlayerHUD",
                                            .UIType = eUIType::Modeless};
    bool IsWanted() const override;
    void OnLate() override;

    std::vector<Ref<KXUIPlayerHUDController>> m_arrHUD;
    FIELDS(m_arrHUD)

private:
    static bool IsCalled();
    void Add(const KXTeam& team);
    void FindKeys();
    bool PutTag(KXUIPlayerHUDController& hud, Vec3 feet) const;
    bool IsOnKey(const KXUIPlayerHUDController& hud) const;
    bool IsOnTag(const KXUIPlayerHUDController& hud) const;

    size_t m_iUsed = 0;
    std::vector<Bounds> m_listKey;  // in the space of the tags
};
