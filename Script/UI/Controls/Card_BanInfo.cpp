#include "Script/UI/Controls/Card_BanInfo.h"

DESCRIBE(Card_BanInfo)

void Card_BanInfo::SetCover(bool isStat) {
    m_normalCover->SetActive(!isStat);
    m_statCover->SetActive(isStat);
}
