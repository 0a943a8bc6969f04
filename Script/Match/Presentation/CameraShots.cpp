#include "Script/Match/Presentation/CameraShots.h"

#include "Script/Look/StadiumSetting.h"
#include "engine/data/Sheet.h"

std::shared_ptr<const CameraShots> CameraShots::Get() {
    const Content& content = Runtime::Current().GetContent();
    return content.Share<CameraShots>("Look/Cameras", [&] { return Read(content); });
}
std::shared_ptr<const CameraShots> CameraShots::Read(const Content& content) {
    auto pTable = std::make_shared<CameraShots>();
    int iRow = 0;
    for (const Sheet::Row& row : Sheet(content, "Look/Cameras.tsv")) {
        CameraShot shot;
        shot.iRow = ++iRow;
        shot.eShot = row.Choice("Shot", eMatchShot::Field);
        if (const StadiumSetting& view = SettingNamed(row.Text("At"));
            !view.name.empty() && view.name == row.Text("At")) {
            shot.vStartPos = view.at;
            shot.vLookPos = row.Place("LooksAt", view.looksAt);
            shot.fStartFOV = row.Number("Degrees", view.degrees);
        } else {
            shot.vStartPos = row.Place("At");
            shot.vLookPos = row.Place("LooksAt");
            shot.fStartFOV = row.Number("Degrees");
        }
        shot.fMetres = row.Number("Metres");
        shot.fLag = row.Number("Lag");
        shot.fDrift = row.Number("Drift");
        shot.eFollows = row.Choice("Follows", eCameraTarget::None);
        shot.bMirrors = row.Flag("Mirrors");
        for (std::string_view strStep : Split(row.Text("Steps"), ' ')) {
            const auto eStep = ValueOf<eCameraStep>(strStep);
            if (eStep && *eStep > eCameraStep::None && *eStep < eCameraStep::Max) {
                pTable->m_listShot[static_cast<size_t>(*eStep)] = shot;
            } else {
                row.Complain("there is no camera step " + std::string(strStep));
            }
        }
    }
    return pTable;
}
