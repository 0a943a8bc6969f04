#pragma once
// Announces a substitution of a ranked match: who leaves, who comes in, and at which place.
#include "Script/UI/InGame/IngameUI.h"

class Control_PlayerCard;
class KXActor;
namespace engine {
class Label;
}

class KXUIReplaceEventUI : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - ReplaceEventUI",
                                            .UIType = eUIType::Modeless};
    bool IsWanted() const override;
    void Present(bool shown) override;
    void OpenSample() override;

    Ref<Control_PlayerCard> m_inPlayerCard, m_outPlayerCard;
    Ref<Label> m_labelPosition;
    FIELDS(m_inPlayerCard, m_outPlayerCard, m_labelPosition)

private:
    void Set(const KXActor& incoming, const KXActor& outgoing);

    const KXActor* m_shown = nullptr;  // who comes in
};
