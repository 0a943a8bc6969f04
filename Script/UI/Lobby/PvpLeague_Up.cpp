#include "Script/UI/Lobby/PvpLeague_Up.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Lobby/PvPLeague_Stadium.h"
#include "engine/ui/Label.h"
#include "engine/ui/Tween.h"

void PvpLeague_Up::Set(int tier, PvPLeague_Stadium& stadium, Callback<> after) {
    Act_After = std::move(after);
    m_Animator->SetEnabled(false);
    m_Animator->Reset();

    const auto& now = *TableOf<LeagueInfoTable>().Get_LeagueByIDN(tier);
    const auto* previous = TableOf<LeagueInfoTable>().Get_LeagueByIDN(tier - 1);
    label_league->SetText(KFSLocalization::GetLeagueName(now));
    label_nowChestLeague->SetText(label_league->Text());
    label_prevChestLeague->SetText(previous ? KFSLocalization::GetLeagueName(*previous) : "");
    go_ChestInfo->SetActive(!now.IsUpperLeague());
    go_UpperLeagueTalkBox->SetActive(now.IsFirstUpperLeague());
    go_UpperLeagueDesc->SetActive(now.IsFirstUpperLeague());
    go_ChestInfo->Parent()->SetActive(go_ChestInfo->ActiveSelf() || go_UpperLeagueDesc->ActiveSelf());

    stadium.MoveTo(*tf_StadiumParent);
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_league_up_01, Vec3());
}

// Further touches change nothing, since the fade is running already.
void PvpLeague_Up::OnClick_Touch() { m_Animator->PlayForward(); }

void PvpLeague_Up::End() {
    if (const Callback<> after = std::exchange(Act_After, {})) after();
    Hide();
}

namespace {

template<int Tier> void ShowSample(PvpLeague_Up& popup) {
    auto& stadium = PvPLeague_Stadium::Make(*TableOf<LeagueInfoTable>().Get_LeagueByIDN(Tier), popup.Object());
    stadium.SetActvie_Balloon(true, true);
    popup.Set(Tier, stadium, {});
}

}  // namespace

DESCRIBE(PvpLeague_Up)
SCREEN(PvpLeague_Up, ShowSample<8>)
SCREEN_STATE(PvpLeague_Up, upper, ShowSample<11>)
SCREEN_STATE(PvpLeague_Up, world, ShowSample<20>)
