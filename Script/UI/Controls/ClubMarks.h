#pragma once
// The marks of a club that many screens carry. Their templates are in UI/Parts.txt.
#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "engine/ui/Control.h"

struct Country;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// The cup of a club league, with the tier.
class ClubTrophy : public Control {
public:
    Ref<Label> m_tier;
    FIELDS_AFTER(Control, m_tier)

    void Set(eClubLeague league, int tier);
};

// A club's patch on the plate of its league, with the tier.
class ClubLogoUI : public Control {
public:
    Ref<Sprite> m_logo;
    Ref<Label> m_tier;  // none where the plate is too small for it
    FIELDS_AFTER(Control, m_logo, m_tier)

    void Set(PacketData::eClubLogo logo, eClubLeague league, int tier);
    void Set_GrayScale(bool grey);
};

class ClubName : public Control {
public:
    Ref<Label> Label_ClubName;
    FIELDS_AFTER(Control, Label_ClubName)

    void Set(std::string_view name, eClubLeague league);
};

// One country in the list from which a club's location is chosen.
class ClubLocationListItem : public Control {
public:
    Ref<Label> m_caption;
    FIELDS_AFTER(Control, m_caption)
    METHODS(OnClick_Location)

    void Set(const Country& country, Callback<ClubLocationListItem&> onSelect);
    void OnClick_Location() { m_onSelect(*this); }

    const Country* m_Country = nullptr;  // a row of the country table

private:
    Callback<ClubLocationListItem&> m_onSelect;
};
