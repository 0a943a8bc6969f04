#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PitchingTable.h"
#include "Script/DevTools/Console/DevTool.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"

// Edits the points through which a kind of pitch flies. The match's next pitch follows them; the table's file stays.
class KXEditPitchingPoint : public MatchTool {
public:
    ePitchType ePitch = ePitchType::FourSeam;
    eDirection eHand = eDirection::Right;
    int iChangePointIndex = 0;  // the point that is shown and edited
    PitchingPointData pInfo;
    int iCopyPointIndex = -1;  // the one whose numbers CopyPoint takes over; -1: none is chosen
    FIELDS_AFTER(MatchTool, ePitch, eHand, iChangePointIndex, pInfo, iCopyPointIndex)
    METHODS(CopyPoint)

    void OnCreate() override { Read(); }
    void OnEdited(std::string_view field) override { field.starts_with("pInfo.") ? Write() : Read(); }

    void CopyPoint() {
        const PitchingPointData* source = Find(iCopyPointIndex);
        if (!source) return LogWarning(Format("There is no point {0}", iCopyPointIndex));
        pInfo.CopyToOnlyInfo(*source);
        Write();
    }

private:
    const PitchingPointData* Find(int point) const {
        const auto* points = TableOf<PitchingTable>().GetPitchingData(ePitch, eHand);
        return points ? points->Find(point) : nullptr;
    }
    void Read() {
        const PitchingPointData* point = Find(iChangePointIndex);
        pInfo = point ? *point : PitchingPointData();
    }
    void Write() {
        pInfo.PitchingPoint = iChangePointIndex;
        PitchingTable* pitches = MatchCheats::Pitches();
        if (pitches && Find(iChangePointIndex)) pitches->ChangePoint(ePitch, eHand, pInfo);
        Read();
    }
};

DEV_TOOL(KXEditPitchingPoint, Match)
