#include "Script/UI/Widgets/PlayerNickName.h"

#include "engine/scene/Component.h"
#include "engine/ui/Label.h"

DESCRIBE(PlayerNickName)

void PlayerNickName::Set(bool bGoldenPass, std::string_view strName, int iWorldRank, bool bMyTeam) {
    constexpr int LastRank = 1000;
    const bool bGold = bGoldenPass && m_labelGold;
    for (Label* pLabel : {m_label.Get(), m_labelGold.Get()}) {
        if (!pLabel) continue;
        pLabel->Object().SetActive((pLabel == m_labelGold.Get()) == bGold);
        pLabel->SetText(strName);
    }
    if (m_label) m_label->color = bMyTeam ? m_colorMy : m_colorOther;
    if (m_goRank) m_goRank->SetActive(iWorldRank > 0 && iWorldRank <= LastRank);
    if (m_labelRank) m_labelRank->SetText(Format("{0}", iWorldRank));
}
