#pragma once
// Swaps the picture of a texture widget, or the player whose film runs, by name.
#include "Script/Game.h"
#include "engine/ui/Control.h"

class Control_3DUniform;
namespace engine {
class TextureWidget;
}

class ChangeObject : public Control {
public:
    Ref<TextureWidget> m_texture;
    std::string m_pictures = "{0}";  // the set of pictures: "{0}" stands for the name in lower case, as in "emblem_{0}"
    Ref<Control_3DUniform> m_video;
    FIELDS_AFTER(Control, m_texture, m_pictures, m_video)

    void Set_Texture(std::string_view name);  // no picture when the set lacks it
    void Set_Video(std::string_view name);    // every card's player has a film; none for another name
};
