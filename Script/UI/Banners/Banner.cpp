#include "Script/UI/Banners/Banner.h"

#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Records/Events.h"
#include "Script/Records/SeasonPass.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Banners/BannerRules.h"
#include "Script/UI/Banners/NewCharacterInfoPopup.h"
#include "Script/UI/Banners/PopupUniformPromotion.h"
#include "Script/UI/Banners/ShopBanner.h"
#include "Script/UI/Events/CustomPackageUI.h"
#include "Script/UI/Events/EventFacts.h"
#include "Script/UI/Events/EventPromotion_GuidePopup.h"
#include "Script/UI/Events/EventPromotion_Selector.h"
#include "Script/UI/Options/OptionManager.h"
#include "Script/UI/Pass/BundlePackageMain.h"
#include "Script/UI/Pass/PopupNewSeason_new.h"
#include "Script/UI/Shop/PackagePopup.h"
#include "Script/UI/Shop/PackageTexts.h"
#include "Script/UI/Shop/Shop.h"
#include "Script/UI/Shop/Shop_Package.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using ClientGameData::Model;
using EventFacts::NameOfPlayer;
using BannerType = Banner::BannerType;

namespace {

constexpr std::string_view FirstOfferedKey = "FACEBOOK_TIMER_START", WindowEndKey = "FACEBOOK_TIMER";

ClientGameData::EventPromotion& RunningEvent() { return EventFacts::Promotion(); }
bool IsEventPlayOver() { return RunningEvent().Info->ProgressEndAt <= ServerTime(); }

DateTime StoredTime(std::string_view key, DateTime otherwise) {
    const std::string text = ThePreferences().Text(key);
    const auto time = DateTime::Parse(text);
    if (!time && !text.empty()) KXUtil::Log("{0} TryParseExact Failed. {1}", key, text);
    return time.value_or(otherwise);
}

BannerType KindOf(const Banner::PackageRow& row) {
    switch (row.Condition) {
    case eShopPackageCondition::UserLevel: return BannerType::PackageLevel;
    case eShopPackageCondition::PromotionUniform: return BannerType::PackageUniform;
    case eShopPackageCondition::League: return BannerType::PackageLeague;
    default: return row.IsBlackFriday() ? BannerType::BlackFriday : BannerType::Package;
    }
}

bool CountsDown(BannerType kind) {
    constexpr BannerType Endless[] = {
        BannerType::None,         BannerType::Facebook,    BannerType::SeasonPass,     BannerType::NewCharacter_Preview,
        BannerType::NewCharacter, BannerType::BlackFriday, BannerType::ResaleCharacter};
    return std::ranges::count(Endless, kind) == 0;
}

template<class T> T& Open() { return *KXUIManager::Instance()->OpenUI<T>(); }

void OpenCustomPackage(const ClientGameData::CustomPackage::Package& package) {
    if (package) CustomPackageUI_Base::Open(package->Table->isUnlock(), package->custom_seq);
}

// The game never comes here: the carousel opens no event promotion by itself.
Routine<> GuideToEvent(Ref<Banner> banner) {
    const Ref<ShopBanner> carousel = ShopBanner::Current();
    if (!carousel) co_return;
    carousel->SetScrollLock(BannerType::EventPromotion);
    co_await Open<EventPromotion_GuidePopup>().Set_Coroutine(banner->Object(), *banner->Object().Get<Button>());
    if (carousel) carousel->FreeScrollLock();
}

}  // namespace

// ---- filling

void Banner::Set(BannerType bannerType, DateTime bannerTime, int playerIDN, Callback<> refresh) {
    m_type = bannerType;
    m_bannerTime = bannerTime;
    m_player = playerIDN;
    m_listRefreash = std::move(refresh);
    packageData = nullptr;
    packageItemInfo.reset();
    packageCharacterInfo.reset();
    m_picture->sprite = Object().name;
    go_Ticker->SetActive(m_type == BannerType::EventPromotion && RunningEvent().Get_AlramBanner());
    Describe();
    CountDown();
}

