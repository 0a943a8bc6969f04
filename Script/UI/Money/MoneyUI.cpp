#include "Script/UI/Money/MoneyUI.h"

#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/UI/Events/EventPromotion_Selector.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Lobby/LobbyEntry.h"
#include "Script/UI/Money/GoodsInfoController.h"
#include "Script/UI/Shop/Shop.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Widget.h"

namespace Models = ClientGameData;
using Models::GameDataManager;
using Models::Model;

namespace {

using Layout = MoneyUI::Layout;
constexpr Layout Hidden{.displays = MoneyUI::None};

// The main screens on which the bar is not as usual, by the names of their classes, so that it depends on none of them.
struct ScreenRule {
    std::string_view screen;
    Layout layout;
    int displaysWithShards = MoneyUI::None;  // once the account has to do with shards; None: the layout's
};
constexpr ScreenRule ScreenRules[] = {
    {"PvP_Match", Hidden},
    {"SecondSeasonPass_UI", Hidden},
    {"LeagueInfoMain", Hidden},
    {"PvPFriendlyCreateRoom", Hidden},
    {"NewSeasonReset", Hidden},
    {"PvPFriendlyJoinGame", Hidden},
    {"ClubLeague_Lobby", Hidden},
    {"ClubLeagueMatch", Hidden},
    {"ClubLeagueResult", Hidden},
    {"BundlePackageMain", Hidden},
    {"LobbyMode", Hidden},
    {"EventModeUI", Hidden},
    {"LinkedPromotionMainUI", Hidden},
    {"EventMode_Match", Hidden},
    {"VexorLeague_Ranking", Hidden},
    {"VexorLeague_SeasonResult", Hidden},
    {"EmojiInvenUI", Hidden},
    {"UniformInfoUI", Hidden},
    {"League_HallOfFame", Hidden},
    {"CustomPackageUI_Level", Hidden},
    {"CustomPackageUI_Unlock", Hidden},
    {"EventPromotion_Selector", {.displays = MoneyUI::Gem | MoneyUI::EventPromotion}},
    {"GrowthFundUI", {.hasShopShortcut = false}},
    {"UniformInvenUI", {.isSmall = true}},
    {"Shop", {}, MoneyUI::Gold | MoneyUI::Gem | MoneyUI::Shard},
    {"CardMenu", {}, MoneyUI::Gold | MoneyUI::Shard},
    {"VexorCardMenu", {.type = MoneyUI::eType::Vexor}, MoneyUI::Gold | MoneyUI::Shard},
    {"VexorLobby", {.type = MoneyUI::eType::Vexor}},
};

const ScreenRule* RuleFor(std::string_view screenClass) {
    const auto* rule = std::ranges::find(ScreenRules, screenClass, &ScreenRule::screen);
    return rule == std::end(ScreenRules) ? nullptr : rule;
}

constexpr eGoodsType BarGoods[] = {eGoodsType::GEM, eGoodsType::GOLD, eGoodsType::SHARD};

bool HasDisplay(eGoodsType type) { return std::ranges::count(BarGoods, type) > 0; }
eEventTokenType TokenType(bool isNormal) { return isNormal ? eEventTokenType::Normal : eEventTokenType::Rare; }

bool ShowsShards() {
    return Model<Models::Goods>().GetGoodsValue(eGoodsType::SHARD) > 0 ||
           Model<Models::PlayersBaseInfo>().IsOpenShardShop();
}

}  // namespace

// ---- what shows

MoneyUI::Layout MoneyUI::LayoutFor(std::string_view screenClass, bool showsShards) {
    const ScreenRule* rule = RuleFor(screenClass);
    Layout layout = rule ? rule->layout : Layout();
    if (showsShards && rule && rule->displaysWithShards != None) layout.displays = rule->displaysWithShards;
    return layout;
}

std::vector<std::string_view> MoneyUI::ScreensWithRule() {
    std::vector<std::string_view> screens;
    for (const ScreenRule& rule : ScreenRules) screens.push_back(rule.screen);
    return screens;
}

