#include "Script/UI/Club/Club_Open.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ScreenSample.h"

namespace Game = Tcp::Session::Game;

Answer<bool> Club_Open::Show() {
    const Answer<bool> closed = NewAnswer();
    m_isAsking = true;
    m_isTouched = false;
    const auto apply = [](const Game::ClubActiveAck&) {
        ServerInfo::Instance()->m_ConnectAck->user_info->ClubActive = true;
    };
    ServerInfo::C2S_SendSession(Game::ClubActive(), {.apply = apply, .owner = this, .end = [this] {
                                                         m_isAsking = false;
                                                         if (m_isTouched) Finish(true);
                                                     }});
    Start(PlaySounds());
    return closed;
}

void Club_Open::OnClick_Touch() {
    m_isTouched = true;
    if (!m_isAsking) Finish(true);
}

Routine<> Club_Open::PlaySounds() {
    if (m_DelayTime_Sound > 0) co_await Seconds(m_DelayTime_Sound);
    co_await Seconds(Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_unlock_01, &Object()));
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_upgrade_card_01, &Object());
}

DESCRIBE(Club_Open)
SCREEN(Club_Open, [](Club_Open& screen) { screen.Show(); })
