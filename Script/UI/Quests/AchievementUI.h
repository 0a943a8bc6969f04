#pragma once
// The achievements: a card for each chain of long-term goals. The server's counters are kept in the Achievement model.
#include "Script/UI/Framework/BaseUI.h"

class AchievementPopup;
class ListBox;
namespace Tcp::Session::Game {
struct AchievementDataRequestAck;
}

class AchievementUI : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Achievement/AchievementUI", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    static void Open();      // asks the server for the counters first
    static void Set_Noti();  // notes whether an achievement can be claimed, for the dots of lobby and profile

    // Also stores the progress in the Achievement model.
    void Set(const Tcp::Session::Game::AchievementDataRequestAck& progress, bool scrollReset);
    void OnClick_Back() { Hide(); }
    void Hide() override;

    Ref<ListBox> shelf;
    Ref<AchievementPopup> m_AchievementPopup;
    FIELDS(shelf, m_AchievementPopup)
    METHODS(OnClick_Back)
};
