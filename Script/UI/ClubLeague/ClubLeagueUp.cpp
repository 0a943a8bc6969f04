#include "Script/UI/ClubLeague/ClubLeagueUp.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/Control_ClubStadiumBase.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Kit/KeyMotion.h"
#include "engine/ui/Label.h"

using namespace ClubUI;

Routine<> ClubLeagueUp::IShow(Control_ClubStadiumBase& stadium) {
    Show(stadium);
    return WaitClose();
}

void ClubLeagueUp::Show(Control_ClubStadiumBase& stadium) {
    const auto chestOf = [](const StaticData::sd_ClubLeague& league) {
        return Format("{0}\n{1}", KFSLocalization::GetClubLeagueName(league),
                      Extensions::Get(eString::Club_League_Rank_Chest));
    };
    const StaticData::sd_ClubLeague& league = OwnLeague();
    stadium.SetParent(*Parent_Stadium, false);
    Label_LeageName->SetText(KFSLocalization::GetClubLeagueName(league));
    ClubTrophy->Set(league.League, league.Tire);
    Label_PrevChest->SetText(chestOf(LeagueOf(OwnClub().pre_clubleague_trophy)));
    Label_UpgardeChest->SetText(chestOf(league));
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_clubleague_upgrade_01, &Object());
    mAnim->Play("ClubLeaguePopUpOpen");
}

void ClubLeagueUp::OnClick_OK() {
    if (!m_closing.Running()) m_closing = Start(Close());
}

Routine<> ClubLeagueUp::Close() {
    constexpr std::string_view Clip = "ClubLeaguePopUpClose";
    mAnim->Finish();
    mAnim->Play(Clip);
    co_await Seconds(mAnim->Length(Clip));
    Hide();
}

DESCRIBE(ClubLeagueUp)
