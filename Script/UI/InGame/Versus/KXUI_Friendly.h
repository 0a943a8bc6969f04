#pragma once
// The give-up button of a friendly match, and the popup that waits for a friend who has dropped out.
#include "Script/UI/InGame/IngameUI.h"

class KXUI_Friendly : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Friendly",
                                            .UIType = eUIType::Modeless};
    void FriendlyPvPAbstaining();  // asks for confirmation first

    bool IsWanted() const override;
    void Present(bool shown) override;
    void OpenSample() override;

    FIELDS()
    METHODS(FriendlyPvPAbstaining)

private:
    void ShowAbsence();
    void GiveUp() { Port().GiveUp(); }
    void SendEndGame() { Port().ClaimWin(); }

    std::optional<int> m_shownSeconds;  // of the friend's absence; none while the popup is closed
};
