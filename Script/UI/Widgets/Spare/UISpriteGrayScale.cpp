#include "Script/UI/Widgets/Spare/UISpriteGrayScale.h"

#include "Script/UI/Widgets/UISpriteGray.h"

DESCRIBE(UISpriteGrayScale)

void UISpriteGrayScale::OnEnable() { UISpriteGray::Apply(Object(), m_effectAmount, m_intensity); }
void UISpriteGrayScale::OnDisable() { UISpriteGray::Apply(Object(), 0, 1); }
