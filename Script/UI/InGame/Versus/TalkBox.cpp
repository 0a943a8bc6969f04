#include "Script/UI/InGame/Versus/TalkBox.h"

#include "Script/Framework/EncryptedPlayerPrefs.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Touches.h"

namespace {
constexpr std::string_view MuteKey = "ToggleNotTalk";
}

bool TalkBox::IsMuted() { return EncryptedPlayerPrefs::GetInt(MuteKey) != 0; }

void TalkBox::OnEnable() {
    PlayReverse();
    SetNotTalk();
}

void TalkBox::ToggleTalkUI() {
    m_goTalk->SetActive(false);
    m_goMoveBox->SetActive(true);
    m_goMoveBox->Get<DrawShift>()->Enter(0);
    SetNotTalk();
    TheTouches().onPress.Add(Call<&TalkBox::OnGlobalPress>(this));
}

void TalkBox::PlayReverse() {
    m_goTalk->SetActive(true);
    m_goMoveBox->SetActive(false);
    TheTouches().onPress.Remove(Call<&TalkBox::OnGlobalPress>(this));
}

// It closes after the click that follows this release, which a hidden button would not get.
void TalkBox::OnGlobalPress(SceneObject* pressed, bool isDown) {
    if (!isDown && pressed != m_goToggleNotTalk) After(0, Call<&TalkBox::PlayReverse>(this));
}

void TalkBox::ToggleNotTalk() {
    EncryptedPlayerPrefs::SetInt(MuteKey, IsMuted() ? 0 : 1);
    SetNotTalk();
}

void TalkBox::SetNotTalk() {
    for (const auto& mark : mutedMarks) mark->SetActive(IsMuted());
    onMuteShown.Raise();
}

DESCRIBE(TalkBox)
