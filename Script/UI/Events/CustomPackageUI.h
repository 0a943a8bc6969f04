#pragma once
// The screens of the custom packages: the live packages of one kind in a column, and the steps of the chosen one.
//
//   CustomPackageUI_Base::Open(isUnlock, package->custom_seq);
#include "Script/ClientGameData/CustomPackage.h"
#include "Script/UI/Framework/BaseUI.h"

class CustomPackageSlot;
class ListBox;
class TimerUI;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class CustomPackageUI_Base : public BaseUI {
public:
    using Package = ClientGameData::CustomPackage::Package;

    static void Open(bool isUnlock, int64_t seq);

    void Set(int64_t seq);  // a package that isn't listed stands for the first; without any the screen closes
    const Package& Selected() const { return selectData; }
    const std::vector<Ref<CustomPackageSlot>>& Slots() const { return slots; }

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<ListBox> m_shelf, m_frames;
    Ref<TimerUI> m_ends;
    Ref<Sprite> m_player;
    Ref<Label> m_playerName;
    FIELDS_AFTER(BaseUI, m_shelf, m_frames, m_ends, m_player, m_playerName)

protected:
    virtual void SetPackageList() = 0;

    std::vector<Package> PackageList;

private:
    void SetRewardList();
    void SetFrameList();
    CustomPackageSlot& NextSlot() const;  // the last one when all are taken
    void OnBuy(CustomPackageSlot& slot);
    void Take(const CustomPackageSlot& slot);
    void ShowTaken(int64_t seq);
    void OnTimeOver(int64_t seq);
    void OnPackagesLoaded();

    Package selectData;
    std::vector<Ref<CustomPackageSlot>> slots;
};

// For a legendary card that has just been found.
class CustomPackageUI_Unlock : public CustomPackageUI_Base {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Customized_Package/Customized_popup_01",
                                            .IsCheckBackKey = true};
    FIELDS_AFTER(CustomPackageUI_Base)

private:
    void SetPackageList() override;
};

// For a card that has reached a level.
class CustomPackageUI_Level : public CustomPackageUI_Base {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Customized_Package/Customized_popup_02",
                                            .IsCheckBackKey = true};
    FIELDS_AFTER(CustomPackageUI_Base)

private:
    void SetPackageList() override;
};
