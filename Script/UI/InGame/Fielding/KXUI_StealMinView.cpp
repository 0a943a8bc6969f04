#include "Script/UI/InGame/Fielding/KXUI_StealMinView.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Presentation/Look/MatchPicture.h"
#include "engine/render/Theme.h"
#include "engine/ui/Widget.h"

// What the open mini camera sees, in a frame.
class MiniView : public Widget {
public:
    void Draw(Canvas& canvas, Rect r) override {
        constexpr float Radius = 16, Frame = 5;
        if (!m_picture) m_picture = First<MatchPicture>();
        if (m_picture) m_picture->DrawMiniView(canvas, r, Radius);
        canvas.Frame(r, Radius, Frame, ColorOf("Ink"));
    }
    FIELDS_AFTER(Widget)

private:
    Ref<MatchPicture> m_picture;
};

bool KXUI_StealMinView::IsWanted() const { return Single::Camera()->GetMiniPose(0).has_value(); }

void KXUI_StealMinView::OpenSample() {
    PlaySampleUntil([this] {
        const eEnterOrder runner = Single::GameState()->GetPlayerToMainSafeBase(eBASE::BASE_1);
        const KXActionHitter* action = Single::Engine()->GetActionToAttacker(runner);
        if (action && !action->IsStealBase()) Port().Steal(runner);
        return Object().ActiveSelf();
    });
}

DESCRIBE(MiniView)
INGAME_UI(KXUI_StealMinView)
