// The popups that the carousel opens without a touch, and what it remembers so that each opens only when it is due.
#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PromotionBanner.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Records/Account.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Banners/BannerRules.h"
#include "Script/UI/Banners/PopupUniformPromotion.h"
#include "Script/UI/Banners/ShopBanner.h"
#include "Script/UI/Shop/PackagePopup.h"
#include "Script/UI/Shop/RunningOffers.h"
#include "engine/data/Preferences.h"

using namespace ClientGameData;
using PacketData::pd_ShopPackageItemInfo;
using BannerType = Banner::BannerType;

namespace {

// The first three keys are read and written straight in the device's preferences, the other three
// through the per-account calls of PlayerPrefsInfo. Changing a text loses what was stored under
// the old one, so popups that were already shown could open again.
constexpr std::string_view PassShownKey = "SHOWED_GOLDENPASSPOPUP", NewCharacterKey = "SHOWED_BANNER_NEWCHARACTER",
                           CharacterPackageKey = "BanerOpenTime", TopLeagueKey = "SHOWED_BANNER_TOPLEAGUE_{0}",
                           TopLevelKey = "SHOWED_BANNER_TOPLEVEL_{0}", BundleKey = "LOBBY_SHOWED_BUNDLE_PACKAGE_{0}";

// Its package has opened since the popups were last gone through.
bool IsNew(const Banner& banner) {
    // A banner without package data is never new. The list compared with is the copy that
    // NotePackagesAsSeen takes at the end of a run, so a package stays new throughout the run that
    // opens it.
    return banner.SD_PackageData() &&
           !FindRecord(ServerInfo::Instance()->prev_package_infos, &pd_ShopPackageItemInfo::package_idn,
                       banner.SD_PackageData()->PackageIDN);
}

// With 10 needed and 12 reached, a stored 10 still lets the popup open, but a stored 15 doesn't,
// since a higher step has been shown already. This only reads the stored value.
bool IsNewlyEarned(const Banner& banner, int reached, std::string_view highestShownKey) {
    if (!IsNew(banner)) return false;
    // IsNew has established that the package data isn't null, so this must stay below that check.
    const int needed = banner.SD_PackageData()->ConditionValue;
    return reached >= needed && needed >= PlayerPrefsInfo::GetIntByAccount(highestShownKey);
}

// False when the value is stored already.
bool NoteOnDevice(std::string_view key, int value) {
    // One key holds one value, so only the latest is remembered: after 7 and then 8 have been
    // noted, 7 would count as new again.
    if (ThePreferences().Int(key) == value) return false;
    ThePreferences().Set(key, value);
    return true;
}

// False when it has been shown before in this sale.
bool NoteYearEndPackage(int packageIDN, DateTime endsAt) {
    using Shown = PlayerPrefsInfo::LobbyShowedPackageInfo;
    // With nothing stored yet, it starts from an empty record. The entry banner and
    // BlackFridayPromotionPopup_Coroutine both come through here, so whichever opens first keeps
    // the other from showing the same package while its state is Active.
    Shown shown = PlayerPrefsInfo::GetInfoAccountIdx<Shown>(PlayerPrefsInfo::LobbyShowedKey).value_or(Shown());
    if (shown.IsState(packageIDN) == "Active") return false;
    shown.Add(packageIDN, endsAt);
    PlayerPrefsInfo::SetInfoByAccout(PlayerPrefsInfo::LobbyShowedKey, shown);
    return true;
}

// Asks and notes in one step, per account and bundle: the first call for a bundle answers true and
// stores it.
bool NoteBundle(int bundleIDN) {
    if (PlayerPrefsInfo::ContainValueByAccount(BundleKey, std::to_string(bundleIDN))) return false;
    PlayerPrefsInfo::SetKeyByAccount(BundleKey, PlayerPrefsInfo::Texts{std::to_string(bundleIDN)});
    return true;
}

// Unlike TakeTurnOnEntry, this writes nothing. Package banners stop being due once
// NotePackagesAsSeen has run; the two custom kinds follow counters in the model.
bool IsDueOnFocus(const Banner& banner) {
    const CustomPackage& custom = Model<CustomPackage>();
    switch (banner.mBannerType()) {
    case BannerType::Package: return IsNew(banner);
    case BannerType::PackageLevel: return IsNewlyEarned(banner, Model<UserInfo>().Data().UserLevel, TopLevelKey);
    case BannerType::CustomPackageUnlock: return custom.ShowLobbyPackage_Unlock > 0;
    case BannerType::CustomPackageLevel: return custom.ShowLobbyPackage_Level > 0;
    default: return false;
    }
}

// Whether the banner's popup opens on this entry. If so, it is noted as shown.
bool TakeTurnOnEntry(const Banner& banner) {
    const std::vector<int>& announced = Model<PromotionBanner>().mlstPlayer;
    switch (banner.mBannerType()) {
    case BannerType::Package:
    case BannerType::PackageLevel: return IsDueOnFocus(banner);
    case BannerType::PackageLeague:
        return IsNewlyEarned(banner, Model<SeasonInfo>().Get_MyHighLeagueTier(), TopLeagueKey);
    case BannerType::SeasonPass:
        if (!BannerRules::IsPassPopupDue(ThePreferences().Int(PassShownKey), ServerTime())) return false;
        ShopBanner::NotePassPopupShown();
        return true;
    case BannerType::NewCharacter_Preview:
        // NoteOnDevice has to come last because it writes: a banner that isn't for the first
        // announced player must not be noted. The check for an empty list guards front().
        return !announced.empty() && announced.front() == banner.m_playerIDN() &&
               NoteOnDevice(NewCharacterKey, banner.m_playerIDN());
    case BannerType::PackageUniform: return PopupUniformPromotion::IsDue();
    // The stored value is the day's number, so this opens at most once a day: a second entry on
    // day 200 finds 200 and answers false, and day 201 is due again.
    case BannerType::PackageCharacter: return NoteOnDevice(CharacterPackageKey, BannerRules::DayNumber(ServerTime()));
    case BannerType::BlackFriday: return NoteYearEndPackage(banner.SD_PackageData()->PackageIDN, banner.DisalbeAt());
    case BannerType::BundlePackage: return NoteBundle(banner.m_playerIDN());
    default: return false;
    }
}

void NotePackagesAsSeen() {
    ServerInfo& session = *ServerInfo::Instance();
    // Without a login answer the earlier list stays as it was, so nothing is marked as seen by
    // mistake.
    if (session.m_ConnectAck) session.prev_package_infos = session.m_ConnectAck->package_infos;
}

// A popup may have changed the offers, or ended the login. What can't be bought here doesn't open by itself.
bool MayOpen(const Ref<Banner>& banner) {
    return banner && banner->Object().ActiveSelf() && ServerInfo::Instance()->m_ConnectAck &&
           (LumoSDKObject::IsStoreOpen() || banner->mBannerType() == BannerType::NewCharacter_Preview);
}

}  // namespace

