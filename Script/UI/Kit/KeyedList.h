#pragma once
// A scrolling column with a row for each record of a list: chat, members, clubs, rankings (template UI/Menu/KeyedList).
// Only the rows in view exist, so its length costs nothing. A row stays with its record, whose identity is the key, and
// what the player is reading stays in place while records come and go. Rows may differ in kind and in height.
//
//   ranking->Show<RankingRow>(entries, [this](RankingRow& row, const auto& entry, size_t index) { row.Set(...); });
//
// The list keeps the function and calls it whenever a row comes into view: it must capture nothing that ends earlier.
#include "Script/UI/Kit/ListFrame.h"

class KeyedList : public ListFrame {
public:
    using Key = std::shared_ptr<const void>;
    struct Entry {
        Key key;
        size_t pattern = 0;
    };
    using Fill = std::function<void(SceneObject& row, size_t index)>;  // may change the height of the row's widget

    std::vector<Ref<SceneObject>> patterns;  // of the rows, one for each kind; each has a widget
    Ref<engine::Widget> column;              // the rows' parent, as high as all of them
    float gap = 8;
    FIELDS_AFTER(ListFrame, patterns, column, gap)

    // Replaces the content and fills every row in view anew. A hidden list does so when it is shown.
    void Show(std::vector<Entry> entries, Fill fill);
    // The same for rows of the first pattern. Row is a component on its top object.
    template<class Row, class T, class F> void Show(std::vector<std::shared_ptr<T>> records, F fill) {
        std::vector<Entry> entries;
        for (const auto& record : records) entries.push_back({record});
        Show(std::move(entries), [records = std::move(records), fill](SceneObject& row, size_t index) {
            fill(*row.Get<Row>(), records[index], index);
        });
    }
    void Refresh();  // fills the rows in view anew

    size_t Count() const { return m_entries.size(); }
    template<class Row> Row* RowOf(const Key& key) const {  // none while the record is out of view
        const SceneObject* row = Find(key);
        return row ? row->Get<Row>() : nullptr;
    }

    void ScrollToStart() { ScrollTo(0); }
    void ScrollToEnd() { ScrollTo(SIZE_MAX); }
    void ScrollTo(size_t index);  // to the middle, as far as the list's ends allow
    bool IsAtEnd() const;

    void OnLate() override;

private:
    struct Slot {
        Ref<SceneObject> row;
        size_t pattern = 0;
        Key key;  // none: the row is hidden and free
        size_t index = 0;
        bool filled = false;
    };

    std::vector<SceneObject*> ArrangedRows() override;
    const SceneObject* Find(const Key& key) const;
    void Update();
    bool FillView();
    Slot& SlotFor(size_t index);
    void Release(Slot& slot);
    const Slot* Anchor() const;
    void Stack(std::optional<size_t> fixedIndex, float fixedTop);
    void Centre(size_t index);
    void KeepWithinBounds();
    engine::Rect Window() const;

    std::vector<Entry> m_entries;
    Fill m_fill;
    std::vector<float> m_heights;  // by entry; its pattern's until its row has been filled
    std::vector<float> m_tops;     // by entry, downwards from the column's top
    std::vector<Slot> m_slots;
    std::optional<size_t> m_scrollTarget = 0;
    bool m_changed = false;  // the content, since the last Update
};
