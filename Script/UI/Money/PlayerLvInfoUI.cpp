#include "Script/UI/Money/PlayerLvInfoUI.h"

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Lobby/UserLevelUp.h"
#include "Script/UI/Money/MoneyController.h"
#include "Script/UI/Shop/GrowthFundUI.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/StateLooks.h"

namespace {

constexpr int32_t HighestLevel = 14;
constexpr int32_t LevelTiers[] = {10, 100, 1000};  // the least gains of experience for tiers 1 to 3

int32_t NeedToLeave(int32_t level) {
    if (level >= HighestLevel) return 0;
    return TableOf<UserLevelTable>().Get_UserLevelInfo(level + 1)->NeedExp;
}

}  // namespace

void PlayerLvInfoUI::Focus(bool isNew) {
    HeaderBar::Focus(isNew);
    Refresh_Immediate();
}

void PlayerLvInfoUI::OnChangeMainUI() {
    const std::string screen = MainScreenName();
    Log("OnChangeMainUI : " + screen);
    if (screen != hostScreen) return Hide();
    KXUIManager::Instance()->OpenUI(FullName(typeid(*this)));
}

void PlayerLvInfoUI::Refresh_Immediate() {
    effectPlay = false;
    const auto& account = ServerInfo::Instance()->m_ConnectAck;
    if (!account) return;
    ShowLevel(account->user_info->UserLevel);
    ShowExp(static_cast<float>(account->user_info->UserExp));
    Show_GrowthAlram();
}

void PlayerLvInfoUI::Refresh() {
    if (!m_flock) Refresh_Immediate();
}

void PlayerLvInfoUI::ShowLevel(int32_t level) {
    curlv = level;
    maxexp = NeedToLeave(level);
    label_lv->SetText(std::to_string(level));
    label_expmax->SetText(
        Format("/ {0}", maxexp > 0 ? Format("{0:n0}", maxexp) : Extensions::Get(eString::Common_Count_Max)));
}

void PlayerLvInfoUI::ShowExp(float exp) {
    totaladdexp = exp;
    label_exp->SetText(Format("{0:n0}", ToInt(exp)));
    slider_exp->SetValue(maxexp > 0 ? exp / static_cast<float>(maxexp) : 1);
}

// ---- the growth fund

void PlayerLvInfoUI::Show_GrowthAlram() {
    m_GoGrowth->SetActive(MainScreenName() == hostScreen);
    SetLookIfAny(*m_GoGrowth, ServerInfo::Instance()->IsEnableReward_GrowthFundLevel() ? "Claimable" : "Quiet");
}

void PlayerLvInfoUI::OnClick_GrowthFund() {
    if (MainScreenName().empty() || IsLocked()) return;
    KXUIManager::Instance()->ClearModeless();  // the fund's screen would open below them
    KXUIManager::Instance()->OpenUI<GrowthFundUI>();
}

// ---- a gain

void PlayerLvInfoUI::Play_Anim(bool skipWhenPlaying, int32_t nextLevel, int32_t nextExp, Vec3 from) {
    if (skipWhenPlaying && effectPlay) return;
    if (m_flock) {  // the gain before this one is cut short, but keeps its level-up
        std::exchange(m_flock, nullptr)->StopEffect();
        LvTextUp();
    }
    Refresh_Immediate();
    SoundEffect = 0;
    nextlv = nextLevel;
    nextexp = nextExp;
    effectPlay = true;

    const int32_t gain = (nextlv == curlv ? 0 : maxexp) + nextexp - ToInt(totaladdexp);
    if (gain <= 0) return OnChangeMainUI();
    if (skipWhenPlaying && FinishesSkipped()) return FinishGain();
    const auto tier = std::upper_bound(std::begin(LevelTiers), std::end(LevelTiers), gain) - LevelTiers;
    SO_MoveEffect flight = arr_SO_MoveEffect.at(static_cast<size_t>(tier));
    flight.v3_Position = from;
    m_flock = KXUIManager::Instance()->OpenUI<MoneyEffectController>();
    m_flock->StartEffect(flight, label_lv->Object(),
                         static_cast<float>(gain) / static_cast<float>(flight.m_iCrateCount),
                         Call<&PlayerLvInfoUI::ExpTextUpEnd>(this), Call<&PlayerLvInfoUI::ExpTextUp>(this));
}

void PlayerLvInfoUI::ExpTextUp(float add) {
    ShowExp(totaladdexp + add);
    if (curlv < nextlv && maxexp > 0 && slider_exp->Value() >= 1) {
        LvTextUp();
        ShowExp(0);
    }
    if (SoundEffect++ % 2 == 0) Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_xp_count_01, &Object());
}

void PlayerLvInfoUI::FinishGain() {
    m_flock = nullptr;
    effectPlay = false;
    if (const auto& account = ServerInfo::Instance()->m_ConnectAck) {  // a gain may have been skipped meanwhile
        const std::pair<int32_t, int32_t> stored(account->user_info->UserLevel, account->user_info->UserExp);
        std::tie(nextlv, nextexp) = std::max(stored, std::pair(nextlv, nextexp));
    }
    LvTextUp();
    ShowExp(static_cast<float>(nextexp));
    Show_GrowthAlram();
    OnChangeMainUI();
}

void PlayerLvInfoUI::LvTextUp() {
    if (curlv >= nextlv) return;
    ShowLevel(nextlv);
    KXUIManager::Instance()->OpenUI<UserLevelUp>()->Set(nextlv);
}

DESCRIBE(PlayerLvInfoUI)
SCREEN(PlayerLvInfoUI, [](PlayerLvInfoUI& bar) { bar.m_GoGrowth->SetActive(true); })
