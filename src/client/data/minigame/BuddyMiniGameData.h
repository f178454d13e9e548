#pragma once

#include "data/minigame/MiniGameData.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class Buddy;
class BuddyStrikeFriend;
class DynamicAsset;
class ProductOffer;
class StickerAlbum;

// The rewards and mini-games of the Mirtaz edition.

class MirtazRewardsMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED int energy = 0;
    RECEIVED int gems = 0;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};

// Attack cards for one of the player's buddies.
class BoosterAward : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text programName;
    RECEIVED int cards = 0;
    RECEIVED bool buddyUnlocked = false;
};

class ChestsStickerPackAward : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int quantity = 0;
    // The player's sticker album, which already contains the new packs.
    RECEIVED Ref<StickerAlbum> stickerAlbum;
};

class MirtazChestMiniGameData : public MirtazRewardsMiniGameData {
    CLASS()
public:
    // Returns the package with the main artwork of the chest, which all looks (skins) of the chest share. Looks it up
    // if necessary. Returns null if there is none.
    PROPERTY static Text LootBoxMainPakUrl();
    // Returns the package with the main artwork of the chest if it has been looked up before, otherwise null.
    PROPERTY static Text lootBoxMainPakUrl() { return _lootBoxMainPakUrl; }

    RECEIVED int energyMaxCapacityAddition = 0;
    RECEIVED int energyRefillAddition = 0;
    RECEIVED Ref<MiniGameData> prizedMiniGame;
    RECEIVED Ref<List<Ref<BoosterAward>>> boosterAwards;
    RECEIVED Ref<List<Ref<ChestsStickerPackAward>>> stickerPackAwards;
    // The buddy who gets this number of additional attack cards if the player watches a video.
    RECEIVED Text videoAdBuddy;
    RECEIVED int attackCardsVideoAdAddition = 0;
    RECEIVED Ref<DynamicAsset> dynamicAsset;
    RECEIVED Ref<List<Ref<ProductOffer>>> productOffers;

    // Whether the package `pakUrl` only contains another look (skin) for the chest, so that the main artwork is needed,
    // too.
    PROPERTY bool skinMode() const { return pakUrl && pakUrl.contains("-skin-"); }
    Ref<List<Text>> pakUrls() override;

private:
    static inline Text _lootBoxMainPakUrl;
};

class BuddyUnlockMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED Text buddyProgramName;
    RECEIVED Ref<Buddy> buddy;
    // The reason why the buddy could not be unlocked. Null if there was no error.
    RECEIVED Text error;

    bool hasError() const { return !error.isNull(); }
    Ref<List<Text>> pakUrls() override;
};

// An additional reward for the player's latest action, which was "LevelUp" or "LootBoxAttackCard".
class LastActionAwardMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED Text actionType = "";
    RECEIVED Ref<Map<Text, Text>> properties;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return 0; }
};

class BattleBonusMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED double coins = 0;
    RECEIVED Ref<Buddy> playerBuddy;
    RECEIVED Ref<Buddy> opponentBuddy;
    RECEIVED Text opponentName;
    RECEIVED Text opponentImageUrl;
    RECEIVED Ref<List<Text>> opponentMirtazProgramNames;
    // What the player gets for winning the battle, and the coins that the player gets for losing it.
    RECEIVED Ref<MiniGameData> prizedMiniGame;
    RECEIVED double consolationCoins = 0;

    // Whether the player's buddy is stronger than the other one. The player loses if both are equally strong.
    PROPERTY bool isPlayerWin() const;
    Ref<List<Text>> pakUrls() override;
    double winAmount() override { return 0; }
};

// A buddy of the attacked player.
class BuddyStrikeBuddy : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED Text programName;
};

class BuddyStrikeMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text sessionId;
    RECEIVED Text pakUrl;
    RECEIVED Ref<BuddyStrikeFriend> victim;
    RECEIVED Ref<List<Ref<BuddyStrikeBuddy>>> attackedMirtaz;
    // The players whom the player can attack instead of `victim`: those on whom the player can take revenge, and
    // friends.
    RECEIVED Ref<List<Ref<BuddyStrikeFriend>>> revengeList;
    RECEIVED Ref<List<Ref<BuddyStrikeFriend>>> appFriends;
    RECEIVED Text prizedMiniGamePakUrl;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
};
