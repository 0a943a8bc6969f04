#pragma once

// What stands flat over the picture of a match: the score, the count and the bases, pitcher and batter, the strike
// zone, and the calls.

#include "Script/Match/Presentation/Look/MatchPicture.h"
#include "Script/Match/Step/StepEvents.h"

class MatchPanels : public Component {
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    FIELDS()

private:
    struct Call {
        std::string text;
        float size = 0, since = 0;  // seconds
    };
    void OnDecision(const KXUIDecisionEvent& event);
    void Shout(std::string_view text, float size);
    void Draw(Canvas& canvas);
    static void DrawScore(Canvas& canvas, float left);
    static void DrawCount(Canvas& canvas, float right);
    static void DrawZone(Canvas& canvas);
    void DrawNames(Canvas& canvas, float left, float right) const;
    void DrawResult(Canvas& canvas) const;
    void DrawCall(Canvas& canvas) const;

    float m_shown = 0;  // of the panels: 0 to 1, as they slide in from their edges
    Call m_call;
};
