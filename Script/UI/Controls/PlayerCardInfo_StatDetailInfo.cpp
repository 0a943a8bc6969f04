#include "Script/UI/Controls/PlayerCardInfo_StatDetailInfo.h"

#include "Script/UI/Framework/BackKeyManager.h"
#include "engine/ui/Label.h"

DESCRIBE(PlayerCardInfo_StatDetailInfo)

void PlayerCardInfo_StatDetailInfo::Set(std::string_view text, const SceneObject& row) {
    constexpr float AboveRow = 80;
    BackKeyManager::Instance()->Add_BackKeyAction(Call<&PlayerCardInfo_StatDetailInfo::OnClick_Back>(this));
    Object().SetActive(true);
    label_sub->SetText(text);
    m_bubble->place.SetLocalPosition(Place().ToLocal(row.place.Position()) + Vec3{0, AboveRow, 0});
}

void PlayerCardInfo_StatDetailInfo::OnDisable() {
    if (!BackKeyManager::IsNull()) BackKeyManager::Instance()->Del_BackKeyActionOf(this);
    OnClick_Back();  // when its screen closes, it stays closed for the next card
}
