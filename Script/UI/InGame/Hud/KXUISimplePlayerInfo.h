#pragma once
// A player's name tag: his place in the batting order or his role, his name, mood and grade, and five stats.
#include "Script/Framework/Enums/Pitch.h"
#include "engine/ui/Control.h"

class KXActor;
class KXPlayerInfo;
namespace engine {
class DrawShift;
class Label;
class Sprite;
}  // namespace engine

class KXUISimplePlayerInfo : public engine::Control {
public:
    // None hides it. True: another player than before is shown.
    bool SetPlayerInfo(const KXActor* actor, bool isNewPitcher = false);
    void OnClick_Arrow();  // slides the tag off the screen, or back
    void OnFrame() override;

    // What the batter has seen of the user's pitcher. The hint shows in the wind-up of a pitch that he is ready for.
    void ChagePitchType(ePitchType type, bool isSelected);
    void RealChagePitchType();  // the selected pitch has been thrown

    Ref<Label> m_pOrderName, m_pPlayerName;
    Ref<Sprite> m_spriteMental, cardGrade;
    std::vector<Ref<Label>> m_arrStatName, m_arrStatValue;
    Ref<DrawShift> contactHint;
    Ref<SceneObject> tab;  // slides it, and stays where it is
    float slide = 0;       // units to the right by which it leaves the screen
    METHODS(OnClick_Arrow)
    FIELDS_AFTER(engine::Control, contactHint, tab, slide, m_pOrderName, m_pPlayerName, m_spriteMental, cardGrade,
                 m_arrStatName, m_arrStatValue)

private:
    static std::string GetStrToHitterOrder(const KXPlayerInfo& info);
    static std::string GetStrToPitcherRole(const KXActor& actor);
    void SetPlayerStatInfo(const KXPlayerInfo& info, bool isPitcher) const;

    const KXActor* m_pSetActor = nullptr;        // only compared
    OrderedMap<ePitchType, int> m_arrPitchType;  // the contact bonus that he has built up against each
    ePitchType m_eSelectPitchType = ePitchType::None;
    float m_slid = 0;  // 0 to 1
    bool m_closed = false, m_hinted = false;
};
