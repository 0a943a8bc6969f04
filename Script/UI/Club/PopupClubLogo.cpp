/*
 * Shows the logos in the table's LogoOrder, locks those beyond the club's best league, and answers
 * with the chosen one. The joined club's record decides what is locked, and opening the picker
 * uses up the list of unseen logos.
 */
#include "Script/UI/Club/PopupClubLogo.h"

#include "Script/Data/Tables/ClubTables.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubLogoListItem.h"
#include "Script/UI/Club/PagedPicker.h"
#include "Script/UI/Framework/ScreenSample.h"

using namespace ClubUI;
using PacketData::eClubLogo;

Answer<eClubLogo> PopupClubLogo::Show(eClubLogo selected) {
    // Taken from the highest trophies, not the present ones, so a logo once reached stays open.
    // Without a club, league 1 counts.
    const int reached = Joined().IsJoin() ? LeagueOf(Joined().m_ClubInfo->highest_clubleague_trophy).ClubLeagueUIDN : 1;
    // Read before the next line empties the record, because the loop still needs it to play the
    // unlocking.
    const std::vector<int> unseen = ClientGameData::ClubGroup::UnseenLogos();
    ClientGameData::ClubGroup::ForgetUnseenLogos();
    std::vector<const sd_ClubLogoData*> logos;
    for (const sd_ClubLogoData& logo : TableOf<ClubLogoTable>().m_Data) logos.push_back(&logo);
    std::ranges::stable_sort(logos, {}, &sd_ClubLogoData::LogoOrder);

    const std::vector<SceneObject*> items = m_Picker->ShowItems(logos.size());
    for (size_t i = 0; i < items.size(); ++i) {
        ClubLogoListItem& item = *items[i]->Get<ClubLogoListItem>();
        item.Set(*logos[i], Call<&PopupClubLogo::OnSelectLogo>(this));
        // With league 2 reached, a logo that needs 3 is locked and one that needs 2 is open.
        item.SetLock(reached < logos[i]->UnlockClubLeague);
        if (!item.IsLock && ClientGameData::Contains(unseen, static_cast<int>(logos[i]->LogoType)))
            Start(item.PlayUnlock());
        if (logos[i]->LogoType == selected) OnSelectLogo(item);
    }
    return NewAnswer();
}

void PopupClubLogo::OnSelectLogo(ClubLogoListItem& item) { m_Picker->Select(item.Object()); }

void PopupClubLogo::OnClick_Confirm() {
    const auto* item = m_Picker->Selected<ClubLogoListItem>();
    // None means that nothing was chosen; the club form then keeps its logo.
    Finish(item ? item->m_LogoData->LogoType : eClubLogo::None);
}

DESCRIBE(PopupClubLogo)
SCREEN(PopupClubLogo, [](PopupClubLogo& picker) { picker.Show(eClubLogo::BEAR); })
