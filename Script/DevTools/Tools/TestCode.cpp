#include "Script/DevTools/Console/DevTool.h"
#include "Script/DevTools/Tools/ToolStage.h"
#include "Script/UI/Widgets/UIFlatList.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"

// A list that grows by ten items when it is scrolled to one of its ends.
class TestCode : public DevTool {
public:
    int minIndex = 0, maxIndex = 0;  // of the list's items
    bool isGrowing = false;
    FIELDS_AFTER(DevTool)
    MORE_FIELDS(minIndex, maxIndex, isGrowing)

    void OnCreate() override {
        constexpr int Rows = 9;  // one more than the view holds
        m_list = ToolStage::Show("GrowingList").GetDown<UIFlatList>();
        for (int i = 0; i < Rows; ++i) Instantiate(Template::FromContent("UI/DevTools/ListRow"), &m_list->Object());
        m_list->onInitializeItem = {this, "Fill", [](SceneObject* row, int, int realIndex) {
                                        row->Get<Label>()->SetText(std::to_string(realIndex));
                                    }};
        m_list->onRestrictWithinPanel = {this, "Grow", [this](bool atStart) {
                                             if (!std::exchange(isGrowing, true)) Start(Grow(atStart));
                                         }};
        m_list->ScrollTarget(0, 0);
    }
    void OnFrame() override {
        if (m_list) std::tie(minIndex, maxIndex) = std::pair(m_list->minIndex, m_list->maxIndex);
    }

private:
    Routine<> Grow(bool atStart) {
        constexpr int Items = 10;
        Log("RestrictWithinPanel");
        co_await Seconds(0.5f);
        isGrowing = false;
        if (m_list) atStart ? m_list->Expand_Low(Items) : m_list->Expand_High(Items);
    }

    Ref<UIFlatList> m_list;
};

DEV_TOOL(TestCode, Test)
