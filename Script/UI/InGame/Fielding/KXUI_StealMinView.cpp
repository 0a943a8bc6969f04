#include "Script/UI/InGame/Fielding/KXUI_StealMinView.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Presentation/Look/MatchPicture.h"
#include "engine/render/Theme.h"
#include "engine/scene/Loop.h"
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

// Plays on until a runner on first may steal, and lets the next pitches pass.
void KXUI_StealMinView::OpenSample() {
    constexpr int Tries = 9, MostTicks = 600, BetweenOrders = 40;
    for (int i = 0; i < Tries && !Object().ActiveSelf(); ++i) {
        const KXActionHitter* thief = nullptr;
        PlaySampleUntil([&thief] {
            const eEnterOrder runner = Single::GameState()->GetPlayerToMainSafeBase(eBASE::BASE_1);
            thief = Single::Engine()->GetActionToAttacker(runner);
            if (thief && !thief->IsStealBase()) Port().Steal(runner);
            return thief && thief->IsStealBase();
        });
        for (int tick = 1; tick <= MostTicks && !Object().ActiveSelf(); ++tick) {
            if (tick % BetweenOrders == 0) Port().Ready();
            TheLoop().Step();
        }
    }
}

DESCRIBE(MiniView)
INGAME_UI(KXUI_StealMinView)
