#pragma once
// How to play: a page each for batting and its styles, pitching, running and fielding, with the match's own keys.
#include "Script/UI/Framework/BaseUI.h"

class PlayHelp : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/PlayHelp", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    void SetPage(int index);  // from 0
    void OnClick_Account();   // questions about the account and the server
    void Focus(bool isNew) override;

    std::vector<Ref<SceneObject>> tabs, pages;
    FIELDS(tabs, pages)
    METHODS(SetPage, OnClick_Account)
};
