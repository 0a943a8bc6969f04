#pragma once
// The editor of the three league line-ups and of the full-count event's. A changed line-up is saved when another is
// chosen, when its batting order is confirmed, and when the screen is left.
//
//   KXUIManager::Instance()->OpenUI<CardMenu>()->Set(CardMenu::eKind::League);
#include "Script/UI/Cards/SquadEditor.h"

class CardMenu : public SquadEditor {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Player/CardMenu"};
    NAMED_ENUM(eKind, League = 0, EventMode_FullCount)

    void Set(eKind kind);

    // These do what the player's taps would. A card that isn't there ends them.
    void Set_TutorialSelectCard(int cardUID, bool isLineUp);
    void On_SelectCardAndLevelUp(int cardUID);
    void On_SelectCardAndReplace(int cardUID);  // of the collection

    void OnClick_LineUp123(int number);

    void OnCreate() override;
    void Focus(bool isNew) override;

    Ref<SceneObject> go_LeagueLineUp;  // its children are the three tabs
    FIELDS_AFTER(SquadEditor, go_LeagueLineUp)
    METHODS(OnClick_LineUp123)

private:
    bool CanReplace(Control_PlayerCard& card) const override;
    bool CanSwap(const Card& selected, const Card& other) const override;
    PlayerCardInfo* OpenCardInfo() const override;
    void OpenBatterOrder() override;
    void Save() override;

    void Refresh_UI(PacketData::eLineupType lineUp);
    void SaveBatterOrder(const std::vector<int64_t>& order);
    void Check_DiffandSend();
};
