#include "Script/UI/Events/LinkedPromtionLobbyButton.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LinkedPromotionData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/UI/Events/LinkedPromotionMainUI.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Sprite.h"

using namespace ClientGameData;

namespace {

// True once for each chain, after the lobby has opened its screen by itself.
bool TakeOpeningEffect(int chainIDN) {
    constexpr std::string_view Key = LinkedPromotionMainUI::FirstTimeKey;
    const std::string opened = Format("{0}_1", chainIDN), celebrated = Format("{0}_2", chainIDN);
    if (!PlayerPrefsInfo::ContainValueByAccount(Key, opened) || PlayerPrefsInfo::ContainValueByAccount(Key, celebrated))
        return false;
    PlayerPrefsInfo::SetKeyByAccount(Key, true, {celebrated});
    return true;
}

}  // namespace

void LinkedPromtionLobbyButton::Set(Callback<> onEndTime) {
    OnUpdateLinkedPromotion();
    OnEndTime = std::move(onEndTime);
}

void LinkedPromtionLobbyButton::OnUpdateLinkedPromotion() {
    const LinkedPromotionData& chains = Model<LinkedPromotionData>();
    Object().SetActive(chains.IsActive());
    if (!Object().ActiveSelf()) return;

    const LinkedPromotionTable& table = TableOf<LinkedPromotionTable>();
    m_LinkedPromotionIDN = chains.GetFirstActivePrmotionIDN();
    const LinkedPromotion& chain = *chains.GetLinkedPromotion(m_LinkedPromotionIDN);
    m_Sprite->sprite = table.Get_Promotion(m_LinkedPromotionIDN)->LobbyIcon;
    m_Alram->SetActive(!table.Get_Reward(chain.Get_Item(0))->isIAP);
    m_OpenParticle->SetActive(TakeOpeningEffect(m_LinkedPromotionIDN));
    m_ends->Play(chain.PromotionEndAt, Call<&LinkedPromtionLobbyButton::OnTimeOver>(this));
}

void LinkedPromtionLobbyButton::OnTimeOver() {
    Object().SetActive(false);
    OnEndTime();
}

void LinkedPromtionLobbyButton::OnClick() { LinkedPromotionMainUI::OpenUI(m_LinkedPromotionIDN); }

DESCRIBE(LinkedPromtionLobbyButton)
