#include "Script/UI/Pass/SeasonPass_BuyAction.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Shop/GoldenPassIcon.h"
#include "engine/ui/Tween.h"

void SeasonPass_BuyAction::Focus(bool isNew) {
    constexpr double ShownSeconds = 5;
    BaseUI::Focus(isNew);
    Start(IHide(ShownSeconds));
}

Routine<> SeasonPass_BuyAction::IHide(double delay) {
    co_await Seconds(delay);
    Hide();
}

void SeasonPass_BuyAction::Set(bool isPlatinumPass) {
    m_GoldenPass->SetActive(!isPlatinumPass);
    m_PlatinumPass->SetActive(isPlatinumPass);
    m_prizes->Set();
    for (Tween* tween : (isPlatinumPass ? m_PlatinumPass : m_GoldenPass)->AllDown<Tween>()) {
        tween->Reset();
        tween->PlayForward();
    }
}

void SeasonPass_BuyAction::OnOpenEvent() {
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_SeasonPass_Unlock_01, &Object());
}

DESCRIBE(SeasonPass_BuyAction)
