#include "Script/UI/Widgets/CustomSplitProgress.h"

#include "engine/ui/Widget.h"

void CustomSplitProgress::Init(std::vector<PartitionInfo> partitions, int width) {
    m_partitions = std::move(partitions);
    m_fullWidth = width;
    SetWidth(width);
    if (m_partitions.empty()) return;
    if (bar) bar->Place().SetPosition(m_partitions.front().worldPosition);
    const float first = m_partitions.front().worldPosition.x, length = m_partitions.back().worldPosition.x - first;
    for (PartitionInfo& partition : m_partitions)
        partition.T = length != 0 ? (partition.worldPosition.x - first) / length : 0;
    m_partitions.back().T = 1;
}

int CustomSplitProgress::GetWidth(int score) const {
    const auto next = std::find_if(m_partitions.begin(), m_partitions.end(),
                                   [&](const PartitionInfo& partition) { return partition.value > score; });
    if (next == m_partitions.begin()) return 0;
    if (next == m_partitions.end()) return m_fullWidth;
    const PartitionInfo& passed = *std::prev(next);
    const float share = static_cast<float>(score - passed.value) / static_cast<float>(next->value - passed.value);
    return ToInt(Mix(passed.T, next->T, share) * static_cast<float>(m_fullWidth));
}

void CustomSplitProgress::SetWidth(int width) {
    m_shownWidth = std::max(width, 0);
    if (!bar) return;
    bar->SetEnabled(width > 0);
    bar->SetWidth(std::max(width, minWidth));
}

DESCRIBE(CustomSplitProgress)
