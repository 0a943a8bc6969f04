#pragma once
// A club on paper: who bats where and how well, who pitches what, and which skills they bring.
#include "engine/Engine.h"

// The sheet of the club of that name, or of "all" a line for each club. Throws when there is no such club or language;
// without a language the texts are English.
std::string TeamSheet(std::shared_ptr<const Content> content, std::string_view team, std::string_view language = {});