void Banner::Set(const PackageRow& data, const PacketData::pd_ShopPackageItemInfo& iteminfo, Callback<> refresh) {
    Set(KindOf(data), iteminfo.disabled_at, 0, std::move(refresh));
    packageData = &data;
    packageItemInfo = iteminfo;
    const auto* uniform =
        m_type == BannerType::PackageUniform ? TableOf<UniformTable>().Get_UniformInfo(iteminfo.parameter_1) : nullptr;
    if (uniform)
        return SetTexts(KFSLocalization::GetUniformName(uniform->UniformName),
                        Extensions::Get(eString::Lobby_NewUniformBanner_Get));
    const PackageTexts texts = PackageTexts::Of(data, "");
    const auto& event = RunningEvent().Info;
    const bool isTokens = data.Condition == eShopPackageCondition::EventPromotion && event;
    m_picture->sprite =
        "Banner." + (isTokens ? "Dusk.Tokens.Many.Gold." + event->AtlasName : Shop_Package::PictureOf(data));
    if (m_type == BannerType::BlackFriday)
        return SetTexts(Extensions::Get(eString::Package_BF_Info_Title),
                        Extensions::Get(eString::Package_Shop_BF_Info_Desc2));
    const bool isEarned = m_type == BannerType::PackageLevel || m_type == BannerType::PackageLeague;
    isEarned ? SetTexts(Extensions::Get(eString::Shop_Info_ValuePack), texts.detail) : SetTexts(texts.title, "");
}

void Banner::Set(const PackageRow& data, const PacketData::pd_CharacterPackageInfo& characterInfo, Callback<> refresh) {
    Set(BannerType::PackageCharacter, characterInfo.disabled_at, characterInfo.player_idn, std::move(refresh));
    packageData = &data;
    packageCharacterInfo = characterInfo;
    m_picture->sprite = Format("Banner_NewCharacter_{0}", m_player);
    SetTexts(NameOfPlayer(m_player), KFSLocalization::Get(data.PackageID));
}

bool Banner::SetFacebook(Callback<> refresh) {
    const DateTime now = ServerTime(), firstOffered = StoredTime(FirstOfferedKey, now);
    const auto windowEnd =
        BannerRules::SocialWindowEnd(firstOffered, StoredTime(WindowEndKey, now - TimeSpan::Days(1)), now);
    ThePreferences().Set(FirstOfferedKey, firstOffered.ToIso());
    Object().SetActive(windowEnd.has_value());
    if (!windowEnd) return false;
    ThePreferences().Set(WindowEndKey, windowEnd->ToIso());
    Set(BannerType::Facebook, *windowEnd, 0, std::move(refresh));
    return true;
}

void Banner::Describe() {
    const auto text = [](eString id) { return Extensions::Get(id); };
    const auto pass = Model<ClientGameData::SeasonInfo>().SeasonPassData;
    switch (m_type) {
    case BannerType::NewCharacter: return SetTexts(NameOfPlayer(m_player), text(eString::Lobby_NewCardBanner_Get));
    case BannerType::NewCharacter_Preview:
        return SetTexts(NameOfPlayer(m_player), text(eString::Lobby_NewCardBanner_Update));
    case BannerType::ResaleCharacter:
        return SetTexts(NameOfPlayer(m_player), text(eString::Lobby_NewCardBanner_Recard));
    case BannerType::CustomPackageUnlock:
    case BannerType::CustomPackageLevel:
        m_picture->sprite = Format("Banner_NewCharacter_{0}", m_player);
        return SetTexts(NameOfPlayer(m_player),
                        text(m_type == BannerType::CustomPackageUnlock ? eString::Package_CM_Legends_Title
                                                                       : eString::Package_CM_Special_Title));
    case BannerType::Facebook:
        return SetTexts(KFSLocalization::Get("Banner_LinkAccount"), text(eString::Account_Facebook_Login_LobbyBanner));
    case BannerType::SeasonPass:
        return SetTexts(text(eString::Shop_Info_Golden), KFSLocalization::GetSeasonpassName(pass->seasonpass_idn));
    case BannerType::BundlePackage: return SetTexts(text(eString::Package_Shop_Common_Bundle_Banner_Title), "");
    case BannerType::EventPromotion:
        return SetTexts(KFSLocalization::Get("Banner_Event"),
                        IsEventPlayOver() ? KFSLocalization::Get("Banner_EventLastDays")
                                          : Extensions::Format(eString::Package_NewCard_EventTitle,
                                                               NameOfPlayer(RunningEvent().Info->PromotionPlayerIdn)));
    default: return;  // a package is described by its row
    }
}

