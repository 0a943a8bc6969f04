#include "Script/UI/Shop/PackageCard.h"

#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Widgets/TimerUI.h"

SceneObject& PackageCard::MakeFace(SceneObject& parent, std::string_view name, std::string_view layout) {
    SceneObject& object = *KXUtil::Get_GameObjectCloneFromResources(layout, &parent);
    object.name = name;
    return object;
}

void PackageCard::Bind() {
    m_face = Object().Get<PackageFace>();
    m_face->buy->onClick.Set(Call<&PackageCard::OnClick_Buy>(this));
}

void PackageCard::CountDownTo(DateTime end) { m_face->ends->Play(end, Call<&PackageCard::OnTimeOver>(this)); }

void PackageCard::OnTimeOver() {
    Object().SetActive(false);
    Run(TellOwner(this));
}

Routine<> PackageCard::TellOwner(Ref<PackageCard> card) {
    co_await NextFrame();
    if (card) card->onEnded();
}
