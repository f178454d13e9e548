#pragma once

#include "data/minigame/MiniGameData.h"

class StickerAlbum;

class StickerAlbumType : public Enum {
    CLASS()
public:
    static Constant<StickerAlbumType> Stickers, Cards;
};

// A level that a sticker reaches when the player has enough copies of it.
class StickerAlbumStickerLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int levelNumber = 0;
    // The number of copies that the level requires.
    RECEIVED int quantity = 0;
};

class StickerAlbumSticker : public BaseOrvixRPCObject {
    CLASS()
public:
    // The identifier of the sticker. No other sticker in the album has the same, and the page's artwork has a frame for
    // it.
    RECEIVED Text name;
    RECEIVED Text title;
    RECEIVED Text rarity;
    // How many copies the player has.
    RECEIVED int quantity = 0;
    // The levels that the sticker can reach, in ascending order.
    RECEIVED Ref<List<Ref<StickerAlbumStickerLevel>>> levels;

    // The level that the sticker has reached; 0 if it has not reached the first one.
    PROPERTY int levelNumber() const;
};

// A group of stickers on a page.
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
    // Whether the page shows its stickers as cards.
    bool isLuckyCardsV2 = false;

    void initModel(Ref<StickerAlbum> itsAlbum, int itsIndex);
    void initLuckyCardsV2() { isLuckyCardsV2 = true; }

    // Returns the stickers of the page and then those of its sets.
    Ref<List<Ref<StickerAlbumSticker>>> getAllStickers() const;
    // These functions find a sticker or a set on the page. They return null if there is none with this name.
    Ref<StickerAlbumSticker> getSticker(Text stickerName) const;
    Ref<StickerAlbumSet> getStickerSet(Text setIdentifier) const;
};

// A kind of sticker pack. The quantity is the number of packs that the player has not opened yet.
class StickerPack : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text groupName;
    RECEIVED int quantity = 0;

    int ordering = 0;
    Ref<StickerAlbum> album;
};

// A period in which packs contain more stickers.
class StickerAlbumPromotion : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text description;
    RECEIVED double endTime = 0;
};

// A reward for opening a certain number of packs.
class PacksOpenReward : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int packsOpened = 0;
    RECEIVED double coins = 0;
};

// An album that the player fills with stickers from packs. A complete album pays a prize. The Mirtaz edition uses it
// for the lucky cards.
class StickerAlbum : public BaseOrvixRPCObject {
    CLASS()
public:
    // The beginning of the program names of all albums with lucky cards.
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
    // For each page, the page whose artwork it shows. Both are program names.
    RECEIVED Ref<Map<Text, Text>> shufflePages;
    RECEIVED Ref<DynamicAsset> dynamicAsset;
    RECEIVED Ref<DynamicAsset> insufficientFundsDynamicAsset;
    RECEIVED Ref<StickerAlbumPromotion> promotion;
    RECEIVED Ref<List<Ref<PacksOpenReward>>> packsOpenRewards;
    RECEIVED int packsOpenedSoFar = 0;
    RECEIVED Text favoritePageId;
    RECEIVED bool isAutoAwardingDuplicateSticker = false;

    PROPERTY double prizeCoins() const;
    // Returns how much of the album is complete, as a percentage that is rounded down.
    PROPERTY int completePercentage() const;

    // ---- Pages and stickers. These return null if nothing is found ----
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
    // Whether the application shows stickers as lucky cards. This is the same for all albums.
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

// The coins for a sticker that the player already had.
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
    // The level that the sticker has reached with this copy. Null if it has not reached a new one.
    RECEIVED Ref<StickerLevelUp> levelUp;
    RECEIVED Ref<SpareStickerSale> sale;
};

class StickerPackOpenResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<StickerPick>>> picks;
    // The album after the packs were opened. Null if the response is part of a prize that contains the album.
    RECEIVED Ref<StickerAlbum> stickerAlbum;
    // All coins that the player has won: for spare stickers, as rewards and as the prize of the album.
    RECEIVED double winAmount = 0;
    RECEIVED bool albumCompleted = false;
};

// A reward that consists of sticker packs.
class StickerPackMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED double stickerPackId = 0;
    RECEIVED int quantity = 0;
    // The album after the packs were added.
    RECEIVED Ref<StickerAlbum> stickerAlbum;
    // What the packs contained, if the server has already opened them. Otherwise null.
    RECEIVED Ref<StickerPackOpenResponse> openPacksResponse;

    Ref<List<Text>> pakUrls() override;
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};
