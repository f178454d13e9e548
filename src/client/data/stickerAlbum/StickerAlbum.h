#pragma once

#include "data/minigame/MiniGameData.h"

class StickerAlbum;

class StickerAlbumType : public Enum {
    CLASS()
public:
    static Constant<StickerAlbumType> Stickers, Cards;
};

// A step up of a sticker of which the player has many.
class StickerAlbumStickerLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int levelNumber = 0;
    // From so many on.
    RECEIVED int quantity = 0;
};

class StickerAlbumSticker : public BaseOrvixRPCObject {
    CLASS()
public:
    // One of its kind in the album; its page's art has a frame of that name.
    RECEIVED Text name;
    RECEIVED Text title;
    RECEIVED Text rarity;
    // How many the player holds.
    RECEIVED int quantity = 0;
    // Ascending.
    RECEIVED Ref<List<Ref<StickerAlbumStickerLevel>>> levels;

    // 0 below the first.
    PROPERTY int levelNumber() const;
};

// Stickers of a page that belong together.
class StickerAlbumSet : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text identifier;
    RECEIVED Text name;
    RECEIVED Ref<List<Ref<StickerAlbumSticker>>> stickers;
};

class StickerAlbumPage : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text identifier;
    RECEIVED Text name;
    RECEIVED Text programName;
    RECEIVED Text artPakUrl;
    RECEIVED bool locked = false;
    RECEIVED Ref<List<Ref<StickerAlbumSticker>>> stickers;
    RECEIVED Ref<List<Ref<StickerAlbumSet>>> stickerSets;

    Ref<StickerAlbum> album;
    int index = 0;
    // Its stickers are shown as cards.
    bool isLuckyCardsV2 = false;

    void initModel(Ref<StickerAlbum> itsAlbum, int itsIndex);
    void initLuckyCardsV2() { isLuckyCardsV2 = true; }

    // A new list: its own, then those of its sets.
    Ref<List<Ref<StickerAlbumSticker>>> getAllStickers() const;
    // Null when it has none of that name.
    Ref<StickerAlbumSticker> getSticker(Text stickerName) const;
    Ref<StickerAlbumSet> getStickerSet(Text setIdentifier) const;
};

// A kind of pack, and how many of it the player has not opened yet.
class StickerPack : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text groupName;
    RECEIVED int quantity = 0;

    int ordering = 0;
    Ref<StickerAlbum> album;
};

// Packs hold more stickers for a time.
class StickerAlbumPromotion : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text description;
    RECEIVED double endTime = 0;
};

// For having opened so many packs.
class PacksOpenReward : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int packsOpened = 0;
    RECEIVED double coins = 0;
};

// Pages to fill with the stickers of packs that the player wins or buys; a full album pays a prize. In the Mirtaz
// edition it holds the lucky cards. What is not found is null.
class StickerAlbum : public BaseOrvixRPCObject {
    CLASS()
public:
    // So the program name of each album of lucky cards begins.
    static constexpr const char* LUCKY_MIRTAZ_CARDS = "lucky_mirtaz_cards";

    RECEIVED double id = 0;
    RECEIVED Text name;
    RECEIVED Text pakUrl;
    RECEIVED bool downloadAhead = false;
    RECEIVED Text winPopupPakUrl;
    RECEIVED Ref<List<Ref<StickerAlbumPage>>> pages;
    RECEIVED Text pageArtPakUrl;
    RECEIVED Ref<List<Ref<StickerPack>>> stickerPacks;
    RECEIVED Text programName;
    RECEIVED double endTime = 0;
    RECEIVED Ref<StickerAlbumType> albumType;
    RECEIVED double prizeDollars = 0;
    RECEIVED int prizeEnergy = 0;
    RECEIVED Ref<Map<Text, double>> rarityDollarValues;
    // Under the program name of a page, the one whose art it shows.
    RECEIVED Ref<Map<Text, Text>> shufflePages;
    RECEIVED Ref<DynamicAsset> dynamicAsset;
    RECEIVED Ref<DynamicAsset> insufficientFundsDynamicAsset;
    RECEIVED Ref<StickerAlbumPromotion> promotion;
    RECEIVED Ref<List<Ref<PacksOpenReward>>> packsOpenRewards;
    RECEIVED int packsOpenedSoFar = 0;
    RECEIVED Text favoritePageId;
    RECEIVED bool isAutoAwardingDuplicateSticker = false;

    PROPERTY double prizeCoins() const;
    // Rounded down.
    PROPERTY int completePercentage() const;

    // ---- Pages and stickers ----
    Ref<StickerAlbumPage> getPage(Text pageId) const;
    Ref<StickerAlbumPage> getPageByName(Text pageName) const;
    Ref<StickerAlbumPage> getPageByProgramName(Text pageProgramName) const;
    Ref<StickerAlbumPage> getPageBySticker(Text identifier) const;
    Ref<StickerAlbumSticker> getSticker(Text stickerName) const;
    Ref<StickerAlbumSet> getStickerSet(Text identifier) const;
    Text getShuffledProgramName(Text pageProgramName) const;

    // ---- Packs ----
    Ref<StickerPack> getStickerPack(double stickerPackId) const;
    Ref<List<Text>> getStickerPackGroupNames() const;
    Ref<List<Ref<StickerPack>>> getStickerPacks(Text groupName) const;
    int getStickerPackGroupQuantity(Text groupName) const;

    // ---- Lucky cards ----
    // The edition and the buddy team decide it, not the album.
    PROPERTY bool isLuckyCardsV2() const;
    void initLuckyCardsV2();

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// ---- Opening packs ----

class StickerLevelUp : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int levelNumber = 0;
};

// What a sticker that the player had already was paid with.
class SpareStickerSale : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double coins = 0;
};

class StickerPick : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text stickerName;
    RECEIVED bool isNew = false;
    // Null for most.
    RECEIVED Ref<StickerLevelUp> levelUp;
    RECEIVED Ref<SpareStickerSale> sale;
};

class StickerPackOpenResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<StickerPick>>> picks;
    // As it is afterwards; null where the answer comes inside of a prize that has the album.
    RECEIVED Ref<StickerAlbum> stickerAlbum;
    // All coins that the opening pays: sales, rewards and the album's prize.
    RECEIVED double winAmount = 0;
    RECEIVED bool albumCompleted = false;
};

// Packs as a prize.
class StickerPackMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED double stickerPackId = 0;
    RECEIVED int quantity = 0;
    // The whole album, as it is afterwards.
    RECEIVED Ref<StickerAlbum> stickerAlbum;
    // Null unless the server has opened them already.
    RECEIVED Ref<StickerPackOpenResponse> openPacksResponse;

    Ref<List<Text>> pakUrls() override;
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};
