#include "Script/UI/Quests/AchievementUI.h"

#include "Script/ClientGameData/Achievement.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Profile/Profile_Common.h"
#include "Script/UI/Quests/AchievementCard.h"
#include "Script/UI/Quests/AchievementPopup.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;

namespace {

std::vector<AchievementChain> Chains() {
    return AchievementChain::AllOf(TableOf<AchievementTable>().GetTableDictionary(), Model<Achievement>().Data);
}

}  // namespace

void AchievementUI::Open() {
    ServerInfo::C2S_SendSession(AchievementDataRequest(), {.show = [](const AchievementDataRequestAck& answer) {
                                    KXUIManager::Instance()->OpenUI<AchievementUI>()->Set(answer, true);
                                }});
}

void AchievementUI::Set_Noti() {
    GameDataManager::StoredAnswer().is_achievement_notify =
        std::ranges::any_of(Chains(), &AchievementChain::IsClaimable);
    EventManager::Instance().TriggerEvent(OnProfileAlarm());
    if (auto* profile = KXUIManager::Instance()->GetUI<Profile_Common>()) profile->RefreshAlram();
}

void AchievementUI::Set(const AchievementDataRequestAck& progress, bool scrollReset) {
    m_AchievementPopup->OnClick_Close();
    Model<Achievement>().SetData(progress);
    const std::vector<AchievementChain> chains = Chains();
    shelf->Fill<AchievementCard>(chains.size(),
                                 [&](AchievementCard& card, size_t i) { card.Set(chains[i], *m_AchievementPopup); });
    if (scrollReset) shelf->ScrollToStart();
}

void AchievementUI::Hide() {
    m_AchievementPopup->OnClick_Close();
    Set_Noti();
    BaseUI::Hide();
}

namespace {

void ShowSample(AchievementUI& screen) { screen.Set(Model<Achievement>().Data, true); }

}  // namespace

DESCRIBE(AchievementUI)
SCREEN(AchievementUI, ShowSample)
SCREEN_STATE(AchievementUI, reward, ShowSample,
             [](AchievementUI& screen) { screen.Object().GetDown<AchievementCard>()->OnClick_GetReward(); })
