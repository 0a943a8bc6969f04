#include "Script/UI/Widgets/Spare/UISpriteGrayScale.h"

#include "Script/UI/Widgets/UISpriteGray.h"

void UISpriteGrayScale::OnEnable() { UISpriteGray::Apply(Object(), m_effectAmount, m_intensity); }
void UISpriteGrayScale::OnDisable() { UISpriteGray::Apply(Object(), 0, 1); }

DESCRIBE(UISpriteGrayScale)
