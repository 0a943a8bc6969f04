#include "Script/DevTools/Tools/MarkerSphere.h"

#include "Script/Data/Objects/KXGameObjectKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Look/StadiumView.h"
#include "engine/render/Display.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"

SceneObject* MarkerSphere::Create(std::string_view name, Vec3 at) {
    SceneObject* sphere = Single::Object()->CreateObjectToSphere(name, at);
    sphere->SetParent(Single::Object()->GetDebugRootObject());
    // With a renderer the scene's own camera would draw, and its view would replace the match's for the panels.
    if (Single::GameStep()) Destroy(sphere->Get<Renderer>());
    sphere->Add<MarkerSphere>();
    return sphere;
}

void MarkerSphere::Remove(SceneObject* marker) {
    if (marker) Destroy(marker);
}

void MarkerSphere::OnLate() {
    StadiumView* view = TheDisplay().Draws() ? First<StadiumView>() : nullptr;
    if (view) view->picture.marks.push_back({Place().Position().Flat(), 0.3f, 0.6f, "Tomato", 1});
}
