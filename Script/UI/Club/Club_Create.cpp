#include "Script/UI/Club/Club_Create.h"

#include "Script/ClientGameData/ClubLeague.h"
#include "Script/Data/Tables/Records/Leagues.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "engine/ui/Label.h"

using namespace ClubUI;

Answer<bool> Club_Create::ShowJoin() { return ShowPage(*m_GoJoin); }
Answer<bool> Club_Create::ShowCreate() { return ShowPage(*m_GoCreate); }

Answer<bool> Club_Create::ShowPage(const SceneObject& page) {
    const auto& club = *Joined().m_ClubInfo;
    const auto& league = LeagueOf(Extensions::Get_DisplayClubLeagueTrophy(club, &Model<ClientGameData::ClubLeague>()));
    m_ClubLogoUI->Set(club.logo, league.League, league.Tire);
    m_ClubName->Set(club.name, league.League);
    m_LabelCreateClubName->SetText(club.name);
    for (SceneObject* one : {m_GoJoin.Get(), m_GoCreate.Get()}) one->SetActive(one == &page);
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_club_create_01, &Object());
    return NewAnswer();
}

DESCRIBE(Club_Create)
