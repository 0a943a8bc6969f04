#pragma once
// Base of the club league's two announcements. The tweens of the template open it, and close it by running backwards.
#include "Script/UI/Framework/BaseUI.h"

namespace engine {
class Label;
class Tween;
}  // namespace engine

class ClubLeagueAnnouncement : public BaseUI {
public:
    Ref<Tween> m_Anim;  // the longest of the tweens
    Ref<Label> Label_Season;
    FIELDS(m_Anim, Label_Season)
    METHODS(OnClick_BG)

    Routine<> IShow() { return WaitClose(); }
    void OnClick_BG();  // ignored while it opens or closes

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

protected:
    virtual std::string SeasonText() const { return {}; }

private:
    Routine<> Open();
    Routine<> Close();

    bool isBolock = true;
};
