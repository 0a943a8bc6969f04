#include "Script/UI/Kit/KeyedList.h"

#include "engine/scene/Template.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Spring.h"
#include "engine/ui/Strip.h"

namespace {

constexpr float Margin = 20;  // rows this near to the window count as in view

float HeightOf(const SceneObject& row) { return static_cast<float>(row.Get<Widget>()->Height()); }

}  // namespace

// ---- the content

void KeyedList::Show(std::vector<Entry> entries, Fill fill) {
    std::unordered_map<const void*, size_t> indexOf;
    std::vector<float> heights;
    for (const Entry& entry : entries) {
        indexOf.emplace(entry.key.get(), heights.size());
        heights.push_back(HeightOf(*patterns[entry.pattern]));
    }
    for (size_t old = 0; old < m_entries.size(); ++old)
        if (const auto kept = indexOf.find(m_entries[old].key.get()); kept != indexOf.end())
            heights[kept->second] = m_heights[old];

    const bool wasAtStart = Window().y + Window().height >= 0;
    for (Slot& slot : m_slots)
        if (slot.key && !indexOf.contains(slot.key.get())) Release(slot);
    const Slot* anchor = wasAtStart ? nullptr : Anchor();
    const float anchorTop = anchor ? m_tops[anchor->index] : 0;
    for (Slot& slot : m_slots)
        if (slot.key) slot.index = indexOf.at(slot.key.get());

    m_entries = std::move(entries);
    m_heights = std::move(heights);
    m_fill = std::move(fill);
    Stack(anchor ? std::optional(anchor->index) : std::nullopt, anchorTop);
    if (empty) empty->SetActive(m_entries.empty());
    Refresh();
}

void KeyedList::Refresh() {
    for (Slot& slot : m_slots) slot.filled = false;
    m_changed = true;
    Update();
}

const SceneObject* KeyedList::Find(const Key& key) const {
    const auto slot = std::ranges::find(m_slots, key, &Slot::key);
    return key && slot != m_slots.end() ? slot->row.Get() : nullptr;
}

// ---- scrolling

void KeyedList::ScrollTo(size_t index) {
    m_scrollTarget = index;
    Update();
}

bool KeyedList::IsAtEnd() const {
    if (m_scrollTarget) return *m_scrollTarget + 1 >= m_entries.size();
    return Window().y <= Margin - static_cast<float>(column->Height());
}

// The panel's window in the column's space, where the rows lie below 0.
Rect KeyedList::Window() const {
    Rect window = view->GetPanel()->View();
    window.y -= column->Place().LocalPosition().y;
    return window;
}

void KeyedList::Centre(size_t index) {
    Spring::Stop(view->Object());
    view->momentum = {};
    view->MoveRelative({0, Window().Center().y + m_tops[index] + m_heights[index] / 2});
    KeepWithinBounds();
}

// A column that is shorter than the window hangs from its top.
void KeyedList::KeepWithinBounds() {
    const Rect window = Window();
    const float border = view->GetPanel()->softness.y;
    const float scrolled = border - window.y - window.height;
    const float most = std::max(static_cast<float>(column->Height()) - window.height + 2 * border, 0.0f);
    const float way = Clamp(scrolled, 0.0f, most) - scrolled;
    if (way != 0) view->MoveRelative({0, way});  // else the view may still follow its window
}

// ---- the rows

void KeyedList::OnLate() {
    Update();
    ListFrame::OnLate();
}

// A row's height is known only once it is filled, and moves the rows after it: this goes on until all stand still.
void KeyedList::Update() {
    if (!Active()) return;
    const auto target = std::exchange(m_scrollTarget, std::nullopt);
    const bool changed = std::exchange(m_changed, false);
    do {
        if (target && !m_entries.empty()) {
            Centre(std::min(*target, m_entries.size() - 1));
        } else if (changed && !view->Dragging()) {
            KeepWithinBounds();
        }
    } while (FillView());

    for (const Slot& slot : m_slots) {
        if (!slot.key) continue;
        const Rect own = slot.row->Get<Widget>()->LocalRect();
        slot.row->place.SetLocalPosition(
            {slot.row->place.LocalPosition().x, -m_tops[slot.index] - own.y - own.height, 0});
    }
    view->InvalidateBounds();
}

// Gives each entry in view a filled row. True when that has changed a height.
bool KeyedList::FillView() {
    const Rect window = Window();
    const auto countAbove = [&](float y) {
        return static_cast<size_t>(std::ranges::upper_bound(m_tops, -y) - m_tops.begin());
    };
    const size_t first = std::max<size_t>(countAbove(window.y + window.height + Margin), 1) - 1;
    const size_t end = countAbove(window.y - Margin);
    if (!view->Dragging())  // the row under the finger has to hear the end of the drag
        for (Slot& slot : m_slots)
            if (slot.key && (slot.index < first || slot.index >= end)) Release(slot);

    const Slot* anchor = Anchor();
    const auto fixedIndex = anchor ? std::optional(anchor->index) : std::nullopt;
    bool resized = false;
    for (size_t index = first; index < end; ++index) {
        Slot& slot = SlotFor(index);
        if (std::exchange(slot.filled, true)) continue;
        m_fill(*slot.row, index);
        for (Strip* line : slot.row->AllDown<Strip>()) line->Arrange();  // their own turn in this frame may be over
        const float height = HeightOf(*slot.row);
        resized |= std::exchange(m_heights[index], height) != height;
    }
    if (resized) Stack(fixedIndex, fixedIndex ? m_tops[*fixedIndex] : 0);
    return resized;
}

// The entry's own row, else a free one of its kind, else a new one.
KeyedList::Slot& KeyedList::SlotFor(size_t index) {
    const Entry& entry = m_entries[index];
    auto slot = std::ranges::find_if(m_slots, [&](const Slot& one) { return one.key && one.index == index; });
    if (slot != m_slots.end()) return *slot;
    slot = std::ranges::find_if(m_slots, [&](const Slot& one) { return !one.key && one.pattern == entry.pattern; });
    Slot& taken = slot != m_slots.end() ? *slot : m_slots.emplace_back();
    taken = {taken.row ? taken.row.Get() : Instantiate(*patterns[entry.pattern], &column->Object()), entry.pattern,
             entry.key, index};
    taken.row->SetActive(true);
    return taken;
}

void KeyedList::Release(Slot& slot) {
    slot.key = nullptr;
    slot.row->SetActive(false);
}

// The topmost row, which keeps its place on the screen when others come, go or grow.
const KeyedList::Slot* KeyedList::Anchor() const {
    const Slot* topmost = nullptr;
    for (const Slot& slot : m_slots)
        if (slot.key && (!topmost || slot.index < topmost->index)) topmost = &slot;
    return topmost;
}

// Works out the tops, and shifts the column so that one entry stays where `fixedTop` was.
void KeyedList::Stack(std::optional<size_t> fixedIndex, float fixedTop) {
    m_tops.clear();
    float top = 0;
    for (float height : m_heights) {
        m_tops.push_back(top);
        top += height + gap;
    }
    column->SetHeight(ToInt(top - gap));
    if (fixedIndex)
        column->Place().SetLocalPosition(column->Place().LocalPosition() + Vec3{0, m_tops[*fixedIndex] - fixedTop, 0});
}

std::vector<SceneObject*> KeyedList::ArrangedRows() {
    std::ranges::sort(m_slots, {}, &Slot::index);
    std::vector<SceneObject*> rows;
    for (const Slot& slot : m_slots)
        if (slot.key) rows.push_back(slot.row);
    return rows;
}

DESCRIBE(KeyedList)
