#pragma once
// Keeps a colour property of a renderer's material at a value that a clip or a tween may change.
#include "engine/ui/Control.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

class KXColorController : public Control {
public:
    Ref<Renderer> m_pRenderer;
    std::string m_strColorProperty;
    bool m_bIsEnable = false;
    Color m_pColor;
    FIELDS_AFTER(Control, m_pRenderer, m_strColorProperty, m_bIsEnable, m_pColor)

    void SetColor(Color c);
    Color GetColor() const;  // white when the property is missing

    void OnFrame() override;

private:
    Material* MaterialWithProperty() const;
};
