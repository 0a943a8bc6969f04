#pragma once
// The rewards of the user levels: one for everybody at each level, and a second one for buyers of the growth fund.
#include "Script/UI/Framework/BaseUI.h"

class GrowthFundCard;
class ListBox;
class MenuButton;
namespace engine {
class Label;
}
namespace Network {
struct PacketError;
}

class GrowthFundUI : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Player/GrowthFund", .UIType = eUIType::MainUI, .IsCheckBackKey = true};

    Ref<ListBox> m_shelf;
    Ref<MenuButton> m_GoBuy;
    Ref<SceneObject> m_bought;
    Ref<Label> m_level, m_gemTotal, m_goldTotal;
    FIELDS_AFTER(BaseUI, m_shelf, m_GoBuy, m_bought, m_level, m_gemTotal, m_goldTotal)
    METHODS(OnClick_Buy)

    void OnClick_Buy();
    Routine<> ShowUntil_UnLock();  // for a fund that was paid earlier: shows the unlocking, then closes

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

private:
    void Fill(bool isFundLocked);
    void ShowFund();
    void OnUserChanged();
    void StartUnLock();
    Routine<> Coroutine_UnLock();
    void OnPacketError(const Network::PacketError& error);

    std::vector<Ref<GrowthFundCard>> mListGrowthFundCard;
    RoutineHandle m_unlocking;
};
