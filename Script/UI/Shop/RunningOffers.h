#pragma once
// Which of the account's offers the shop and the lobby's banners show.
#include "Script/Records/ServerTime.h"

struct sd_BundlePackage;

constexpr TimeSpan LeastTimeLeft = TimeSpan::Minutes(1);  // too little to buy in

// Of a shop package, the character package or an event package.
template<class Entry> bool IsInShop(const Entry& entry) {
    return !entry.is_purchased && entry.disabled_at - ServerTime() > LeastTimeLeft;
}

std::vector<const sd_BundlePackage*> RunningBundles();  // those whose present hasn't been taken