// The models' handlers end with the bar.
void MoneyUI::OnCreate() {
    HeaderBar::OnCreate();
    KXUIManager::Instance()->OnEnableModeless.Add({this, "PlaceRow", [this](std::type_index, bool) { PlaceRow(); }});
    GameDataManager::AddHandle<Models::Goods>(Call<&MoneyUI::OnChangeGoodsInfo>(this));
    GameDataManager::AddHandle<Models::PlayersBaseInfo>(Call<&MoneyUI::ShowShardUI>(this));
    Model<Models::EventPromotion>().AddHandler_UpdateGoods(Call<&MoneyUI::OnUpdatePromotionGoods>(this));
}

void MoneyUI::Focus(bool isNew) {
    HeaderBar::Focus(isNew);
    row->Object().Get<DrawShift>()->Enter(0);
}

void MoneyUI::Show(bool refresh) {
    if (!refresh) return;
    OnChangeGoodsInfo();
    OnUpdatePromotionGoods();
    OnChangeMainUI();
}

void MoneyUI::OnChangeMainUI() {
    const auto* promotion = KXUIManager::Instance()->GetUI<EventPromotion_Selector>();
    if (promotion && promotion->IsFullScreenSkill()) return SetActive(false);
    const Layout layout = LayoutFor(MainScreenName(), ShowsShards());
    SetActive(layout.displays != None);
    SetLookIfAny(Object(), NameOf(layout.type));
    Gold_Controller->Object().SetActive(layout.displays & Gold);
    Gem_Controller->Object().SetActive(layout.displays & Gem);
    Shard_Controller->Object().SetActive(layout.displays & Shard);
    Parent_EventPromotionGoods->SetActive(layout.displays & EventPromotion);
    for (const eGoodsType type : BarGoods) Display(type).Set_Collider(layout.hasShopShortcut);
    PlaceRow();
}

// The row is so wide that the small form's offset keeps its right end at the margin.
void MoneyUI::PlaceRow() const {
    constexpr float SmallScale = 0.8f, SmallOffset = 84, TopInHeader = 9, TopOnStage = 16;
    const bool isSmall = LayoutFor(MainScreenName(), false).isSmall;
    const float scale = isSmall ? SmallScale : 1;
    row->stretch.top = IsInHeader() ? TopInHeader : TopOnStage;
    row->stretch.right = isSmall ? -SmallOffset : 0;
    row->Place().SetLocalScale({1, 1, 1});
    row->Stretch();
    row->Place().SetLocalScale({scale, scale, 1});
}

void MoneyUI::ShowShardUI() {
    const ScreenRule* rule = RuleFor(MainScreenName());
    if (rule && rule->displaysWithShards != None) OnChangeMainUI();
}

// ---- amounts

GoodsInfoController& MoneyUI::Display(eGoodsType type) const {
    return type == eGoodsType::GEM ? *Gem_Controller : type == eGoodsType::GOLD ? *Gold_Controller : *Shard_Controller;
}

GoodsInfoController& MoneyUI::Display(eEventTokenType type) const {
    return type == eEventTokenType::Normal ? *EventPromotinNormal_Controller : *EventPromotinHigh_Controller;
}

void MoneyUI::Refresh_Immediate(eGoodsType type) {
    if (HasDisplay(type)) Display(type).Refresh_Immediate();
}

void MoneyUI::Refresh_Promotion(bool isNormal) { Display(TokenType(isNormal)).Refresh_Immediate(); }

void MoneyUI::OnChangeGoodsInfo() {
    for (const eGoodsType type : BarGoods) Refresh_Immediate(type);
}

void MoneyUI::OnUpdatePromotionGoods() {
    Refresh_Promotion(true);
    Refresh_Promotion(false);
}

// ---- gains

