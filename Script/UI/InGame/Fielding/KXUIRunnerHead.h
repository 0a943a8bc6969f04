#pragma once
// A runner on one of the small base diagrams: his club's colour and his initial, his speed, a pointer to where he runs.
//
// A diagram is the keys of the four bases, in the order of BASE_HOME to BASE_3. Heads stand beside the key of their
// runner's base, or between two keys, and never cover a word:
//     KXUIRunnerHead::UpdateToHead(m_pHeads, {m_pBaseHome, m_pBase1, m_pBase2, m_pBase3});
#include "Script/Framework/MatchEnums.h"
#include "engine/ui/Control.h"

class KXActionHitter;

namespace engine {
class Label;
class Sprite;
}  // namespace engine

class KXUIRunnerHead : public engine::Control {
public:
    Ref<Label> m_pStat, m_pName, m_pInitial;
    Ref<SceneObject> m_pHead, m_pIConAdvance, m_pIConTurn, m_pIConFail, tag;
    Ref<Sprite> m_spritePlayer;
    FIELDS_AFTER(engine::Control, m_pStat, m_pName, m_pInitial, m_pHead, m_pIConAdvance, m_pIConTurn, m_pIConFail, tag,
                 m_spritePlayer)

    struct HeadPlace {
        Vec3 at, tag;  // the tag with his speed, from his head
    };
    void SetRunner(eEnterOrder runnerID);  // nobody: the head stays as it is, and is free
    void SetPosition(const HeadPlace& place);
    void SetActive(bool isActive);
    bool IsActive() const { return m_bIsActive; }
    void InitRunnerInfo() { m_bIsSet = false; }
    void SetStat(int stat, std::string_view playerName);
    void SetName(std::string_view name, Color color);
    void SetActiveIcon(const KXActionHitter* runner);
    void SetActiveIconToTurn(bool isActive);
    void SetActiveIconToAdvance(bool isActive);
    void SetRotation(const KXActionHitter* runner);
    void SetSkillEffect(KXActionHitter* runner);
    void SetShowFail(float time);  // an order that he can't follow

    eEnterOrder m_eRunnerID = eEnterOrder::NONE;  // kept after he has left
    bool m_bIsSet = false;                        // has a runner, in this pass
    std::vector<Ref<SceneObject>> m_EffectObjs;

    // ---- diagrams
    using Diagram = std::array<SceneObject*, 4>;
    static Vec3 GetUIPosToBase(const Diagram& bases, eBASE base);
    static std::optional<HeadPlace> GetHeadUIPosToRunner(const Diagram& bases, eEnterOrder runnerID);
    static KXUIRunnerHead* GetHeadUI(const std::vector<Ref<KXUIRunnerHead>>& heads, eEnterOrder runnerID);
    static KXUIRunnerHead* GetNoSetHeadUI(const std::vector<Ref<KXUIRunnerHead>>& heads);
    static void UpdateToHead(const std::vector<Ref<KXUIRunnerHead>>& heads, const Diagram& bases);  // each tick

private:
    void OnFailShown();
    bool m_bIsActive = false;
};
