#include "Script/UI/Events/LinkedPromotionMainUI.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LinkedPromotionData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Controls/OpenBgmComponent.h"
#include "Script/UI/Events/LinkedPromotionBehaviour.h"

using namespace ClientGameData;

void LinkedPromotionMainUI::OpenUI(int promotionIDN) {
    const auto open = [promotionIDN] {
        KXUIManager::Instance()->OpenUI<LinkedPromotionMainUI>()->Set(
            Model<LinkedPromotionData>().GetLinkedPromotion(promotionIDN));
    };
    // It stays closed when the screen that asked has been destroyed by a change of scene.
    Model<LinkedPromotionData>().RequestLinkedPromotionData(
        promotionIDN, {KXUIManager::Instance()->CurrentBaseUI(), "OpenLinkedPromotion", open});
}

void LinkedPromotionMainUI::Set(std::shared_ptr<LinkedPromotion> linkedPrmotion) {
    const auto& row = *TableOf<LinkedPromotionTable>().Get_Promotion(linkedPrmotion->ActivePromotion());
    m_Component = LoadView<LinkedPromotionBehaviour>(row.ResourceName);
    if (!m_Component) return Hide();
    m_Component->Set(std::move(linkedPrmotion), Call<&LinkedPromotionMainUI::OnClick_Close>(this));
}

void LinkedPromotionMainUI::Hide() {
    if (m_Component && IsOpen()) {
        m_Component->m_OpenBgmComp->StopBGM();
        Single::Sound()->PlaySoundPrevMainBGM();
    }
    BaseUI::Hide();
}

DESCRIBE(LinkedPromotionMainUI)
