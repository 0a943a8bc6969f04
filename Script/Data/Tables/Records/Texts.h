#pragma once

// Rows of the tables of texts, countries and forbidden words.

#include "Script/Game.h"

// One text of the localized string table of one language.
struct LocalizationInfo : Record {
    std::string KEY, Value;
    FIELDS(KEY, Value)
};

// One row of the localization source with a key and its text in eleven languages.
struct BaseLocalizationInfo : Record {
    std::string KEY, KEY_RPE, English, Korean, Japanese, Chinese_Simplified, Chinese_Traditional, Italian, Spanish,
        Portuguese, Indonesian, Vietnamese, Hindi;
    FIELDS(KEY, KEY_RPE, English, Korean, Japanese, Chinese_Simplified, Chinese_Traditional, Italian, Spanish,
           Portuguese, Indonesian, Vietnamese, Hindi)
};

// One country.
struct Country : Record {
    std::string Code;      // the country code
    std::string LocalKey;  // the key of the country's localized name
    FIELDS(Code, LocalKey)
};

// One forbidden word of the forbidden-word table, against which the game tests and masks texts entered by players.
struct TempClass : Record {
    std::string Name;
    FIELDS(Name)
};
