#include "Script/UI/Controls/ParkGround.h"

#include "Script/Look/CardLook.h"
#include "engine/render/Theme.h"

namespace {

FigureLook PlainLookOf(const ParkGround::Toy& toy) {
    const ToyFace* face = FindFace(toy.who);
    FigureLook look = face ? face->look : FigureLook();
    look.team = toy.team;
    look.mark = toy.letter;
    look.home = !toy.visitor;
    return look;
}

eEquipment EquipmentOf(ePoseKind pose) {
    if (pose == ePoseKind::Hero) return eEquipment::Cap | eEquipment::Bat;
    return pose == ePoseKind::Toss ? eEquipment::Cap | eEquipment::GloveFielder_R : eEquipment::Cap;
}

}  // namespace

void ParkGround::Refresh() {
    if (!m_park) m_park = Object().Add<StadiumView>();
    StadiumPicture& picture = m_park->picture;
    picture.view = view;
    picture.eye = EyeOf(view);
    picture.time = hour;
    picture.figures.clear();
    m_eyes.resize(toys.size());
    for (const Toy& toy : toys) {
        StadiumPicture::Figure& figure = picture.figures.emplace_back();
        figure.id = static_cast<int32_t>(picture.figures.size());
        figure.at = toy.at;
        figure.turn = 180 + toy.turn;
        figure.look = toy.team.empty() ? LookOf(toy.who, FindUniform(uniform), eHomeGround::Home) : PlainLookOf(toy);
        figure.look.equipment = EquipmentOf(toy.pose);
        figure.ballInHand = toy.pose == ePoseKind::Toss;
        figure.pose.kind = toy.pose;
    }
}

void ParkGround::OnFrame() {
    auto eyes = m_eyes.begin();
    for (StadiumPicture::Figure& figure : m_park->picture.figures) {
        figure.pose.phase += Time().UnscaledDelta() / TimeOf("Toy.Round");
        figure.look.eyesShut = eyes++->AreShut(Time().UnscaledDelta());
    }
}

DESCRIBE(ParkGround::Toy)
DESCRIBE(ParkGround)
