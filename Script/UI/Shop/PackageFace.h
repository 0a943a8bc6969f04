#pragma once
// The widgets of a package. There are two templates with the same parts: a card for the shop's shelf and a poster for
// a popup. What a package shows and does is the business of a PackageCard on the same object.
#include "engine/ui/Screen.h"

#include "Script/Game.h"

class MenuButton;
class OfferContents;
class TimerUI;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class PackageFace : public ScreenPart {
public:
    static constexpr std::string_view CardPath = "UI/Prefab/Shop/Package/Card",
                                      PosterPath = "UI/Prefab/Shop/Package/Poster";
    static constexpr int StepsShown = 3;  // of an offer that is taken in steps

    Ref<Sprite> poster;
    Ref<SceneObject> stage;  // on the poster, for what a package adds to its picture
    Ref<Label> label_title, label_value, lead, detail;
    Ref<OfferContents> contents;
    Ref<TimerUI> ends;
    Ref<MenuButton> buy, info;
    std::string posterPrefix;      // chooses the form of a picture that fits this template
    bool singleLineFirst = false;  // a line that stands alone takes the first place; false: the second
    FIELDS_AFTER(ScreenPart, poster, stage, label_title, label_value, lead, detail, contents, ends, buy, info,
                 posterPrefix, singleLineFirst)

    void SetPoster(std::string_view picture);  // a "Poster." row of the picture table
    void SetTitle(std::string_view title);
    void SetLines(std::string_view first, std::string_view second = {});  // empty ones are hidden
    void SetValue(std::string_view text);                                 // the badge, as "x4"
};
