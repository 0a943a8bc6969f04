#include "Script/UI/Cards/PlayerCardInfo_PitchInfo.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

bool PlayerCardInfo_PitchInfo::Invert(ePitchType type) {
    using enum ePitchType;
    constexpr ePitchType Sideways[] = {TwoSeam,    Slider,      Curve,        Sinker,     Holt_TwoSeam, Lisette_Slider,
                                       Coby_Curve, Cosmo_Curve, Sable_Slider, Fitz_Curve, Veda_Sinker,  Knuckle};
    return std::ranges::find(Sideways, type) != std::end(Sideways);
}

// The cutter's arrow is drawn for a left-hander, all others for a right-hander.
bool PlayerCardInfo_PitchInfo::IsMirrored(bool leftHanded, ePitchType type) {
    return leftHanded ? Invert(type) : type == ePitchType::Cutter;
}

void PlayerCardInfo_PitchInfo::Set(bool leftHanded, ePitchType type) {
    Object().SetActive(type != ePitchType::None);
    if (type == ePitchType::None) return;
    label_pitch->SetText(KFSLocalization::GetPitchType(type));
    sprite_pitchicon->sprite = "pitching_" + NameOf(type);
    sprite_pitchicon->mirrorX = IsMirrored(leftHanded, type);
    SetLookIfAny(Object(), ValueOf<ePitchType_Usually>(NameOf(type)) ? "Ordinary" : "Special");
}

DESCRIBE(PlayerCardInfo_PitchInfo)