void Banner::SetTexts(std::string_view title, std::string_view subtitle) {
    label_title->SetText(Upper(title));
    label_league->SetText(subtitle);
}

// ---- time

DateTime Banner::DisalbeAt() const {
    if (m_type != BannerType::EventPromotion) return m_bannerTime;
    return IsEventPlayOver() ? RunningEvent().Info->BannerEndAt : RunningEvent().Info->ProgressEndAt;
}

void Banner::CountDown() {
    m_ends->Object().SetActive(CountsDown(m_type));
    if (CountsDown(m_type)) m_ends->Play(DisalbeAt(), Call<&Banner::OnTimeOver>(this));
}

void Banner::OnTimeOver() {
    if (DisalbeAt() > ServerTime()) {  // an event's play has ended, and its chests stay open
        Describe();
        return CountDown();
    }
    Object().SetActive(false);
    m_listRefreash();
}

// ---- opening

void Banner::OnClick_Banner() {
    switch (m_type) {
    case BannerType::Facebook: return void(Open<OptionManager>());
    case BannerType::EventPromotion: return void(Open<EventPromotion_Selector>());
    case BannerType::CustomPackageUnlock:
        return OpenCustomPackage(Model<ClientGameData::CustomPackage>().GetLastUnlock());
    case BannerType::CustomPackageLevel:
        return OpenCustomPackage(Model<ClientGameData::CustomPackage>().GetLastLevel());
    case BannerType::NewCharacter_Preview: return Open<NewCharacterInfoPopup>().Set(m_player, m_bannerTime);
    case BannerType::PackageUniform: return Open<PopupUniformPromotion>().Show(*packageItemInfo);
    case BannerType::SeasonPass: return Open<PopupNewSeason_new>().Show();
    case BannerType::BundlePackage: return void(BundlePackageMain::Open(m_player));
    default: return Shop::OpenShopUI(Shop::MoveTarget::Reset);
    }
}

Routine<> Banner::OpenPopup_Coroutine() {
    KXUtil::Log("OpenPopup {0}", m_type);
    switch (m_type) {
    case BannerType::SeasonPass: co_await Open<PopupNewSeason_new>().Show_Coroutine(); break;
    case BannerType::BundlePackage:
        if (BundlePackageMain* bundle = BundlePackageMain::Open(m_player)) co_await bundle->WaitClose();
        break;
    case BannerType::NewCharacter_Preview:
        co_await Open<NewCharacterInfoPopup>().Set_Coroutine(m_player, m_bannerTime);
        break;
    case BannerType::PackageUniform: co_await Open<PopupUniformPromotion>().Show_Coroutine(*packageItemInfo); break;
    case BannerType::CustomPackageUnlock:
    case BannerType::CustomPackageLevel:
        Model<ClientGameData::CustomPackage>().ShowLobbyPackage(m_type == BannerType::CustomPackageUnlock);
        break;
    case BannerType::EventPromotion: co_await GuideToEvent(this); break;
    default: co_await OpenPackagePopup();
    }
}

Routine<> Banner::OpenPackagePopup() {
    const bool notesOffers = m_type != BannerType::BlackFriday && !packageCharacterInfo;
    if (packageItemInfo) {
        co_await Open<PackagePopup>().Set_Coroutine(*packageItemInfo, *packageData);
    } else if (packageCharacterInfo) {
        co_await Open<PackagePopup>().Set_Coroutine(*packageCharacterInfo, *packageData);
    }
    if (notesOffers && ServerInfo::Instance()->m_ConnectAck) ServerInfo::Instance()->SavePackageInfo();
}

DESCRIBE(Banner)
