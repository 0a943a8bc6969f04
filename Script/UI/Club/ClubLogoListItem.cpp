#include "Script/UI/Club/ClubLogoListItem.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "engine/render/Theme.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void ClubLogoListItem::Set(const sd_ClubLogoData& logo, Callback<ClubLogoListItem&> onSelect) {
    m_LogoData = &logo;
    OnSelectLogo = std::move(onSelect);
    m_SpriteLogo->sprite = logo.ResourceName;
    const auto* league =
        logo.UnlockClubLeague != 0 ? TableOf<ClubLeagueTable>().Get_League(logo.UnlockClubLeague) : nullptr;
    Go_LogoConditon->SetActive(league != nullptr);
    if (!league) return;
    m_ClubTrophy->Set(league->League, league->Tire);
    Label_Condition->SetText(KFSLocalization::GetClubLeagueName(*league));
}

void ClubLogoListItem::SetLock(bool locked) {
    IsLock = locked;
    m_Lock->SetActive(locked);
    ShowOpening(0);
}

Routine<> ClubLogoListItem::PlayUnlock() {
    m_Lock->SetActive(true);
    for (float part = 0; part < 1; part += Time().UnscaledDelta() / TimeOf("Card.Unlock")) {
        ShowOpening(part);
        co_await NextFrame();
    }
    m_Lock->SetActive(false);
}

// The lock stands for the first half, and rises and fades in the second.
void ClubLogoListItem::ShowOpening(float part) {
    constexpr float Way = 24;
    const float gone = Clamp01(2 * part - 1);
    auto& shift = *m_Lock->Get<DrawShift>();
    shift.rise = Way * gone;
    shift.opacity = 1 - gone;
}

void ClubLogoListItem::OnClick_Logo() {
    if (!IsLock) OnSelectLogo(*this);
}

DESCRIBE(ClubLogoListItem)
