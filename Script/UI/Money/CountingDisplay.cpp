#include "Script/UI/Money/CountingDisplay.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Money/MoneyController.h"
#include "engine/ui/Label.h"

bool CountingDisplay::IsPlaying() const {
    return std::any_of(mListCratedController.begin(), mListCratedController.end(),
                       [](const MoneyController* flock) { return flock && flock->isPlaying(); });
}

void CountingDisplay::PlayCountUp(int64_t cur, int64_t next, SO_MoveEffect flight, CountSounds sounds,
                                  Callback<> onFinish) {
    OnFinish = std::move(onFinish);
    mAnimCurGoods = static_cast<double>(cur);
    m_countsTo = static_cast<double>(std::min(std::max(cur, next), RunningLimit()));
    m_countSound = sounds.count;
    SoundEffect = 0;
    MoneyController* flock = Make_MoneyController();
    if (!flock) return Refresh_Immediate();

    label_value->SetText(Format("{0:n0}", cur));
    flight.v3_Position = Get_MoneyEffectStartPos();
    Single::Sound()->PlayOneShotSoundEffect(sounds.start, &Object());
    const float share = static_cast<float>(next - cur) / static_cast<float>(std::max(flight.m_iCrateCount, 1));
    flock->StartEffect(flight, *go_animTarget, share, Call<&CountingDisplay::MoneyTextUpEnd>(this),
                       Call<&CountingDisplay::MoneyTextUp>(this));
}

void CountingDisplay::Settle(const std::string& text) {
    for (MoneyController* flock : std::exchange(mListCratedController, {}))
        if (flock) flock->StopEffect();
    mRecentlyMoneyController = nullptr;
    label_value->SetText(text);
    std::exchange(OnFinish, {})();
}

void CountingDisplay::MoneyTextUp(float add) {
    mAnimCurGoods = std::min(mAnimCurGoods + add, m_countsTo);  // the icons of an earlier flock add too
    label_value->SetText(Format("{0:n0}", mAnimCurGoods));
    if (SoundEffect++ % MoneyController::LandingsPerSound == 0)
        Single::Sound()->PlayOneShotSoundEffect(m_countSound, &Object());
}

void CountingDisplay::MoneyTextUpEnd(MoneyController& ended) {
    std::erase_if(mListCratedController, [&](const Ref<MoneyController>& flock) { return flock.Get() == &ended; });
    if (mRecentlyMoneyController.Get() == &ended) Refresh_Immediate();
}

void CountingDisplay::Targets_Scale_Amend() const {
    if (go_animTarget) go_animTarget->place.SetLocalScale({1, 1, 1});
}

DESCRIBE(CountingDisplay)
