#pragma once
// A bar whose sections between marked points stand for different ranges of a score.
#include "engine/ui/Control.h"

namespace engine {
class Widget;
}  // namespace engine

class CustomSplitProgress : public Control {
public:
    struct PartitionInfo {
        Vec3 worldPosition;
        int value = 0;
        float T = 0;  // share of the bar up to here; set by Init
    };

    Ref<Widget> bar;   // its pivot is on the left
    int minWidth = 0;  // that its rounded ends need
    FIELDS_AFTER(Control, bar, minWidth)

    void Init(std::vector<PartitionInfo> partitions, int width);  // ascending by value
    int GetWidth(int score) const;
    int GetMinWidth() const { return minWidth; }
    int Width() const { return m_shownWidth; }
    void SetValue(int score) { SetWidth(GetWidth(score)); }
    void SetWidth(int width);  // 0 or less draws nothing

private:
    std::vector<PartitionInfo> m_partitions;
    int m_fullWidth = 0, m_shownWidth = 0;
};
