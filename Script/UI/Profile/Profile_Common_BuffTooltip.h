#pragma once
// The box that lists what an account's level adds to every card. A touch anywhere closes it.
#include "Script/Game.h"
#include "engine/ui/Screen.h"

namespace engine {
class Label;
class Widget;
}  // namespace engine
namespace StaticData {
struct sd_UserLevel;
}

class Profile_Common_BuffTooltip : public ScreenPart {
public:
    static int Total(const StaticData::sd_UserLevel& level);

    Ref<Widget> m_box;
    Ref<Label> m_names, m_values;  // a line for each bonus
    FIELDS_AFTER(ScreenPart, m_box, m_names, m_values)
    METHODS(OnClick_Close)

    void Set(const StaticData::sd_UserLevel& level);
    void OnClick_Close() { Object().SetActive(false); }
};
