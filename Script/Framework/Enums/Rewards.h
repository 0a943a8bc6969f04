#pragma once

// Rewards, chests, goods, the shop and its packages.

#include "engine/reflect/Reflect.h"

// Which of three offered reward cards is chosen.
NAMED_ENUM(eSelectItemRewardCard, None = -1, Left, Center, Right)

// Kinds of rewards.
NAMED_ENUM(eRewardKind, None = 0, Item, Equipment, Attribute, PlayerCard, Staff, PieceCards, RealStaff)

// The kinds of reward chests.
NAMED_ENUM(eChestType, None = -1, Tutorial_Chest, Score_Chest, Free_Chest, Common_Chest, Rare_Chest, Epic_Chest,
           Legendary_Chest, League_Chest, Event_Chest, EventRare_Chest, ChanceChest_Wood, ChanceChest_Bronze,
           ChanceChest_Silver, ChanceChest_Gold, ChanceChest_Legendary, SeasonPassBonusOne, Package)

// The currencies and goods.
NAMED_ENUM(eGoodsType, None = 0, CASH, GEM, GOLD, QUEST, BETTING, EVENT_TOKEN_COMMON, EVENT_TOKEN_RARE, SHARD, AD)

// The kinds of event-promotion tokens.
NAMED_ENUM(eEventTokenType, None = 0, Normal, Rare)

// The kinds of items that rewards, bundles and promotions hand out.
NAMED_ENUM(pe_ItemType, None = 0, Goods, Chest, Player, Uniform, Icon, Frame, Emoji, EventPromotion, GoldPassTicket,
           PlatinumPassTicket, SeasonPassBonusOne, Badge, Stadium, Package)

// The kinds of event packages, sent with a package purchase.
NAMED_ENUM(ePackageType, None = 0, Character, Emoji, Uniform, Goods, LinkedPromotion)

// The condition that opens a shop package (shop-package and external-package records).
NAMED_ENUM(eShopPackageCondition, NONE = 0, Unlock, EventPack, UserLevel, League, UpperLeague, PromotionUniform,
           DateTime, CardGrade, EventPromotion, FirstGrandSlam, FirstTripplePlay, LosingStreak3, LinkedPromotion,
           ResaleEventPack, ResaleUnlockPack, BundlePackage, CustomPackage, BuyAll)

// The sale period of a shop item.
NAMED_ENUM(eSalesType, None = 0, Daily, Weekly)

// The condition that opens a custom package.
NAMED_ENUM(eCustomPackageCondition, None = 0, UnlockLegendaryCard, UpgradeLevelLegendaryCard, UpgradeLevelEpicCard)

// The kinds of growth funds, sent with a growth-fund purchase and its check.
NAMED_ENUM(eGrowthFundType, None = 0, Levelup, Trophy)

// Kinds of trophy rewards.
NAMED_ENUM(eTrophyRewardType, None = 0, Normal, Special, Season)

// Kinds of piggy banks.
NAMED_ENUM(ePiggyBankType, None = 0, Global, Personal)

// Kinds of advert offers outside a match.
NAMED_ENUM(eOutGameAdsExistType, None = 0, First, Random)

// The kinds of advert events, sent with the advert-event requests.
NAMED_ENUM(eADEventType, None = 0, Duration)

// Bit set of what the purchase-result presentation refreshes: the goods, the appearance notice and the emoji notice.
NAMED_ENUM(eUpdateItem, None = 0, UpdateGoods = 1, NotiApperance = 2, NotiEmoji = 4, Default = 6, All = 7)

// The purchase error codes reported by the store purchase path (client errors from 100001, store and platform errors
// from 110001, server purchase errors from 200001), looked up in the purchase-error table for their messages.
NAMED_ENUM(ePurchaseError, None = 0, TIMEOUT = 100001, HTTP_STATUS_FAIL, LOGIC_FAIL, USER_CANCEL, UNKNOWN,
           API_ERR_PAY_USER_CANCEL = 110001, API_ERR_PAY_GOOGLE_ITEM_UNAVAILABLE, API_ERR_PAY_GOOGLE_NOT_SUPPORTED,
           API_ERR_PAY_GOOGLE_DEVELOPER, API_ERR_PAY_GOOGLE_ITEM_NOT_OWNED, API_ERR_PAY_VERIFY,
           API_ERR_PAY_ZPSVR_INTERNAL_ERROR, API_ERR_PAY_LIMIT_EXCEED, API_ERR_PAY_NEED_VERIFY, API_ERR_PAY_NOT_FIRST,
           FAILURE = 200001, DUPLICATED, NOTEXIST, WEEKLY_ITEM_ERROR, REFUND_ITEM_ERROR, is_duplicated = 300001)

// The sort orders of the card collection and the club card-request list.
NAMED_ENUM(eCollectSort, a1_Rare_Descendingorder = 0, a2_Rare_Ascending, a3_Level_Descendingorder, a4_Level_Ascending,
           a5_Position_Descendingorder, a6_Position_Ascending, a7_League_Descendingorder, a8_League_Ascending,
           a9_BenchMember_Descendingorder, a10_BenchMember_Ascending)

// What the gifts to a club are for.
NAMED_ENUM(eClubGiftType, None = 0, Goods, GoldenPass, PlatinumPass, PlatinumPassUpgrade, LeageuPackage, LevelPackage)
