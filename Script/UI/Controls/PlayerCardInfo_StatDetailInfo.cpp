#include "Script/UI/Controls/PlayerCardInfo_StatDetailInfo.h"

#include "engine/ui/Label.h"

void PlayerCardInfo_StatDetailInfo::Set(std::string_view text, const SceneObject& row) {
    constexpr float AboveRow = 80;
    Object().SetActive(true);
    label_sub->SetText(text);
    m_bubble->place.SetLocalPosition(Place().ToLocal(row.place.Position()) + Vec3{0, AboveRow, 0});
}

void PlayerCardInfo_StatDetailInfo::OnDisable() {
    OnClick_Back();  // when its screen closes, it stays closed for the next card
}

DESCRIBE(PlayerCardInfo_StatDetailInfo)
