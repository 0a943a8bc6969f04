#pragma once
// Where the game waits between two matches: play one, practise batting, or quit.
#include "Script/UI/Framework/BaseUI.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

class StartMenuUI : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Lobby/Panel - StartMenu"};
    void Focus(bool isNew) override;
    void OnClick_Play();
    void OnClick_Practice();
    void OnClick_Options();
    void OnClick_Quit();

    Ref<Button> m_pPlay, m_pPractice, m_pOptions, m_pQuit;
    Ref<Label> m_pMatch;  // who plays, and how long
    FIELDS(m_pPlay, m_pPractice, m_pOptions, m_pQuit, m_pMatch)
    METHODS(OnClick_Play, OnClick_Practice, OnClick_Options, OnClick_Quit)

private:
    static void Begin(bool bPractice);
};
