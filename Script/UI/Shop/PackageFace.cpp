#include "Script/UI/Shop/PackageFace.h"

#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/OfferContents.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "Script/UI/Widgets/WriteOnPill.h"
#include "engine/ui/Sprite.h"

void PackageFace::SetPoster(std::string_view picture) { poster->sprite = posterPrefix + std::string(picture); }

void PackageFace::SetTitle(std::string_view title) { label_title->SetText(title); }

void PackageFace::SetLines(std::string_view first, std::string_view second) {
    if (singleLineFirst ? first.empty() : second.empty()) std::swap(first, second);
    WriteOnPill(*lead, first);
    WriteOnPill(*detail, second);
}

void PackageFace::SetValue(std::string_view text) { WriteOnPill(*label_value, text); }

DESCRIBE(PackageFace)
