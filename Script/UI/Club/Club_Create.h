#pragma once
// Greets the player in the club that he has just joined or founded.
#include "Script/UI/Club/AnsweringUI.h"

class ClubLogoUI;
class ClubName;
namespace engine {
class Label;
}

class Club_Create : public AnsweringUI<bool> {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Club/Club_Create", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<SceneObject> m_GoJoin, m_GoCreate;
    Ref<ClubName> m_ClubName;
    Ref<Label> m_LabelCreateClubName;
    Ref<ClubLogoUI> m_ClubLogoUI;
    FIELDS(m_GoJoin, m_GoCreate, m_ClubName, m_LabelCreateClubName, m_ClubLogoUI)
    METHODS(OnClick_Touch)

    Answer<bool> ShowJoin();
    Answer<bool> ShowCreate();
    void OnClick_Touch() { Finish(true); }

private:
    Answer<bool> ShowPage(const SceneObject& page);
};
