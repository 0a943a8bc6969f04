#include "Script/UI/InGame/Practice/KXUIExercisePlayerWheel.h"

#include <numeric>

#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/Practice/KXUIExercisePlayerCard.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Ui.h"

namespace {

constexpr size_t MostWithEnds = 6;    // players; a longer list goes round
constexpr float FlickSeconds = 0.3f;  // a flick carries as far as the finger would have in this time
constexpr float GlideRate = 9;        // of the exponential approach to the target, per second
constexpr float RestDistance = 0.01f;

std::pair<eCardGrade, int> SortKey(const KXActor* actor) {
    return {actor->Info()->Card().CardGrade, actor->Info()->CardUID};
}
bool IsSameCard(const KXActor* a, const KXActor* b) { return a && b && a->Info()->CardUID == b->Info()->CardUID; }

}  // namespace

// ---- the list

void KXUIExercisePlayerWheel::Open(const std::vector<KXActor*>& roster, const KXActor* current) {
    m_roster = roster;
    m_excluded = nullptr;
    m_grades = {eCardGrade::Common, eCardGrade::Rare, eCardGrade::Epic, eCardGrade::Legendary};
    m_held = false;
    Sort(current);
}

void KXUIExercisePlayerWheel::ClickGrade(eCardGrade grade) {
    const KXActor* selected = Selected();
    if (!m_grades.erase(grade) || Filtered().empty()) m_grades.insert(grade);
    Sort(selected);
}

void KXUIExercisePlayerWheel::Exclude(const KXActor* other) {
    if (std::exchange(m_excluded, other) != other) Sort(Selected());
}

std::vector<KXActor*> KXUIExercisePlayerWheel::Filtered() const {
    std::vector<KXActor*> players = m_roster;
    std::erase_if(players, [this](const KXActor* actor) {
        return !m_grades.contains(actor->Info()->Card().CardGrade) || IsSameCard(actor, m_excluded);
    });
    return players;
}

void KXUIExercisePlayerWheel::Sort(const KXActor* select) {
    m_players = Filtered();
    std::ranges::stable_sort(m_players, {}, SortKey);
    const auto found = std::ranges::find_if(m_players, [select](auto* actor) { return IsSameCard(actor, select); });
    m_turn = m_target = m_turnLastFrame = found == m_players.end() ? 0 : static_cast<float>(found - m_players.begin());
    for (size_t i = 0; i < grades.size(); ++i)
        SetLookIfAny(*grades[i], m_grades.contains(static_cast<eCardGrade>(i + 1)) ? "On" : "Off");
    ShowSlots();
}

KXActor* KXUIExercisePlayerWheel::Selected() const {
    const auto index = IndexAt(m_turn);
    return index ? m_players[*index] : nullptr;
}

// ---- turning

bool KXUIExercisePlayerWheel::GoesRound() const { return m_players.size() > MostWithEnds; }

float KXUIExercisePlayerWheel::WithinEnds(float turn) const {
    return GoesRound() ? turn : std::max(0.0f, std::min(turn, static_cast<float>(m_players.size()) - 1));
}

std::optional<size_t> KXUIExercisePlayerWheel::IndexAt(float turn) const {
    const long nearest = std::lround(turn), count = std::ssize(m_players);
    if (!GoesRound() && (nearest < 0 || nearest >= count)) return std::nullopt;
    return static_cast<size_t>((nearest % count + count) % count);
}

void KXUIExercisePlayerWheel::TouchPress(bool begins) {
    m_held = begins;
    if (!begins) m_target = WithinEnds(std::round(m_turn + m_speed * FlickSeconds));
    m_speed = 0;
    m_turnLastFrame = m_turn;
}

void KXUIExercisePlayerWheel::TouchDrag(Vec2 units) {
    m_turn = WithinEnds(m_turn + units.y / SlotHeight);
    ShowSlots();
}

void KXUIExercisePlayerWheel::TouchClick() {
    const Touch& touch = *TheTouches().Current();
    if (touch.drag) return;
    const float aboveLine = Place().ToLocal(TheUi().ToWorld(touch.point)).y;
    m_target = WithinEnds(std::round(m_turn - aboveLine / SlotHeight));
}

void KXUIExercisePlayerWheel::OnFrame() {
    const float seconds = Time().UnscaledDelta();
    if (IsAtRest() || seconds <= 0) return;
    if (m_held) {  // averaged, since a finger does not report in every frame
        m_speed = std::midpoint(m_speed, (m_turn - std::exchange(m_turnLastFrame, m_turn)) / seconds);
        return;
    }
    m_turn = std::lerp(m_target, m_turn, std::exp(-GlideRate * seconds));
    if (std::abs(m_target - m_turn) < RestDistance) m_turn = m_target;
    ShowSlots();
}

void KXUIExercisePlayerWheel::ShowSlots() {
    float turn = std::round(m_turn) - static_cast<float>(slots.size() / 2);
    for (const auto& slot : slots) {
        const auto index = IndexAt(turn);
        slot->Object().SetActive(index.has_value());
        slot->Place().SetLocalPosition({0, (m_turn - turn++) * SlotHeight, 0});  // then `turn` is the next slot's
        if (index) slot->SetInfo(m_players[*index]->Info()->Card());
    }
    const auto chosen = IndexAt(m_turn);
    Write(place, Format("{0} / {1}", chosen ? *chosen + 1 : 0, m_players.size()));
}

DESCRIBE(KXUIExercisePlayerWheel)