void MoneyUI::Set_MoneyEffectStartPos(eGoodsType type, Vec3 position) const {
    if (HasDisplay(type)) Display(type).Set_MoneyEffectStartPos(position);
}
Vec3 MoneyUI::Get_MoneyEffectStartPos(eGoodsType type) const { return Display(type).Get_MoneyEffectStartPos(); }

void MoneyUI::Set_PromotionEffectStartPos(bool isNormal, Vec3 position) const {
    Display(TokenType(isNormal)).Set_MoneyEffectStartPos(position);
}
Vec3 MoneyUI::Get_PromotionEffectStartPos(eEventTokenType type) const {
    return Display(type).Get_MoneyEffectStartPos();
}

void MoneyUI::PlayGoodsAnim(eGoodsType type, int64_t cur, int64_t next, Vec3 from) {
    if (cur == next || !HasDisplay(type)) return;
    SetActive(true);
    GoodsInfoController& display = Display(type);
    display.Object().SetActive(true);
    display.Set_MoneyEffectStartPos(from);
    display.PlayGoodsAnim(cur, next, Call<&MoneyUI::OnFinishMoneyAnim>(this));
}

void MoneyUI::PlayGoodsAnim_Add(eGoodsType type, int64_t add, Vec3 from) {
    const int64_t shown = Display(type).TargetGoods();
    PlayGoodsAnim(type, shown, shown + add, from);
}

void MoneyUI::PlayGoodsAnim_Result(const PacketData::pd_Goods& total, Vec3 from) {
    PlayGoodsAnim(total.goods_idn, Display(total.goods_idn).TargetGoods(), total.goods_value, from);
}

void MoneyUI::PlayGoodsAnim_Results(const std::vector<std::shared_ptr<PacketData::pd_Goods>>& totals, Vec3 from) {
    for (const auto& total : totals) PlayGoodsAnim_Result(*total, from);
}

void MoneyUI::PlayPromotionAnim(eEventTokenType type, int64_t cur, int64_t next, Vec3 from) {
    if (!Parent_EventPromotionGoods->ActiveSelf()) {  // the tokens take the gold's place
        Parent_EventPromotionGoods->SetActive(true);
        Gold_Controller->Object().SetActive(Gold_Controller->IsPlaying());
    }
    Display(type).Set_MoneyEffectStartPos(from);
    Display(type).PlayGoodsAnim(cur, next, Call<&MoneyUI::OnFinishMoneyAnim>(this));
}

void MoneyUI::PlayPromotionAnim_Add(eEventTokenType type, int64_t add, Vec3 from) {
    Log(Format("{0} : {1}", type, add));
    const int64_t shown = Display(type).TargetGoods();
    PlayPromotionAnim(type, shown, shown + add, from);
}

void MoneyUI::PlayPromotionAnim_Result(eEventTokenType type, int32_t total, Vec3 from) {
    PlayPromotionAnim(type, Display(type).DisplayGoods(), total, from);
}

bool MoneyUI::IsPlayingGoods() const {
    return std::ranges::any_of(BarGoods, [this](eGoodsType type) { return Display(type).IsPlaying(); });
}

bool MoneyUI::IsPlayingPromotion() const {
    return EventPromotinNormal_Controller->IsPlaying() || EventPromotinHigh_Controller->IsPlaying();
}

// A count-up may have shown a display, or the whole bar, that the main screen hides.
void MoneyUI::OnFinishMoneyAnim() {
    if (!IsPlaying()) OnChangeMainUI();
}

// ---- the shop shortcut

void MoneyUI::OnClick_Shop(eGoodsType type) {
    if (!LobbyEntry::IsDone() || IsLocked()) return;
    KXUIManager::Instance()->ClearModeless();  // the shop would open below them
    Shop::OpenShopUI(type == eGoodsType::SHARD ? Shop::MoveTarget::Shard : Shop::MoveTarget::Goods);
}

DESCRIBE(MoneyUI)
SCREEN(MoneyUI, [](MoneyUI& bar) { bar.Show(true); })
