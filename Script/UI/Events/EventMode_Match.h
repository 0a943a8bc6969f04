#pragma once
// The search for a match of the full-count event.
#include "Script/UI/Search/SearchScreen.h"

class EventMode_Match : public SearchScreen {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/EventMode/EventMode_Match"};

    void Show() { StartSearch(PacketData::eGameMode::FullCount); }

    FIELDS_AFTER(SearchScreen)
};
