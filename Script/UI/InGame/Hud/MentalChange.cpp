#include "Script/UI/InGame/Hud/MentalChange.h"

#include "Script/Data/Texts/KXUtil_Look.h"
#include "Script/UI/Framework/KXUIManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/InGame/IngameUI.h"
#include "engine/scene/Loop.h"

void MentalChange::Set_MentalChange(std::string playername, eMentalState before, eMentalState now) {
    (before < now ? m_cMentalChangeItem_Up : m_cMentalChangeItem_Down)->Set({std::move(playername), before, now});
}

void MentalChangeItem::Set(const MetalChangeInfo& change) {
    m_changes.push_back(change);
    if (m_changes.size() == 1) Begin();
}

void MentalChangeItem::Begin() {
    Object().SetActive(!m_changes.empty());
    if (m_changes.empty()) return;
    Write(label_name, m_changes.front().m_playerName);
    sprite_mentalbefore->sprite = KXUtil::Get_MentalSpriteName(m_changes.front().m_beforeMentalState);
    sprite_mentalnow->sprite = KXUtil::Get_MentalSpriteName(m_changes.front().m_nowMentalState);
    m_slid = m_shownSeconds = 0;
    Put();
}

void MentalChangeItem::OnFrame() {
    constexpr float SlidePerFrame = 0.1f, viewTime = 3;
    if (m_changes.empty()) return;
    if (m_slid < 1) {
        m_slid += SlidePerFrame;
        Put();
    } else if ((m_shownSeconds += Time().Delta()) >= viewTime) {
        m_changes.pop_front();
        Begin();
    }
}

void MentalChangeItem::Put() {
    constexpr float leftx = -560, rightx = 182;
    Place().SetLocalPosition({Mix(leftx, rightx, Clamp01(m_slid)), Place().LocalPosition().y, 0});
}

DESCRIBE(MentalChangeItem)
DESCRIBE(MentalChange)
SAMPLE(
    "MentalChange",
    [] {
        constexpr int SlideFrames = 12;
        IngameUI::PlaySampleUntil([] { return IngameUI::IsStep({eGameStep::EnterHitter}); });
        MentalChange& strips = *KXUIManager::Instance()->OpenUI<MentalChange>();
        strips.Set_MentalChange("Koro", eMentalState::Normal, eMentalState::High);
        strips.Set_MentalChange("Tilde", eMentalState::Normal, eMentalState::Bad);
        TheLoop().Steps(SlideFrames);
    },
    ScreenSample::Stage::Match)
