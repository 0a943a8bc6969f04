#include "Script/UI/Controls/ClubMarks.h"

#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/Single.h"
#include "Script/UI/Controls/RankColor.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/UISpriteGray.h"
#include "engine/ui/MarkUp.h"
#include "engine/ui/Sprite.h"

namespace {

void DressAll(const SceneObject& top, eClubLeague league) {
    for (ClubLeagueColor* part : top.AllDown<ClubLeagueColor>(true)) part->SetColor(league);
}

}  // namespace

void ClubTrophy::Set(eClubLeague league, int tier) {
    DressAll(Object(), league);
    Write(m_tier, KXUtil::ToRoman(tier));
}

void ClubLogoUI::Set(PacketData::eClubLogo logo, eClubLeague league, int tier) {
    const sd_ClubLogoData* row = TableOf<ClubLogoTable>().Get(logo);
    m_logo->sprite = row ? row->ResourceName : "None";
    DressAll(Object(), league);
    Write(m_tier, KXUtil::ToRoman(tier));
}
void ClubLogoUI::Set_GrayScale(bool grey) { UISpriteGray::Apply(Object(), grey ? 1 : 0, 1); }

void ClubName::Set(std::string_view name, eClubLeague league) {
    Label_ClubName->SetText(Harmless(name));
    DressAll(Label_ClubName->Object(), league);
}

void ClubLocationListItem::Set(const Country& country, Callback<ClubLocationListItem&> onSelect) {
    m_Country = &country;
    m_onSelect = std::move(onSelect);
    m_caption->SetText(KFSLocalization::Get(country.LocalKey));
}

DESCRIBE(ClubTrophy)
DESCRIBE(ClubLogoUI)
DESCRIBE(ClubName)
DESCRIBE(ClubLocationListItem)
