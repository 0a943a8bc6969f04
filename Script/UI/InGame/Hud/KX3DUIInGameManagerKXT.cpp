#include "Script/UI/InGame/Hud/KX3DUIInGameManagerKXT.h"

#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "Script/Framework/Single.h"
#include "Script/UI/InGame/Hud/KXUIFollowTarget.h"
#include "Script/UI/InGame/PanelTable.h"
#include "Script/UI/Widgets/PlayerNickName.h"

KX3DUIInGameManagerKXT* Single::UI3DInGameManager() { return KXUIManager::Instance()->GetUI<KX3DUIInGameManagerKXT>(); }

// The name is stored when a match is entered through the relay, and means nothing in other matches.
void KX3DUIInGameManagerKXT::OnCreate() {
    IngameUI::OnCreate();
    if (MatchKinds::Current() & (MatchKinds::Relayed | MatchKinds::League)) SetNickName();
}
void KX3DUIInGameManagerKXT::SetNickName() {
    const std::string owner = EncryptedPlayerPrefs::GetString("StadiumOwnerName");
    m_hasOwner = !owner.empty();
    nickName->Set(false, owner, 0, true);
}
void KX3DUIInGameManagerKXT::OnLate() {
    constexpr Vec3 OverCentreField{0, 6.5f, 124};
    Go_NickName->Object().SetActive(Go_NickName->Follow(OverCentreField));
}

void KX3DUIInGameManagerKXT::OpenSample() {
    EncryptedPlayerPrefs::SetString("StadiumOwnerName", "Marigold");
    SetNickName();
    IngameUI::OpenSample();
}

INGAME_UI(KX3DUIInGameManagerKXT)
