#include "Script/App/KXLobbyScene.h"

#include "Script/Data/Model/Clubs.h"
#include "Script/Data/Tables/KXDataManagerKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Look/StadiumView.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/UI/Lobby/StartMenuUI.h"
#include "engine/scene/Component.h"

namespace {

// The player's best man waits at home plate.
void ShowHero() {
    StadiumPicture& picture = Create("LobbyPicture")->Add<StadiumView>()->picture;
    picture.view = "Lobby";
    picture.eye = EyeOf(picture.view);
    picture.time = eDayTime::Evening;
    const Club& club = Clubs().at(0);
    StadiumPicture::Figure hero;
    hero.id = 1;
    hero.at = {0.16f, 0, -2};
    hero.turn = 180 - 8;
    hero.look.team = club.Colour;
    hero.look.mark = club.Letter;
    hero.look.role = eFigureRole::Batter;
    hero.look.equipment = eEquipment::Cap | eEquipment::Bat;
    hero.look.skin = 3;
    hero.look.beard = eFigureBeard::Moustache;
    hero.pose.kind = ePoseKind::Hero;
    picture.figures = {hero};
}

}  // namespace

Routine<> KXLobbyScene::OnEnter() {
    Single::Timer()->SetGameSpeed(1);
    Single::Data()->Load(eSceneType::InGame);  // the menu leads to a match
    while (!Single::Data()->IsLoadComplate()) co_await NextFrame();
    ShowHero();
    KXUIManager::Instance()->OpenUI<StartMenuUI>();
}
Routine<> KXLobbyScene::OnRelease() {
    KXUIManager::Instance()->AllClearUI(false);
    co_return;
}

SCENE(Lobby, KXLobbyScene, Awning)
