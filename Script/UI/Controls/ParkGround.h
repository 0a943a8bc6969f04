#pragma once
// The park as the ground of a screen, with toys who stand in it. It is drawn under all screens, so the screens that
// are open must leave it uncovered.
#include "Script/Look/Char_eyeUV.h"
#include "Script/Look/StadiumView.h"
#include "engine/ui/Control.h"

class ParkGround : public Control {
public:
    // In a template: Captain Hero 0.16 0 -2 -8
    struct Toy : Record {
        std::string who;  // a card's name or id, or a row of Faces.tsv
        ePoseKind pose = ePoseKind::Stand;
        Vec3 at;         // metres from home plate
        float turn = 0;  // degrees; 0 looks to the stands behind home
        // A team's colour and letter in place of the uniform. Such a toy is a row of Faces.tsv and needs no design
        // table, so the title can show it while those still load.
        std::string team, letter;
        bool visitor = false;
        FIELDS(who, pose, at, turn, team, letter, visitor)
    };
    std::string view = "Lobby";  // a row of Look/Views.tsv
    eDayTime hour = eDayTime::Evening;
    std::string uniform = "Lanterns";
    std::vector<Toy> toys;
    FIELDS_AFTER(Control, view, hour, uniform, toys)

    void Refresh();  // after a change of its fields

    void OnEnable() override { Refresh(); }
    void OnFrame() override;

private:
    Ref<StadiumView> m_park;
    std::vector<Char_eyeUV> m_eyes;  // of the toys
};
