#pragma once
// Announces that a player's mood has changed. Rises and falls have a strip each, and wait for it in turn.
#include <deque>

#include "Script/Framework/MatchEnums.h"
#include "Script/UI/Framework/BaseUI.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"

struct MetalChangeInfo {
    std::string m_playerName;
    eMentalState m_beforeMentalState{}, m_nowMentalState{};
};

class MentalChangeItem : public engine::Control {
public:
    Ref<Label> label_name;
    Ref<Sprite> sprite_mentalbefore, sprite_mentalnow;
    FIELDS_AFTER(engine::Control, label_name, sprite_mentalbefore, sprite_mentalnow)

    void Set(const MetalChangeInfo& change);  // now, or after those before it
    void OnFrame() override;

private:
    void Begin();
    void Put();

    std::deque<MetalChangeInfo> m_changes;  // the first one is shown
    float m_slid = 0;                       // 0 to 1
    float m_shownSeconds = 0;               // since it has arrived
};

class MentalChange : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - MentalChange",
                                            .UIType = eUIType::Modeless};
    Ref<MentalChangeItem> m_cMentalChangeItem_Up, m_cMentalChangeItem_Down;
    FIELDS(m_cMentalChangeItem_Up, m_cMentalChangeItem_Down)

    void Set_MentalChange(std::string playername, eMentalState before, eMentalState now);
};
