/*
 * Shows a won piece of equipment with a flicker over it, and takes the player back to the lobby
 * when the button is released.
 */
#include "Script/UI/Challenge/KXChallengeRewardItem.h"

#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Session/KXSceneManagerKXT.h"

void KXChallengeRewardItem::OnStart() { m_spriteFlicker->SetAlpha(0); }

void KXChallengeRewardItem::SetEquipment(int equipmentID) {
    // Both checks precede the first write, so a bad ID leaves the old picture and name in place.
    KXUtil::Assert(equipmentID > 0, "_iEquipmentID by zero");
    const EquipmentData* equipment = KXHardKXT::GetEquipment(equipmentID);
    KXUtil::Assert(equipment != nullptr, "cEquipmentData is null");
    m_spriteEquipment->sprite = equipment->ImageName;
    Write(m_labelName, equipment->EquipmentName);
}

void KXChallengeRewardItem::FlickerStart() {
    m_spriteFlicker->SetAlpha(1);
    Start(ActionFlicker());
}

// The fades run one after another, 1 to 0, back to 1 and to 0, in about 0.31 seconds.
Routine<> KXChallengeRewardItem::ActionFlicker() {
    constexpr float Blink = 0.15f, Last = 0.01f;  // seconds
    co_await ActionFade(0, Blink);
    co_await ActionFade(1, Blink);
    co_await ActionFade(0, Last);
}

Routine<> KXChallengeRewardItem::ActionFade(float target, float seconds) {
    const float start = m_spriteFlicker->Alpha();
    // Clamping makes the fade end exactly on its target. For 0.15 seconds and frames of 0.1, part
    // is 0.67, then 1.33, which counts as 1. Even the shortest fade takes one frame.
    for (float part = 0; part < 1;) {
        co_await NextFrame();
        part += Time().Delta() / seconds;
        m_spriteFlicker->SetAlpha(Mix(start, target, Clamp01(part)));
    }
}

void KXChallengeRewardButtonController::onReleased() {
    if (!m_goOnButton->ActiveSelf()) return;  // the finger has left the button
    // The pressed look doubles as the mark of a valid press, so hiding it makes a second release
    // do nothing.
    Show(m_goOnButton, false);
    Single::GameInfo()->m_eGameMode = PacketData::eGameMode::None;
    Single::Scene()->GoTo(eSceneType::Lobby);
}

DESCRIBE(KXChallengeRewardItem)
DESCRIBE(KXChallengeRewardButtonController)
DESCRIBE(KXUIOpenNextChallengeLeagueManager)
