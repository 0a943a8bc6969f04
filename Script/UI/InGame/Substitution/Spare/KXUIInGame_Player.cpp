#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_Player.h"

#include "Script/Match/Players/KXPlayerInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void KXUIInGame_Player::SetPlayer(const KXPlayerInfo& player, std::string_view place, SubstitutionPlan::Need need,
                                  Callback<> onClick) {
    m_spritePlayer->sprite = player.strPlayerName() + "_B";
    position->SetText(place);
    m_goRequire->SetActive(need == SubstitutionPlan::Need::MustChange);
    m_goDisable->SetActive(need == SubstitutionPlan::Need::CannotChange);
    m_actionClick = std::move(onClick);
}

void KXUIInGame_Player::Click_Player() {
    const Callback<> action = m_actionClick;  // a copy: it fills this button anew
    action();
}

DESCRIBE(KXUIInGame_Player)
