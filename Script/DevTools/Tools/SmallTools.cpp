#include "Script/DevTools/Console/DevTool.h"
#include "Script/DevTools/Tools/MarkerSphere.h"
#include "Script/DevTools/Tools/ToolStage.h"
#include "Script/Framework/Single.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "engine/ui/Label.h"

// Switches the game to another scene.
class KXCtrlSceneMover : public DevTool {
public:
    eSceneType m_eMoveScene = eSceneType::None;
    FIELDS_AFTER(DevTool, m_eMoveScene)
    METHODS(MoveToScene)

    void MoveToScene() {
        if (m_eMoveScene != eSceneType::None) Single::Scene()->GoTo(m_eMoveScene);
    }
};

// Shows the finger and the position of every moving touch.
class KXRenderTouchPos : public DevTool {
public:
    FIELDS_AFTER(DevTool)

    void OnCreate() override { m_text = ToolStage::Show("Text").Get<Label>(); }
    void OnFrame() override {
        if (!m_text) return;
        std::string text;
        for (const auto& [finger, at] : KXInputSTG::Instance()->m_dicTouchMove)
            text += Format("FingerID : {0}, Pos : ({1:F1}, {2:F1})\n", finger, at.x, at.y);
        m_text->color = {0, 1, 0, 1};
        m_text->SetText(text);
    }

private:
    Ref<Label> m_text;
};

// ---- markers that are moved by their rows, to check angles, distances and dot products in the park

class KXMathAngle : public DevTool {
public:
    Ref<SceneObject> pPoint;
    FIELDS_AFTER(DevTool, pPoint)
    METHODS(Destroy)

    void OnCreate() override { pPoint = MarkerSphere::Create("_MATH_Angle_Point"); }
    void Destroy() { MarkerSphere::Remove(pPoint); }
};

class KXMathDistance : public DevTool {
public:
    Ref<SceneObject> pPoint1, pPoint2;
    FIELDS_AFTER(DevTool, pPoint1, pPoint2)
    METHODS(Destroy)

    void OnCreate() override {
        pPoint1 = MarkerSphere::Create("_MATH_Distance_Point1");
        pPoint2 = MarkerSphere::Create("_MATH_Distance_Point2", {0, 0, 1});
    }
    void Destroy() {
        MarkerSphere::Remove(pPoint1);
        MarkerSphere::Remove(pPoint2);
    }
};

class KXMathDot : public DevTool {
public:
    Ref<SceneObject> pPoint;
    FIELDS_AFTER(DevTool, pPoint)
    METHODS(Destroy)

    void OnCreate() override { pPoint = MarkerSphere::Create("_MATH_Dot_Point"); }
    void Destroy() { MarkerSphere::Remove(pPoint); }
};

DEV_TOOL(KXCtrlSceneMover, Test)
DEV_TOOL(KXRenderTouchPos, Test)
DEV_TOOL(KXMathAngle, Match)
DEV_TOOL(KXMathDistance, Match)
DEV_TOOL(KXMathDot, Match)
