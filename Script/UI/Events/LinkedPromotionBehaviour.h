#pragma once
// The view of one linked promotion: its next rewards in a row, of which the first can be taken.
#include "engine/ui/Screen.h"

#include "Script/Game.h"

class ChestTooltip;
class KeyMotion;
class LinkedPromotion;
class LinkedPromotionItem;
class OpenBgmComponent;
class TimerUI;
struct OnClick_LinkedPromototion_ChestInfo;

class LinkedPromotionBehaviour : public ScreenPart {
public:
    void Set(std::shared_ptr<LinkedPromotion> linkedPrmotion, Callback<> onClose);
    bool IsRunning() const { return m_IsRunning; }  // an unlock, from the tap to the end of its animation

    void OnClick_UnLock();
    void OnClick_Close() { m_OnClose(); }

    void OnEnable() override;
    void OnDisable() override;

    std::vector<Ref<LinkedPromotionItem>> m_LinkedPromotionItemList;
    Ref<TimerUI> m_ends;
    Ref<KeyMotion> m_UnlockAnim;
    Ref<OpenBgmComponent> m_OpenBgmComp;
    Ref<ChestTooltip> m_tooltip;
    Ref<SceneObject> m_allTaken;
    FIELDS_AFTER(ScreenPart, m_LinkedPromotionItemList, m_ends, m_UnlockAnim, m_OpenBgmComp, m_tooltip, m_allTaken)
    METHODS(OnClick_UnLock, OnClick_Close)

private:
    void SetLinkedPromotionItems();
    void SetLinkedPromotionItem(int index, int rewardIDN);
    void OnToolTip(const OnClick_LinkedPromototion_ChestInfo& event);
    void OnResetLinkedPromotion();
    void OnTimeOver();
    void OnPresented();
    void OnFailed_UnLock() { m_IsRunning = false; }
    Routine<> Co_Unlock();
    Routine<> PlayToEnd(std::string_view clip);

    std::shared_ptr<LinkedPromotion> m_LinkedPromotion;
    Callback<> m_OnClose;
    bool m_IsRunning = false;
};