// Stores a day number, not a flag, so that IsPassPopupDue can weigh it against the current server
// time.
void ShopBanner::NotePassPopupShown() { ThePreferences().Set(PassShownKey, BannerRules::DayNumber(ServerTime())); }

std::vector<Ref<Banner>> ShopBanner::InOrder(int (*rank)(BannerType)) const {
    // Works on a copy, because the coroutines wait for popups in the middle of their loops and the
    // carousel may change its own list meanwhile.
    std::vector<Ref<Banner>> banners = lstBannerGameObject;
    // Sorts by rank, then by the earlier end; full ties keep the carousel's order. Banners of rank
    // 1 ending Friday, rank 0 ending Sunday and rank 1 ending Tuesday come out as Sunday, Tuesday,
    // Friday.
    std::ranges::stable_sort(banners, {}, [rank](const Ref<Banner>& banner) {
        return std::pair(rank(banner->mBannerType()), banner->DisalbeAt());
    });
    return banners;
}

// Neither of these two opens anything before a new day's account is loaded: an open offer would hold up the reload, and
// may belong to an event that only the reload brings.
Routine<> ShopBanner::OpenBannerToScene_Coroutine() {
    // Leaving here also skips NotePackagesAsSeen, so the packages are still new for the next run.
    if (Model<UserInfo>().IsOfYesterday()) co_return;
    for (const Ref<Banner>& banner : InOrder(BannerRules::RankOnEntry)) {
        // MayOpen must be asked first. TakeTurnOnEntry notes the popup as shown, so in the other
        // order an offer that can't open now would lose its turn.
        if (!MayOpen(banner) || !TakeTurnOnEntry(*banner)) continue;
        // Decided before the wait, as the popup may change the offers. Level packages let the loop
        // go on; the first popup of another kind ends it, and later banners aren't noted.
        const bool isLast = banner->mBannerType() != BannerType::PackageLevel;
        co_await banner->OpenPopup_Coroutine();
        if (isLast) break;
    }
    // Reached after the break too, so packages whose popups got no turn also stop being new.
    NotePackagesAsSeen();
}

Routine<> ShopBanner::OpenBannerLobbyUI_Coroutine() {
    if (Model<UserInfo>().IsOfYesterday()) co_return;
    // There is no break here: each banner that is due opens in turn, the next one only after the
    // popup before it is done.
    for (const Ref<Banner>& banner : InOrder(BannerRules::RankOnFocus))
        if (MayOpen(banner) && IsDueOnFocus(*banner)) co_await banner->OpenPopup_Coroutine();
    NotePackagesAsSeen();
}

Routine<> ShopBanner::BlackFridayPromotionPopup_Coroutine() {
    constexpr int FirstYearEndPackage = 19001;
    // Looks the package up in the stored answer instead of in the banners, so it needs no
    // carousel.
    const auto entry = FindRecord(GameDataManager::StoredAnswer().package_infos, &pd_ShopPackageItemInfo::package_idn,
                                  FirstYearEndPackage);
    const auto* row = TableOf<ShopInfoTable>().Get_PackageData(FirstYearEndPackage);
    // NoteYearEndPackage stands last because it writes: the package counts as shown only when the
    // entry, the table row, the shop and the store all allow the popup.
    if (entry && row && IsInShop(*entry) && LumoSDKObject::IsStoreOpen() &&
        NoteYearEndPackage(FirstYearEndPackage, entry->disabled_at))
        co_await KXUIManager::Instance()->OpenUI<PackagePopup>()->Set_Coroutine(*entry, *row);
}
