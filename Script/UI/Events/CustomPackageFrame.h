#pragma once
// One custom package in its screen's column: its player and its time left. A touch chooses it.
#include "engine/ui/Screen.h"

#include "Script/Game.h"

class TimerUI;
namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace PacketData {
struct pd_CustomPackageData;
}

class CustomPackageFrame : public ScreenPart {
public:
    void Set(const PacketData::pd_CustomPackageData& package, Callback<int64_t> onSelect, bool isSelected);
    void OnToggle_Frame() { OnSelectFrame(m_seq); }

    Ref<Sprite> Sprite_PlayerIcon;
    Ref<Label> m_name;
    Ref<TimerUI> m_ends;
    FIELDS_AFTER(ScreenPart, Sprite_PlayerIcon, m_name, m_ends)
    METHODS(OnToggle_Frame)

private:
    int64_t m_seq = 0;
    Callback<int64_t> OnSelectFrame;
};
