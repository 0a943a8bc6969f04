// Where a pitch leaves the hand.
#include "Script/Match/Engine/Rules/KXHardKXT.h"

namespace {
struct ReleaseRow {
    ePitchForm form;
    Vec3 point;         // of a right-hander, metres from the mound
    bool mirrorsDepth;  // a left-hander mirrors the depth too, not only the side
};
constexpr ReleaseRow Releases[] = {
    {ePitchForm::Over, {0.20004f, 1.57165f, 0.10124f}, false},
    {ePitchForm::Sidearm, {0.90458f, 0.94948f, 0.27002f}, true},
    {ePitchForm::Under, {0.88893f, 0.20702f, 0.16267f}, false},
};
constexpr int BodyTypes = 20;  // known to the table; others pitch from the mound itself
}  // namespace

Vec3 KXHardKXT::GetPitchPos(ePitchForm formToPitch, eCheckPitchForm, eDirection throwDirection, int bodyType) {
    bool isLeft = throwDirection == eDirection::Left;
    if ((!isLeft && throwDirection != eDirection::Right) || bodyType < 1 || bodyType > BodyTypes) return {};
    for (const ReleaseRow& row : Releases)
        if (row.form == formToPitch)
            return isLeft ? row.point * Vec3{-1, 1, row.mirrorsDepth ? -1.0f : 1.0f} : row.point;
    return {};
}
Vec3 KXHardKXT::GetPositionToStartPitch(ePitchForm formToPitch, eCheckPitchForm formToCheck, eDirection throwDirection,
                                        int bodyType) {
    Vec3 offset = GetPitchPos(formToPitch, formToCheck, throwDirection, bodyType);
    return GetPositionToMound() + Vec3{-offset.x, offset.y, -offset.z};  // he faces home
}
