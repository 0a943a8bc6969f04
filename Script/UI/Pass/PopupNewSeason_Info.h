#pragma once
// What PopupNewSeason_new shows of a season: its name, its looks and the golden pass's price. A season with a show of
// its own derives from it.
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Game.h"
#include "engine/ui/Screen.h"

class GoldenPassIcon;
class OpenBgmComponent;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class PopupNewSeason_Info : public ScreenPart {
public:
    Ref<Sprite> m_picture;
    Ref<Label> m_LabelDescription_Begin, m_price;
    Ref<Label> m_Title;               // may be none, as may the next two
    Ref<GoldenPassIcon> m_emojiCard;  // the season's emoji beside its uniform
    Ref<OpenBgmComponent> m_OpenBgm;  // plays in place of m_BGM and m_OpenSound
    Color titleColor;                 // of the season's name within the title
    eSoundID m_BGM = eSoundID::None, m_OpenSound = eSoundID::None;
    FIELDS_AFTER(ScreenPart, m_picture, m_LabelDescription_Begin, m_price, m_Title, m_emojiCard, m_OpenBgm, titleColor,
                 m_BGM, m_OpenSound)
    METHODS(OnClick_Confirm, OnClick_Close, RePlay)

    void Show_Base(Callback<> onConfirm, Callback<> onClose);  // also notes that it has been shown
    virtual Routine<> OnShow() { co_return; }

    void OnClick_Confirm() { m_onConfirm(); }
    void OnClick_Close() { m_onClose(); }
    void RePlay();

    void OnEnable() override;
    void OnDisable() override;

private:
    void PlayEntrance() const;

    Callback<> m_onConfirm, m_onClose;
};

class PopupNewSeason_202111 : public PopupNewSeason_Info {
public:
    FIELDS_AFTER(PopupNewSeason_Info)

    Routine<> OnShow() override;
};
