#include "Script/Data/Tables/KXBodyTypeTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/DevTools/Console/DevTool.h"
#include "Script/DevTools/Tools/ToolStage.h"
#include "Script/Look/CardLook.h"
#include "Script/Look/FigureView.h"
#include "engine/anim/Clip.h"
#include "engine/ui/Label.h"

// Browses and edits the bone scales of the body types on a figure, and writes the edited record to bodytype.txt. The
// figure shows the scales that BuildOf reads; the others are only kept for the file. The game's table stays as it is.
class KXBodyControl : public DevTool {
public:
    static constexpr std::string_view StandClip = "FielderR_Idle_stand_50";

    Vec3 m_Spine, m_Spine1, m_Neck, m_Head, m_L_UpperArm, m_R_UpperArm, m_L_Forearm, m_R_Forearm, m_L_Thigh, m_R_Thigh,
        m_L_Calf, m_R_Calf, m_L_Foot, m_R_Foot, m_L_Finger, m_R_Finger, m_L_Arm, m_R_Arm;
    std::string m_InputIndexLable;  // a position in the table, from 1, for SetBodyType
    std::string m_AniLabel{StandClip};
    int m_iIndexBodyType = 1, m_iSaveKey = 0;  // position and key of the selected record
    eBodyType m_eIndexBodyType = eBodyType::Normal_M;
    FIELDS_AFTER(DevTool, m_InputIndexLable, m_AniLabel, m_Spine, m_Spine1, m_Neck, m_Head, m_L_UpperArm, m_R_UpperArm,
                 m_L_Forearm, m_R_Forearm, m_L_Thigh, m_R_Thigh, m_L_Calf, m_R_Calf, m_L_Foot, m_R_Foot, m_L_Finger,
                 m_R_Finger, m_L_Arm, m_R_Arm)
    MORE_FIELDS(m_iIndexBodyType, m_iSaveKey, m_eIndexBodyType)
    METHODS(PreSetBodyType, NextSetBodyType, SetBodyType, BodyChange, BaseBone, SetAni, SetStandAni, Blend, Save)

    void OnCreate() override {
        for (const auto& [key, record] : TableOf<KXBodyTypeTable>().Data()) m_records.push_back(record);
        const SceneObject& stage = ToolStage::Show("Figure");
        m_figure = stage.GetDown<FigureView>();
        m_caption = stage.GetDown<Label>();
        Select(1);
    }

    void OnFrame() override {
        if (!m_figure) return;
        FigureLook& look = m_figure->look.emplace();
        look.build = BuildOf(Scales());
        look.hair = NameOf(m_eIndexBodyType).ends_with("_W") ? eFigureHair::Tail : eFigureHair::Short;
        m_caption->SetText(Format("{0}: {1}\n{2}", m_iSaveKey, m_eIndexBodyType, m_clip ? m_clip->name : ""));
        if (!m_clip) return;
        m_played += Time().Delta();
        const float part = m_clip->length > 0 ? m_played / m_clip->length : 1;
        m_figure->pose = PoseOfClip(m_clip->name, m_clip->wrap == Wrap::Loop ? part : Clamp01(part));
        m_figure->pose.hand = m_reach;
    }

    void PreSetBodyType() { Select(m_iIndexBodyType - 1); }
    void NextSetBodyType() { Select(m_iIndexBodyType + 1); }
    void SetBodyType() {
        const std::optional<int64_t> position = ReadInt(m_InputIndexLable);
        if (!position) return;
        m_InputIndexLable.clear();
        Select(*position);
    }

    void BodyChange() {
        const auto next = static_cast<eBodyType>(static_cast<int>(m_eIndexBodyType) + 1);
        ChangeBody(next == eBodyType::End ? eBodyType::Normal_M : next);
    }

    void BaseBone() { SetBoneSacle(std::exchange(m_bBase, !m_bBase) ? std::vector<Vec3>() : Selected().BoneList); }

    void SetAni() { AniamitonPlay(m_AniLabel); }
    void SetStandAni() { AniamitonPlay(StandClip); }

    // A figure has one catching pose and reaches for the ball, so the catches are blended by where they reach.
    void Blend() {
        constexpr Vec3 HighRight{0.22f, 1, 0.4f}, MiddleRight{0.22f, 0.7f, 0.4f};
        AniamitonPlay("CatcherR_Strike_RHighCatch_10");
        m_reach = HighRight * 0.9f + MiddleRight * 0.1f;
    }

    // No scale lifts a figure's soles from the ground, so the record keeps its height correction.
    void Save() {
        KXBodyTypeData& record = Selected();
        record.BoneList = Scales();
        std::string text = Format("{0}\n{1}\n{2}\n", m_iSaveKey, m_eIndexBodyType, record.RevisionHeight);
        for (const Vec3 scale : record.BoneList) text += Format("{0}\n{1}\n{2}\n", scale.x, scale.y, scale.z);
        WriteToolFile("bodytype.txt", text);
    }

private:
    auto Bones() {
        return std::array{&m_Spine,     &m_Spine1,    &m_Neck,     &m_Head,     &m_L_UpperArm, &m_R_UpperArm,
                          &m_L_Forearm, &m_R_Forearm, &m_L_Thigh,  &m_R_Thigh,  &m_L_Calf,     &m_R_Calf,
                          &m_L_Foot,    &m_R_Foot,    &m_L_Finger, &m_R_Finger, &m_L_Arm,      &m_R_Arm};
    }
    KXBodyTypeData& Selected() { return m_records.at(static_cast<size_t>(m_iIndexBodyType - 1)); }

    std::vector<Vec3> Scales() {
        std::vector<Vec3> scales;
        for (const Vec3* bone : Bones()) scales.push_back(*bone);
        return scales;
    }

    void SetBoneSacle(const std::vector<Vec3>& scales) {  // those that are missing become 1
        for (size_t i = 0; i < Bones().size(); ++i) *Bones()[i] = i < scales.size() ? scales[i] : Vec3{1, 1, 1};
    }

    void Select(int64_t position) {
        m_iIndexBodyType = static_cast<int>(std::clamp<int64_t>(position, 1, std::ssize(m_records)));
        m_iSaveKey = Selected().BodyTypeIndex;
        SetBoneSacle(Selected().BoneList);
        ChangeBody(Selected().BodyType);
    }

    void ChangeBody(eBodyType type) {
        m_eIndexBodyType = type;
        SetAni();
    }

    void AniamitonPlay(std::string_view name) {
        const Clip* clip = Clips().Find(name);
        if (!clip) return;
        m_clip = clip;
        m_AniLabel = clip->name;
        m_played = 0;
        m_reach.reset();
    }

    std::vector<KXBodyTypeData> m_records;  // its own copy of the table
    bool m_bBase = true;                    // BaseBone shows the unscaled figure next
    Ref<FigureView> m_figure;
    Ref<Label> m_caption;
    const Clip* m_clip = nullptr;
    float m_played = 0;  // seconds
    std::optional<Vec3> m_reach;
};

DEV_TOOL(KXBodyControl, Test)
