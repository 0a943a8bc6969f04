#include "Script/UI/Controls/Card_BanInfo.h"

void Card_BanInfo::SetCover(bool isStat) {
    m_normalCover->SetActive(!isStat);
    m_statCover->SetActive(isStat);
}

DESCRIBE(Card_BanInfo)
