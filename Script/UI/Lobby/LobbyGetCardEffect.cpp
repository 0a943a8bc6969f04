/*
 * Starts the flight of cards that the player receives.
 */
#include "Script/UI/Lobby/LobbyGetCardEffect.h"

#include "Script/UI/Money/MoneyController.h"

// arr_SO_MoveEffect holds one flight for each grade.
void LobbyGetCardEffect::Play(int count, eCardGrade grade, std::optional<Vec3> from) {
    // Grade 1 takes entry 0. A grade of 0 would wrap round to a huge index, which at() rejects
    // like any grade without a flight.
    SO_MoveEffectByCount flight(arr_SO_MoveEffect.at(static_cast<size_t>(grade) - 1));
    flight.m_iCrateCount = count;
    flight.v3_Position = from.value_or(Vec3());
    Make_MoneyController()->StartEffect(flight, Object(), 0);
}

MoneyController* LobbyGetCardEffect::Make_MoneyController() {
    return Keep(KXUIManager::Instance()->OpenUI<CardEffectController>());
}

DESCRIBE(LobbyGetCardEffect)
