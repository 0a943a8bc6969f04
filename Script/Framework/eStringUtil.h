#pragma once

// The few texts that are shown before any table can be read: the requests for the storage permission.

#include <string>
#include <string_view>

#include "Script/Framework/Enums/Progress.h"
#include "Script/Framework/Ids/eString.h"

struct eStringUtil {
    // Empty for any other key and for no language.
    static std::string GetScript(std::string_view key, eLanguage language);
    static std::string GetScript(eString id, eLanguage language);
};
