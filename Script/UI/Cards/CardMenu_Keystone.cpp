#include "Script/UI/Cards/CardMenu_Keystone.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Cards/LineUpRules.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "engine/anim/Curve.h"
#include "engine/render/Theme.h"

Routine<> CardMenu_Keystone::Show(Card secondBase, Card shortstop, PacketData::eLineupType lineUp) {
    constexpr float Approach = 0.25f;  // of the show's length
    constexpr float Apart = 420, Lean = 5;
    Object().SetActive(true);
    m_meeting->SetActive(false);
    auto *right = Control_Base::Get<Control_PlayerCard>(Parent_Card2B),
         *left = Control_Base::Get<Control_PlayerCard>(Parent_CardSS);
    ShowInLineUp(*right, secondBase, lineUp);
    ShowInLineUp(*left, shortstop, lineUp);
    for (float part = 0; part < 1; part += Time().UnscaledDelta() / TimeOf("Card.Keystone")) {
        const float near = Ease(EaseKind::EaseIn, Clamp01(part / Approach));
        for (const auto& [card, side] : {std::pair{right, 1.0f}, std::pair{left, -1.0f}}) {
            card->Place().SetLocalPosition({side * Apart * (1 - near), 0, 0});
            card->Place().SetLocalEuler({0, 0, -side * Lean * near});
        }
        if (part >= Approach && !m_meeting->ActiveSelf()) {
            m_meeting->SetActive(true);
            Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_common_particle_01, Vec3{});
        }
        co_await NextFrame();
    }
    Close();
}

void CardMenu_Keystone::Close() {
    for (Control_PlayerCard* card : Object().AllDown<Control_PlayerCard>(true)) card->ReturnPool();
    Object().SetActive(false);
}

DESCRIBE(CardMenu_Keystone)
