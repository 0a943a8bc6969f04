#include "Script/Match/Presentation/Camera/CameraShots.h"

#include "Script/Look/StadiumSetting.h"
#include "engine/data/Sheet.h"

namespace {

CameraShot ShotOf(const Sheet::Row& row) {
    CameraShot shot;
    shot.name = row.Text("Name");
    shot.kind = row.Choice("Kind", eMatchShot::Field);
    const StadiumSetting& view = SettingNamed(row.Text("At"));
    const bool isView = !view.name.empty();
    shot.at = isView ? view.at : row.Place("At");
    shot.looksAt = row.Place("LooksAt", view.looksAt);
    shot.degrees = row.Number("Degrees", isView ? view.degrees : 0);
    if (!row.Text("To").empty()) shot.to = row.Place("To");
    if (!row.Text("LooksTo").empty()) shot.looksTo = row.Place("LooksTo");
    shot.seconds = row.Number("Seconds");
    shot.zoomTo = row.Number("ZoomTo");
    shot.zoomDelay = row.Number("ZoomDelay");
    shot.metres = row.Number("Metres");
    shot.lag = row.Number("Lag");
    shot.orbit = row.Number("Orbit");
    shot.follows = row.Choice("Follows", eCameraTarget::None);
    shot.mirrors = row.Flag("Mirrors");
    shot.then = row.Text("Then");
    shot.toggle = row.Text("Toggle");
    return shot;
}

CameraInfo InfoOf(const Sheet::Row& row) {
    return {.fTraceSpeed = row.Number("TraceSpeed"),
            .fTraceDistance = row.Number("TraceDistance"),
            .fRotationDamping = row.Number("Damping", CameraInfo().fRotationDamping),
            .m_bTraceRotate = row.Flag("TraceRotate"),
            .vMinLimitMove = row.Place("Min"),
            .vMaxLimitMove = row.Place("Max"),
            .fFOVSpeed = row.Number("ZoomSpeed"),
            .fFOVAccSpeed = row.Number("ZoomGain")};
}

}  // namespace

std::shared_ptr<const CameraShots> CameraShots::Get() {
    const Content& content = Runtime::Current().GetContent();
    return content.Share<CameraShots>("Look/Cameras", [&] { return Read(content); });
}

const CameraShot* CameraShots::Named(const std::string& name) const {
    const auto shot = m_shots.find(name);
    return shot == m_shots.end() ? nullptr : &shot->second;
}

std::shared_ptr<const CameraShots> CameraShots::Read(const Content& content) {
    auto table = std::make_shared<CameraShots>();
    const Sheet sheet(content, "Look/Cameras.tsv");
    for (const Sheet::Row& row : sheet) {
        const CameraShot& shot = table->m_shots[std::string(row.Text("Name"))] = ShotOf(row);
        for (std::string_view name : Split(row.Text("Steps"), ' ')) {
            const auto step = ValueOf<eCameraStep>(name);
            if (step && *step > eCameraStep::None && *step < eCameraStep::Max) {
                table->m_ofStep[static_cast<size_t>(*step)] = &shot;
            } else if (!name.empty()) {
                row.Complain("there is no camera step " + std::string(name));
            }
        }
    }
    for (const Sheet::Row& row : sheet)
        for (const char* column : {"Then", "Toggle"})
            if (const std::string name(row.Text(column)); !name.empty() && !table->Named(name))
                row.Complain("there is no shot " + name);
    const Sheet moves(content, "Look/CameraMoves.tsv");
    for (const Sheet::Row& row : moves) {
        const auto shot = table->m_shots.find(std::string(row.Text("Name")));
        if (shot == table->m_shots.end()) {
            row.Complain("there is no such shot");
        } else {
            shot->second.info = InfoOf(row);
        }
    }
    return table;
}
