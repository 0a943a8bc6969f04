#include "Script/UI/Emoji/EmojiCard.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Widgets/UISpriteGray.h"
#include "engine/render/Theme.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Touches.h"
#include "engine/ui/Ui.h"

namespace {

constexpr int Hops = 2;
constexpr float HopHeight = 14, RockDegrees = 3;

const StaticData::sd_EmojiData* RowOf(int id) { return TableOf<EmojiTable>().Get_EmojiInfo(id); }

}  // namespace

void EmojiCard::Set(const StaticData::sd_EmojiData* data, bool autoStateChange, eDirection dir, Action onCardClick,
                    Action onReplaceClick) {
    if (!data) return LogError("EmojiCard:Set - Data NULL");
    m_idn = data->EmojiIDN;
    m_autoStateChange = autoStateChange;
    m_onCardClick = std::move(onCardClick);
    m_onReplaceClick = std::move(onReplaceClick);
    m_hopping.Stop();
    m_emoji->sprite = data->EmojiResourceName;
    m_effect->SetActive(data->EmojiType == eEmojiType::Limited);
    m_tailLeft->SetActive(dir == eDirection::Left);
    m_tailRight->SetActive(dir != eDirection::Left && dir != eDirection::None);
    SetActive_New(false);
    m_state = State::Normal;
    SetGrey(false);
    UIUpdate();
}

void EmojiCard::Set(const StaticData::sd_EmojiData* data, bool autoStateChange, eDirection dir, bool enableBtn) {
    Set(data, autoStateChange, dir, {}, {});
    SetEnableCollider(enableBtn, true);
    m_bEnableSound = enableBtn;
}

void EmojiCard::SetEnableCollider(bool enable, bool setValue) {
    Object().Get<TouchBox>()->SetEnabled(enable);
    if (setValue) m_bEnableCollider = enable;
}

// ---- states

void EmojiCard::SetState(State state) {
    if (state == m_state) return;
    if (state == State::Disable || state == State::Enable) SetGrey(state == State::Disable);
    const bool rests = state == State::Normal || state == State::Enable;
    m_state = !rests ? state : m_isGrey ? State::Disable : State::Normal;  // a grey card goes back to Disable
    UIUpdate();
    if (m_state == State::Replace_Owner) PlayEmojiAni(true);
}

void EmojiCard::UIUpdate() {
    if (m_bEnableCollider) SetEnableCollider(m_state != State::Hide, false);
    m_face->SetActive(m_state != State::Hide);
    m_replaceObj->SetActive(m_state == State::Click);
    if (m_state != State::Replace_Target) SetAni(m_state == State::Replace_Owner ? 1 : 0);
}

void EmojiCard::SetGrey(bool grey) {
    m_isGrey = grey;
    UISpriteGray::Apply(m_emoji->Object(), grey ? 1 : 0, 1);
    SetLookIfAny(Object(), grey ? "Missing" : "Owned");
}

void EmojiCard::OnClick_Emoji() {
    const Action onClick = m_onCardClick;  // a copy: the handler may fill the card anew
    if (m_autoStateChange && m_state == State::Replace_Owner) {
        onClick(*this);
        return SetState(State::Normal);
    }
    if (m_autoStateChange) {
        if (m_state != State::Normal && m_state != State::Click) return;
        SetState(m_state == State::Normal ? State::Click : State::Normal);
    }
    PlayEmojiAni(true);
    onClick(*this);
}

void EmojiCard::OnClick_Replace() {
    if (m_state != State::Click) return;
    SetState(State::Replace_Owner);
    Action{m_onReplaceClick}(*this);
}

// ---- motion and sound

void EmojiCard::PlayEmojiAni(bool soundPlay) {
    if (soundPlay) PlayEmojiSound();
    m_hopping.Stop();
    if (Active()) m_hopping = Start(Hop());
}

void EmojiCard::PlayEmojiSound() {
    const StaticData::sd_EmojiData* row = m_bEnableSound && !IsPlayEmoji() ? RowOf(m_idn) : nullptr;
    if (row) Single::Sound()->PlayOneShotSoundEffect(KXUtil::StringToEnum<eSoundID>(row->EmojiSoundID), &Object());
}

Routine<> EmojiCard::Hop() {
    for (float part = 0; part < 1; part += Time().UnscaledDelta() / TimeOf("Emoji.Hop")) {
        m_emoji->Object().Get<DrawShift>()->rise = HopHeight * std::abs(Sin(part * Hops * Pi));
        co_await NextFrame();
    }
}

void EmojiCard::OnFrame() {
    if (!IsPlayEmoji()) m_emoji->Object().Get<DrawShift>()->rise = 0;
    const float swing = m_select == 0 ? 0 : Sin(2 * Pi * static_cast<float>(TheUi().seconds) / TimeOf("Card.Wobble"));
    m_face->place.SetLocalEuler({0, 0, RockDegrees * (m_select == 2 ? -swing : swing)});
}

// ---- pool

Control_Base* EmojiCard::Copy() {
    auto* copy = static_cast<EmojiCard*>(Control_Base::Copy());
    if (copy) copy->Set(RowOf(m_idn));
    return copy;
}

void EmojiCard::ReturnPool() {
    KXUtil::Log("Emoji Card ReturnPool");
    SetEnableCollider(true, true);
    m_bEnableSound = true;
    m_selectObj->SetActive(false);
    Control_Base::ReturnPool();
}

DESCRIBE(EmojiCard)
