#pragma once
// Base of the screens that present one chest. Their template holds a ChestSummary.
#include "Script/UI/Controls/ChestSummary.h"
#include "Script/UI/Framework/BaseUI.h"

class BoxCommomUIControl : public BaseUI {
public:
    Ref<ChestSummary> m_summary;
    FIELDS_AFTER(BaseUI, m_summary)

    virtual void Set_Box(const StaticData::sd_RewardChest& chest) { m_summary->Set(chest); }
};
