#include "Script/UI/Controls/ParkGround.h"

#include "Script/Look/CardLook.h"
#include "engine/render/Theme.h"

DESCRIBE(ParkGround::Toy)
DESCRIBE(ParkGround)

void ParkGround::Refresh() {
    if (!m_park) m_park = Object().Add<StadiumView>();
    StadiumPicture& picture = m_park->picture;
    picture.view = view;
    picture.eye = EyeOf(view);
    picture.time = hour;
    picture.figures.clear();
    for (const Toy& toy : toys) {
        StadiumPicture::Figure& figure = picture.figures.emplace_back();
        figure.id = static_cast<int32_t>(picture.figures.size());
        figure.at = toy.at;
        figure.turn = 180 + toy.turn;
        figure.look = LookOf(toy.who, FindUniform(uniform), eHomeGround::Home);
        figure.look.equipment = toy.pose == ePoseKind::Hero ? eEquipment::Cap | eEquipment::Bat : eEquipment::Cap;
        figure.pose.kind = toy.pose;
    }
}

void ParkGround::OnFrame() {
    for (StadiumPicture::Figure& figure : m_park->picture.figures)
        figure.pose.phase += Time().UnscaledDelta() / TimeOf("Toy.Round");
}
