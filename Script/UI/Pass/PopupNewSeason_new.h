#pragma once
// Announces the season and offers its pass. Its content is a PopupNewSeason_Info: the template named after the season
// where there is one, else the common one.
#include "Script/UI/Framework/BaseUI.h"

class PopupNewSeason_Info;

class PopupNewSeason_new : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Popup/NewSeasonPopup_renew", .UIType = eUIType::Modeless, .IsCheckBackKey = true};

    Ref<SceneObject> m_sheet;
    FIELDS_AFTER(BaseUI, m_sheet)

    void Show();
    Routine<> Show_Coroutine();  // ends when it has closed

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

private:
    void LoadInfoUI(int passIDN);
    void OnClick_Confirm();
    void OnClick_Close() { Hide(); }

    int seasonpass_idn = 0;
    Ref<PopupNewSeason_Info> m_seasonInfoUI;
};
