#include "Script/Match/Presentation/CameraShots.h"

#include "Script/Look/StadiumSetting.h"

namespace {

float Number(std::string_view strCell) { return static_cast<float>(ReadFloat(strCell).value_or(0)); }
Vec3 Place(std::string_view strCell) {
    const auto listWord = Split(strCell, ' ');
    return listWord.size() < 3 ? Vec3{} : Vec3{Number(listWord[0]), Number(listWord[1]), Number(listWord[2])};
}

}  // namespace

std::shared_ptr<const CameraShots> CameraShots::Get() {
    const Content& content = Runtime::Current().GetContent();
    return content.Share<CameraShots>("Look/Cameras", [&] { return Read(content); });
}
std::shared_ptr<const CameraShots> CameraShots::Read(const Content& content) {
    auto pTable = std::make_shared<CameraShots>();
    int iRow = 0;
    const auto bytes = content.Read("Look/Cameras.tsv");
    for (std::string_view strLine : Split(bytes ? AsText(*bytes) : std::string_view(), '\n')) {
        auto listCell = Split(strLine, '\t');
        if (listCell.size() < 3 || strLine.starts_with('#') || listCell[0] == "Shot") continue;
        listCell.resize(10);
        CameraShot shot;
        shot.iRow = ++iRow;
        const auto eShot = ValueOf<eMatchShot>(listCell[0]);
        if (!eShot) LogError("Look/Cameras.tsv: no such shot: " + std::string(listCell[0]));
        shot.eShot = eShot.value_or(eMatchShot::Field);
        shot.vStartPos = Place(listCell[2]);
        shot.vLookPos = Place(listCell[3]);
        shot.fStartFOV = Number(listCell[4]);
        if (const StadiumSetting& view = SettingNamed(listCell[2]); view.name == listCell[2] && !view.name.empty()) {
            shot.vStartPos = view.at;
            if (listCell[3].empty()) shot.vLookPos = view.looksAt;
            if (shot.fStartFOV == 0) shot.fStartFOV = view.degrees;
        }
        shot.fMetres = Number(listCell[5]);
        shot.fLag = Number(listCell[6]);
        shot.fDrift = Number(listCell[7]);
        shot.eFollows = ValueOf<eCameraTarget>(listCell[8]).value_or(eCameraTarget::None);
        shot.bMirrors = listCell[9] == "Yes";
        for (std::string_view strStep : Split(listCell[1], ' ')) {
            const auto eStep = ValueOf<eCameraStep>(strStep);
            if (eStep && *eStep > eCameraStep::None && *eStep < eCameraStep::Max) {
                pTable->m_listShot[static_cast<size_t>(*eStep)] = shot;
            } else {
                LogError("Look/Cameras.tsv: no such step: " + std::string(strStep));
            }
        }
    }
    return pTable;
}
