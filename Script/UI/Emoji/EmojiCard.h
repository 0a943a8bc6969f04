#pragma once
// One emoji on a tile of 112 x 112; scale it as a whole. It hops and sounds when it is tapped. It has no panel of its
// own, so it is drawn and clipped with whatever it stands in.
//
//   Control_Base::Get<EmojiCard>(parent)->Set(row, false, eDirection::Left, false);
#include "Script/UI/Controls/Control_Base.h"

namespace engine {
class Sprite;
}  // namespace engine
namespace StaticData {
struct sd_EmojiData;
}

class EmojiCard : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "Emoji_Card", Path = "UI/Prefab/Emoji/Emoji_Card";
    // Click: it shows its replace button. Replace_Owner: it is to be equipped. Replace_Target: it offers its slot.
    // Disable: grey, for one that isn't owned; only Enable ends that.
    NAMED_ENUM(State, Normal = 0, Click, Replace_Owner, Replace_Target, Hide, Disable, Enable)
    using Action = Callback<EmojiCard&>;

    Ref<Sprite> m_emoji;
    Ref<SceneObject> m_face, m_backgroundObj, m_replaceObj, m_effect, m_tailLeft, m_tailRight, m_NewObj;
    Ref<SceneObject> m_selectObj;  // the mark of an equipped one; screens show it
    FIELDS_AFTER(Control_Base, m_emoji, m_face, m_backgroundObj, m_replaceObj, m_effect, m_tailLeft, m_tailRight,
                 m_NewObj, m_selectObj)
    METHODS(OnClick_Emoji, OnClick_Replace)

    // With a direction it is a speech bubble whose tail points that way. With autoStateChange, taps open and close it.
    void Set(const StaticData::sd_EmojiData* data, bool autoStateChange, eDirection dir, Action onCardClick,
             Action onReplaceClick);
    void Set(const StaticData::sd_EmojiData* data, bool autoStateChange = false, Action onCardClick = {},
             Action onReplaceClick = {}) {
        Set(data, autoStateChange, eDirection::None, std::move(onCardClick), std::move(onReplaceClick));
    }
    // Without enableBtn it takes no touches and is silent.
    void Set(const StaticData::sd_EmojiData* data, bool autoStateChange, eDirection dir, bool enableBtn);
    void SetEnableCollider(bool enable, bool setValue);  // setValue: the choice outlasts changes of state
    void SetActive_New(bool shown) { m_NewObj->SetActive(shown); }
    int IDN() const { return m_idn; }

    void SetState(State state);
    State UIState() const { return m_state; }
    void SetAni(int select) { m_select = select; }  // 0: it stands still; 1 and 2: it rocks, in opposite phase

    void PlayEmojiAni(bool soundPlay);
    bool IsPlayEmoji() const { return m_hopping.Running(); }
    void PlayEmojiSound();  // nothing while it hops

    void OnClick_Emoji();
    void OnClick_Replace();

    Control_Base* Copy() override;
    void ReturnPool() override;
    void OnFrame() override;

private:
    void UIUpdate();
    void SetGrey(bool grey);
    Routine<> Hop();

    int m_idn = 0, m_select = 0;
    State m_state = State::Normal;
    Action m_onCardClick, m_onReplaceClick;
    bool m_autoStateChange = false, m_bEnableSound = true, m_bEnableCollider = true, m_isGrey = false;
    RoutineHandle m_hopping;
};
