// The list of records: few rows for many entries, and a view that stands still while the entries change.
#include "Script/UI/Kit/KeyedList.h"

#include "engine/scene/Template.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"
#include "tests/Script/UI/Lobby.h"

namespace {

// Record n has the name "n"; every third one is twice as high as its pattern.
struct Numbers : TestLobby {
    explicit Numbers(int count) {
        const auto page = Template::Read("Page", "Page | + Panel\n    List : UI/Menu/KeyedList\n        Patterns\n"
                                                 "            Row : UI/Menu/Row\n");
        list = Instantiate(*page, &TheUi().Top())->GetDown<KeyedList>();
        for (int i = 0; i < count; ++i) records.push_back(std::make_shared<int>(i));
        Show();
    }
    void Show() {
        list->Show<Widget>(records, [](Widget& row, const std::shared_ptr<int>& number, size_t /*index*/) {
            row.Object().name = std::to_string(*number);
            row.SetHeight(*number % 3 == 0 ? 136 : 68);
        });
        Steps(2);
    }
    // The top and bottom edge of a record's row, upwards from the middle of the list, which is 400 high.
    std::pair<int, int> Edges(const std::shared_ptr<int>& record) const {
        const Widget* row = list->RowOf<Widget>(record);
        if (!row) throw std::runtime_error(Format("{0} has no row", *record));
        EXPECT_EQ(row->Object().name, std::to_string(*record));
        const Corners corners = row->WorldCorners();
        return {std::lround(list->Place().ToLocal(corners[1]).y), std::lround(list->Place().ToLocal(corners[0]).y)};
    }

    KeyedList* list = nullptr;
    std::vector<std::shared_ptr<int>> records;
};

}  // namespace

TEST(KeyedList, AThousandRecordsTakeAFewRowsThatNeverOverlap) {
    Numbers numbers(1000);
    EXPECT_EQ(numbers.Edges(numbers.records[0]), std::pair(200, 64));
    EXPECT_EQ(numbers.Edges(numbers.records[1]), std::pair(56, -12));
    for (int i = 0; i < 3; ++i) numbers.Drag(*numbers.list, {0, 300});
    EXPECT_FALSE(numbers.list->RowOf<Widget>(numbers.records[0]));
    EXPECT_EQ(numbers.Edges(numbers.records[10]).second - 8, numbers.Edges(numbers.records[11]).first);

    numbers.list->ScrollTo(500);
    EXPECT_EQ(numbers.Edges(numbers.records[500]), std::pair(34, -34));
    EXPECT_FALSE(numbers.list->IsAtEnd());
    numbers.list->ScrollToEnd();
    EXPECT_EQ(numbers.Edges(numbers.records[999]), std::pair(-64, -200));
    EXPECT_TRUE(numbers.list->IsAtEnd());
    EXPECT_LT(numbers.list->column->Object().Children().size(), 14u);
}

TEST(KeyedList, WhatIsInViewStaysWhileRecordsComeAndGo) {
    Numbers numbers(40);
    const auto read = numbers.records[20];
    numbers.list->ScrollTo(20);
    const auto edges = numbers.Edges(read);
    const Widget* row = numbers.list->RowOf<Widget>(read);
    numbers.records.erase(numbers.records.begin(), numbers.records.begin() + 5);
    numbers.records.push_back(std::make_shared<int>(40));
    numbers.Show();
    EXPECT_EQ(numbers.Edges(read), edges);
    EXPECT_EQ(numbers.list->RowOf<Widget>(read), row);

    numbers.records = {read};
    numbers.Show();
    EXPECT_EQ(numbers.Edges(read), std::pair(200, 132));
    EXPECT_FALSE(numbers.list->empty->ActiveSelf());
    numbers.records.clear();
    numbers.Show();
    EXPECT_TRUE(numbers.list->empty->ActiveSelf());
    EXPECT_FALSE(row->Object().ActiveSelf());
}

// As a screen that is opened again after the desktop has given the window another shape.
TEST(KeyedList, IsAtItsStartThoughItsWindowHasChangedWhileItWasHidden) {
    for (const int height : {200, 600})
        for (const bool opensAnew : {false, true}) {
            Numbers numbers(40);
            numbers.list->Object().SetActive(false);
            numbers.list->Object().Get<Widget>()->SetHeight(height);
            numbers.list->Object().SetActive(true);
            if (opensAnew) numbers.list->ScrollToStart();
            numbers.Show();
            EXPECT_EQ(numbers.Edges(numbers.records[0]).first, height / 2) << opensAnew;
        }
}
