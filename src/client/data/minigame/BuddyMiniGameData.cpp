/*
 * Collects the packages that a mini-game needs: its own, plus the animations of the buddies that
 * it shows. A chest that is only a skin also needs the shared main artwork.
 */
#include "data/minigame/BuddyMiniGameData.h"
#include "common/utils/ListSearch.h"
#include "data/buddy/Buddy.h"
#include "pm/DynamicAssetsPm.h"

static void addAnimationOf(List<Text>& urls, Ref<Buddy> buddy)
{
    if (buddy && buddy->animationPakUrl)
        urls.push(buddy->animationPakUrl);
}

// The result is kept in a static field, so all chests share it. A failed lookup is not kept, and
// the next call tries again.
Text MirtazChestMiniGameData::LootBoxMainPakUrl()
{
    if (!_lootBoxMainPakUrl)
        if (auto asset = DynamicAssetsPm::instance->getDynamicAssetByProgramName("Loot_Box_Main"))
            _lootBoxMainPakUrl = asset->url;
    return _lootBoxMainPakUrl;
}

Ref<List<Text>> MirtazChestMiniGameData::pakUrls()
{
    auto urls = onlyPak(pakUrl);
    if (skinMode() && LootBoxMainPakUrl())
        urls->push(LootBoxMainPakUrl());
    // Only buddies that the award marks as unlocked add their animation.
    for (auto award : presentIn(boosterAwards))
        if (award->buddyUnlocked)
            addAnimationOf(*urls, Buddy::getBuddy(award->programName));
    return urls;
}

Ref<List<Text>> BuddyUnlockMiniGameData::pakUrls()
{
    auto urls = onlyPak(pakUrl);
    addAnimationOf(*urls, buddy);
    return urls;
}

bool BattleBonusMiniGameData::isPlayerWin() const
{
    // If either buddy is missing, the player does not win.
    return playerBuddy && opponentBuddy && playerBuddy->attackPower > opponentBuddy->attackPower;
}

Ref<List<Text>> BattleBonusMiniGameData::pakUrls()
{
    auto urls = onlyPak(pakUrl);
    addAnimationOf(*urls, playerBuddy);
    addAnimationOf(*urls, opponentBuddy);
    return urls;
}
