#pragma once
// The balance constants of the match. The prefix of a name gives its type: i_ int, f_ float, b_ bool, v_ vector, l_
// list; OUT marks the twin that holds for players of the outfield.
#include "Script/Data/Tables/KXBaseTable.h"

struct HardValues {
    using Floats = std::vector<float>;
    using Ints = std::vector<int>;
    using Vec2s = std::vector<Vec2>;
    using Vec3s = std::vector<Vec3>;
    using Vec4s = std::vector<Vec4>;
    using FloatLists = std::vector<std::vector<float>>;

#define STORED(type, name, ...) type name{__VA_ARGS__};
#define KEPT STORED
#define AGAIN(name)
#include "Script/Data/Rules/HardValues.inc"
#undef STORED
#undef KEPT
#undef AGAIN
};

class HardValueTable : public KXBaseTable, public HardValues {
public:
    HardValueTable() : KXBaseTable("HardValueTable") {}

    void Initialize() override {}  // a load starts from what the table holds
    bool IsLoadTable() const override { return m_bIsLoadTable; }
    std::optional<bool> LoadJsonTable(const KXJson* json, std::string_view fileName) override;
    std::optional<bool> LoadBytesTable(const Bytes* bytes) override;
    Bytes GetBytesTable() override;
    // What the game would read wrongly or not at all in a document of the constants.
    static std::vector<std::string> Mistakes(const JsonValue& document);

    Vec3 GetBallBoundDescreaseGap(int boundCount) const;  // first bounce, last bounce, step; zero when no row fits

    // By whether the player belongs to the outfield (the group of his card).
#define TWIN(getter, infield, outfield)                                                                                \
    float getter(bool isOutfielder) const { return isOutfielder ? outfield : infield; }
    TWIN(GetMinRunSpeed, f_RUN_MinRunSpeed, f_RUN_OUT_MinRunSpeed)
    TWIN(GetMaxRunSpeed, f_RUN_MaxRunSpeed, f_RUN_OUT_MaxRunSpeed)
    TWIN(GetRunSlowSpeed, f_RUN_SlowSpeed, f_RUN_OUT_SlowSpeed)
    TWIN(GetRunWalkSpeed, f_RUN_WalkSpeed, f_RUN_OUT_WalkSpeed)
    TWIN(GetRunDecreaseSpeed, f_RUN_DecreaseSpeed, f_RUN_OUT_DecreaseSpeed)
    TWIN(GetDefBackWalkRunSpeed, f_DEF_BackWalkRunSpeed, f_DEF_OUT_BackWalkRunSpeed)
    TWIN(GetDefSlowWalkRunSpeed, f_DEF_SlowWalkRunSpeed, f_DEF_OUT_SlowWalkRunSpeed)
    TWIN(GetDefWalkRunSpeed, f_DEF_WalkRunSpeed, f_DEF_OUT_WalkRunSpeed)
    TWIN(GetDefMinSlowRunSpeed, f_DEF_MinSlowRunSpeed, f_DEF_OUT_MinSlowRunSpeed)
    TWIN(GetDefMaxSlowRunSpeed, f_DEF_MaxSlowRunSpeed, f_DEF_OUT_MaxSlowRunSpeed)
    TWIN(GetDefMinNormalRunSpeed, f_DEF_MinNormalRunSpeed, f_DEF_OUT_MinNormalRunSpeed)
    TWIN(GetDefMaxNormalRunSpeed, f_DEF_MaxNormalRunSpeed, f_DEF_OUT_MaxNormalRunSpeed)
    TWIN(GetDefMinThrowSpeed, f_DEF_MinThrowSpeed, f_DEF_OUT_MinThrowSpeed)
    TWIN(GetDefMaxThrowSpeed, f_DEF_MaxThrowSpeed, f_DEF_OUT_MaxThrowSpeed)
    TWIN(GetDefThrowY_Shortest, f_DEF_ThrowY_Shortest, f_DEF_OUT_ThrowY_Shortest)
    TWIN(GetDefThrowY_Short, f_DEF_ThrowY_Short, f_DEF_OUT_ThrowY_Short)
    TWIN(GetDefThrowY_Normal, f_DEF_ThrowY_Normal, f_DEF_OUT_ThrowY_Normal)
    TWIN(GetDefThrowY_Long, f_DEF_ThrowY_Long, f_DEF_OUT_ThrowY_Long)
    TWIN(GetDefThrowY_Longest, f_DEF_ThrowY_Longest, f_DEF_OUT_ThrowY_Longest)
    TWIN(GetDefThrowDist_Shortest, f_DEF_ThrowDist_Shortest, f_DEF_OUT_ThrowDist_Shortest)
    TWIN(GetDefThrowDist_Short, f_DEF_ThrowDist_Short, f_DEF_OUT_ThrowDist_Short)
    TWIN(GetDefThrowDist_Normal, f_DEF_ThrowDist_Normal, f_DEF_OUT_ThrowDist_Normal)
    TWIN(GetDefThrowDist_Longest, f_DEF_ThrowDist_Longest, f_DEF_OUT_ThrowDist_Longest)
    TWIN(GetDefDecCatchSpeed_Sliding, f_DEF_DecCatchSpeed_Sliding, f_DEF_OUT_DecCatchSpeed_Sliding)
    TWIN(GetDefDecCatchSpeed_Dive, f_DEF_DecCatchSpeed_Dive, f_DEF_OUT_DecCatchSpeed_Dive)
    TWIN(GetDefDecCatchSpeed_ShortSliding, f_DEF_DecCatchSpeed_ShortSliding, f_DEF_OUT_DecCatchSpeed_ShortSliding)
    TWIN(GetDefDecCatchSpeed_LookBack, f_DEF_DecCatchSpeed_LookBack, f_DEF_OUT_DecCatchSpeed_LookBack)
    TWIN(GetDefDecCatchSpeed_SideJump, f_DEF_DecCatchSpeed_SideJump, f_DEF_OUT_DecCatchSpeed_SideJump)
    TWIN(GetDefDecCatchSpeed_InRun, f_DEF_DecCatchSpeed_InRun, f_DEF_OUT_DecCatchSpeed_InRun)
#undef TWIN

    bool m_bIsLoadTable = false;
};
