#pragma once
// A wheel of players with a filter by grade. It is dragged, flicked or tapped, and comes to rest with one player on its
// line: he is the chosen one. A long list goes round; a short one has two ends.
#include <set>

#include "Script/Game.h"
#include "engine/ui/Touches.h"

class KXActor;
class KXUIExercisePlayerCard;
namespace engine {
class Label;
}

class KXUIExercisePlayerWheel : public engine::Control, public engine::Touchable {
public:
    static constexpr float SlotHeight = 66;

    void Open(const std::vector<KXActor*>& roster, const KXActor* current);  // with all grades on
    void ClickGrade(eCardGrade grade);   // a grade stays on when the wheel would be empty without it
    void Exclude(const KXActor* other);  // nobody meets himself
    KXActor* Selected() const;           // none when the wheel is empty
    bool IsAtRest() const { return !m_held && m_turn == m_target; }
    const std::vector<KXActor*>& Players() const { return m_players; }

    void OnFrame() override;
    void TouchPress(bool begins) override;
    void TouchDrag(Vec2 units) override;
    void TouchClick() override;

    std::vector<Ref<KXUIExercisePlayerCard>> slots;  // an odd number
    std::vector<Ref<SceneObject>> grades;            // by grade, the common one first
    Ref<engine::Label> place;                        // "12 / 140"
    FIELDS_AFTER(engine::Control, slots, grades, place)
    METHODS(ClickGrade)

private:
    std::vector<KXActor*> Filtered() const;
    void Sort(const KXActor* select);
    bool GoesRound() const;
    float WithinEnds(float turn) const;
    std::optional<size_t> IndexAt(float turn) const;  // of the player nearest to that turn; none beyond the ends
    void ShowSlots();

    std::vector<KXActor*> m_roster, m_players;
    std::set<eCardGrade> m_grades;
    const KXActor* m_excluded = nullptr;
    // In slots: at a turn of n, player n is on the line.
    float m_turn = 0, m_target = 0, m_turnLastFrame = 0;
    float m_speed = 0;  // slots a second, while it is held
    bool m_held = false;
};
