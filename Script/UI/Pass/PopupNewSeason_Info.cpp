#include "Script/UI/Pass/PopupNewSeason_Info.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Banners/ShopBanner.h"
#include "Script/UI/Controls/OpenBgmComponent.h"
#include "Script/UI/Shop/GoldenPassIcon.h"
#include "Script/UI/Shop/ShopOrders.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"

using namespace ClientGameData;

namespace {

std::string HexOf(Color color) {
    std::string digits;
    for (const float part : {color.r, color.g, color.b, color.a})
        digits += Format("{0:x2}", ToInt(RoundEven(part * 255)));
    return digits;
}

}  // namespace

void PopupNewSeason_Info::Show_Base(Callback<> onConfirm, Callback<> onClose) {
    m_onConfirm = std::move(onConfirm);
    m_onClose = std::move(onClose);
    ShopBanner::NotePassPopupShown();
    const int passIDN = Model<SeasonInfo>().SeasonPassData->seasonpass_idn;
    const std::string name = KFSLocalization::GetSeasonpassName(passIDN);
    m_picture->sprite = Format("NewSeasonPopup_{0}", passIDN);
    m_LabelDescription_Begin->SetText(Extensions::Format(eString::Popup_NewSeason_Body, name));
    ThePreferences().Delete(SeasonInfo::NewSeasonKey);
    if (m_Title)
        m_Title->SetText(
            Extensions::Format(eString::Common_Info_GoldPass, Format("[{0}]{1}[-]", HexOf(titleColor), name)));
    if (const auto price = ShopOrders::PriceOfPass(PacketData::ePassCategory::SeasonPass))
        m_price->SetText(price->Text());
    if (m_emojiCard) m_emojiCard->Set();
}

void PopupNewSeason_Info::RePlay() {
    PlayEntrance();
    if (m_OpenBgm) return m_OpenBgm->PlayBGM();
    if (m_BGM != eSoundID::None) Single::Sound()->PlaySoundMainBGM(m_BGM, false, 1, true);
}

void PopupNewSeason_Info::PlayEntrance() const {
    for (Tween* tween : Object().AllDown<Tween>()) {
        tween->Reset();
        tween->PlayForward();
    }
}

void PopupNewSeason_Info::OnEnable() {
    PlayEntrance();
    if (m_OpenBgm) return m_OpenBgm->PlayBGM();
    if (m_BGM != eSoundID::None) Single::Sound()->PlaySoundMainBGM(m_BGM);
    else if (m_OpenSound != eSoundID::None) Single::Sound()->PauseMainBGM();
    if (m_OpenSound != eSoundID::None) Single::Sound()->PlaySoundEffect_OneShot(m_OpenSound, &Object());
}

void PopupNewSeason_Info::OnDisable() {
    if (Runtime::Current().Quitting()) return;
    if (m_BGM != eSoundID::None) Single::Sound()->PlaySoundPrevMainBGM();
    else if (m_OpenSound != eSoundID::None) Single::Sound()->UnPauseMainBGM();
}

Routine<> PopupNewSeason_202111::OnShow() {
    constexpr double SecondsToHowl = 1.3;
    co_await Seconds(SecondsToHowl);
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_wolf_01, &Object());
}

DESCRIBE(PopupNewSeason_Info)
DESCRIBE(PopupNewSeason_202111)
