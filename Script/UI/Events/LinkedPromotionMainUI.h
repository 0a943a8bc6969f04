#pragma once
// The screen of a linked promotion. It holds the view that the chain's row names.
#include "Script/UI/Events/ViewHolder.h"

class LinkedPromotion;
class LinkedPromotionBehaviour;

class LinkedPromotionMainUI : public ViewHolder {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/LinkedPromotion/LinkedPromotion_Main",
                                            .IsCheckBackKey = true};
    // For each account, "ID_1" once the lobby has opened a chain by itself, and "ID_2" once its button has celebrated.
    static constexpr std::string_view FirstTimeKey = "LINKED_PROMOTION_FIRST_TIME_{0}";

    static void OpenUI(int promotionIDN);  // after the chain has been loaded again

    void Set(std::shared_ptr<LinkedPromotion> linkedPrmotion);
    void OnClick_Close() { Hide(); }
    void Hide() override;

    Ref<LinkedPromotionBehaviour> m_Component;
    FIELDS()
};
