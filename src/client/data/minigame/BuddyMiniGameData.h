#pragma once

#include "data/minigame/MiniGameData.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class Buddy;
class BuddyStrikeFriend;
class DynamicAsset;
class ProductOffer;
class StickerAlbum;

// The rewards and games of a buddy team.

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

// Attack cards for a buddy.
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
    // With the packs in it.
    RECEIVED Ref<StickerAlbum> stickerAlbum;
};

class MirtazChestMiniGameData : public MirtazRewardsMiniGameData {
    CLASS()
public:
    // The package of the chest that all skins share: looked up once in a process. Null while no such asset is known.
    PROPERTY static Text LootBoxMainPakUrl();
    // Without looking.
    PROPERTY static Text lootBoxMainPakUrl() { return _lootBoxMainPakUrl; }

    RECEIVED int energyMaxCapacityAddition = 0;
    RECEIVED int energyRefillAddition = 0;
    RECEIVED Ref<MiniGameData> prizedMiniGame;
    RECEIVED Ref<List<Ref<BoosterAward>>> boosterAwards;
    RECEIVED Ref<List<Ref<ChestsStickerPackAward>>> stickerPackAwards;
    // For whom a video advert would add so many attack cards.
    RECEIVED Text videoAdBuddy;
    RECEIVED int attackCardsVideoAdAddition = 0;
    RECEIVED Ref<DynamicAsset> dynamicAsset;
    RECEIVED Ref<List<Ref<ProductOffer>>> productOffers;

    // Its own package only dresses the shared chest.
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
    // In place of an unlock.
    RECEIVED Text error;

    bool hasError() const { return !error.isNull(); }
    Ref<List<Text>> pakUrls() override;
};

// More of what the player's last action has brought: "LevelUp" or "LootBoxAttackCard".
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
    // For a win, and for a loss.
    RECEIVED Ref<MiniGameData> prizedMiniGame;
    RECEIVED double consolationCoins = 0;

    // Equal powers are a loss.
    PROPERTY bool isPlayerWin() const;
    Ref<List<Text>> pakUrls() override;
    double winAmount() override { return 0; }
};

// A buddy of the victim.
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
    // Whom the player may choose instead.
    RECEIVED Ref<List<Ref<BuddyStrikeFriend>>> revengeList;
    RECEIVED Ref<List<Ref<BuddyStrikeFriend>>> appFriends;
    RECEIVED Text prizedMiniGamePakUrl;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
};
