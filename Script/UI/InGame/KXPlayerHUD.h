#pragma once
// Small labels that go with players on the field whose part in the play counts now: a fielder's name and how he
// catches, or throws, above his head; a runner's and his speed at his feet.
#include "Script/UI/InGame/IngameUI.h"

class KXActor;
class KXTeam;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Keeps its object over a point of the field; hidden where the picture doesn't show that.
class KXUIFollowTarget : public engine::Control {
public:
    FIELDS_AFTER(engine::Control)
    bool Follow(Vec3 vPoint);
};

class KXUIPlayerHUDController : public KXUIFollowTarget {
public:
    void SetPlayerName(std::string_view strName);
    void SetAbility(std::string_view strText, Color color);
    void SetActive(bool bActive, bool bExhausted);

    Ref<SceneObject> m_spritePlayerImage;  // the mark of an exhausted player
    Ref<engine::Label> m_labelPlayerName, m_labelAbility;
    FIELDS_AFTER(KXUIFollowTarget, m_spritePlayerImage, m_labelPlayerName, m_labelAbility)
};

class KXPlayerHUD : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - PlayerHUD",
                                            .UIType = eUIType::Modeless};
    std::optional<bool> IsWanted() const override;
    void OnLate() override;

    static std::string_view GetColorToAbility(float fValue);  // a role of the look

    std::vector<Ref<KXUIPlayerHUDController>> m_arrHUD;
    FIELDS(m_arrHUD)

private:
    static bool IsCalled();
    void Add(const KXTeam& cTeam);
    void SetHUDToAttacker(KXUIPlayerHUDController& cHUD, const KXActor& cActor) const;
    void SetHUDToDefender(KXUIPlayerHUDController& cHUD, const KXActor& cActor) const;
    size_t m_iUsed = 0;
};
