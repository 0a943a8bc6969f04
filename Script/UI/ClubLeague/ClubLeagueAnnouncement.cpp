#include "Script/UI/ClubLeague/ClubLeagueAnnouncement.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Tween.h"

void ClubLeagueAnnouncement::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (isNew) BackKeyManager::Instance()->Add_BackKeyAction(Call<&ClubLeagueAnnouncement::OnClick_BG>(this));
    Label_Season->SetText(SeasonText());
    StopRoutines();
    Start(Open());
}

void ClubLeagueAnnouncement::OutFocus(bool isHide) {
    if (isHide) BackKeyManager::Del_BackKeyActionOf(this);
    BaseUI::OutFocus(isHide);
}

void ClubLeagueAnnouncement::OnClick_BG() {
    if (!isBolock) Start(Close());
}

Routine<> ClubLeagueAnnouncement::Open() {
    isBolock = true;
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_clubleague_start_01, &Object());
    for (Tween* tween : Object().AllDown<Tween>()) {
        tween->Reset();
        tween->PlayForward();
    }
    co_await Seconds(m_Anim->duration);
    isBolock = false;
}

Routine<> ClubLeagueAnnouncement::Close() {
    isBolock = true;
    for (Tween* tween : Object().AllDown<Tween>()) tween->PlayBackward();
    co_await Seconds(m_Anim->duration);
    Hide();
}

DESCRIBE(ClubLeagueAnnouncement)
