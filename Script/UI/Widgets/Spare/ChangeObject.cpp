#include "Script/UI/Widgets/Spare/ChangeObject.h"

#include "Script/Look/CardLook.h"
#include "Script/UI/Controls/Control_3DUniform.h"
#include "engine/render/Texture.h"
#include "engine/ui/Sprite.h"

void ChangeObject::Set_Texture(std::string_view name) {
    if (m_texture) m_texture->texture = Texture::FromContent(Format(m_pictures, Lower(name)));
}

void ChangeObject::Set_Video(std::string_view name) {
    if (m_video) m_video->PlayFilm(FindCard(name));
}

DESCRIBE(ChangeObject)
