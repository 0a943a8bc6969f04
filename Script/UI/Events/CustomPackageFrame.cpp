#include "Script/UI/Events/CustomPackageFrame.h"

#include "Script/Records/Packages.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

void CustomPackageFrame::Set(const PacketData::pd_CustomPackageData& package, Callback<int64_t> onSelect,
                             bool isSelected) {
    m_seq = package.custom_seq;
    OnSelectFrame = std::move(onSelect);
    Sprite_PlayerIcon->sprite = Format("Banner_NewCharacter_{0}", package.target_idn);  // in his grade's hour
    m_name->SetText(EventFacts::NameOfPlayer(package.target_idn));
    m_ends->Play(package.expired_at);
    SetLookIfAny(Object(), isSelected ? "On" : "Off");
}

DESCRIBE(CustomPackageFrame)
