#pragma once
// A player's name tag: his place in the batting order or his role, his name, mood and grade, and five stats.
#include "engine/ui/Control.h"

class KXActor;
class KXPlayerInfo;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class KXUISimplePlayerInfo : public engine::Control {
public:
    void SetPlayerInfo(const KXActor* pActor);  // none hides it

    Ref<Label> m_pOrderName, m_pPlayerName;
    Ref<Sprite> m_spriteMental, cardGrade;
    std::vector<Ref<Label>> m_arrStatName, m_arrStatValue;
    FIELDS_AFTER(engine::Control, m_pOrderName, m_pPlayerName, m_spriteMental, cardGrade, m_arrStatName, m_arrStatValue)

private:
    static std::string GetStrToHitterOrder(const KXPlayerInfo& info);
    void SetPlayerStatInfo(const KXPlayerInfo& info) const;
};
