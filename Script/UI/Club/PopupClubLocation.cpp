/*
 * Offers the country table's entries as items of a PagedPicker and answers with the region of the
 * chosen one. A tap just moves the choice; OnClick_Confirm turns it into the answer.
 */
#include "Script/UI/Club/PopupClubLocation.h"

#include "Script/ClientGameData/BaseData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Framework/KXUtil.h"
#include "Script/UI/Club/PagedPicker.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Framework/ScreenSample.h"

using PacketData::eLocation;

Answer<std::optional<eLocation>> PopupClubLocation::Show(eLocation selected, Any any) {
    std::vector<const Country*> countries = TableOf<CountryTable>().Get_List();
    if (any == Any::LeftOut) std::erase_if(countries, [](const Country* country) { return country->Code == "ANY"; });
    // ShowItems also drops the previous choice, so it must run before Select. Item i stands for
    // countries[i]; both have the same length.
    const std::vector<SceneObject*> items = m_Picker->ShowItems(countries.size());
    for (size_t i = 0; i < items.size(); ++i) {
        items[i]->Get<ClubLocationListItem>()->Set(*countries[i], Call<&PopupClubLocation::OnSelectLocation>(this));
        // Codes in the table must equal the names of eLocation, here and in OnClick_Confirm. If
        // none matches, the picker opens without a choice.
        if (countries[i]->Code == NameOf(selected)) m_Picker->Select(*items[i]);
    }
    return NewAnswer();
}

void PopupClubLocation::OnSelectLocation(ClubLocationListItem& item) { m_Picker->Select(item.Object()); }

void PopupClubLocation::OnClick_Confirm() {
    const auto* item = m_Picker->Selected<ClubLocationListItem>();
    Finish(item ? std::optional(KXUtil::StringToEnum<eLocation>(item->m_Country->Code)) : std::nullopt);
}

DESCRIBE(PopupClubLocation)
SCREEN(PopupClubLocation,
       [](PopupClubLocation& picker) { picker.Show(eLocation::ALL, PopupClubLocation::Any::Offered); })
