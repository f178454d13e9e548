#pragma once

#include "rpc/CrossedAnswers.h"

class AttackCardsDailySale;
class BetBlast;
class Buddy;
class BuddyChallenge;
class LazyFeature;
class News;
class StickerAlbum;
class StickerAlbumPage;

// A part of the game: the challenges that one buddy leads.
class BuddyTeamChapter : public Object {
    CLASS()
public:
    BuddyTeamChapter(int minChallengeLevel, Ref<Buddy> buddy);

    const int minChallengeLevel;
    // The buddy who leads the chapter. Null if the buddy is not in the team.
    const Ref<Buddy> buddy;
};

// The buddies that have become stronger since the player last opened the team.
class BuddyTeamUpgrades : public Object {
    CLASS()
public:
    void add(Text programName);
    void markSeen();
    PROPERTY int count() const { return _programNames->size(); }

    const Ref<Signal<>> changed = make<Signal<>>();

private:
    const Ref<List<Text>> _programNames = make<List<Text>>();
};

// The player's team in the Mirtaz edition: the buddies, the challenges and the edition's own balances. The application
// login contains it.
class BuddyTeam : public BaseOrvixRPCObject {
    CLASS()
public:
    using Buddies = List<Ref<Buddy>>;

    // The player's current team; null in the other editions.
    static inline Ref<BuddyTeam> team;
    static inline bool ShowAttackPower = false;
    static constexpr const char* LUCKY_CARS_V2 = "lucky-cards-v2";

    BuddyTeam();
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
    // Takes over what isn't part of a login from the previous login's team. This includes its signals, so that their
    // listeners stay connected.
    void copyTransient(Ref<BuddyTeam> old);

    // Returns whether the team already includes what this answer has brought, because the player has logged in since.
    bool includes(Ref<BaseOrvixRPCObject> answer) const { return isFromEarlierCall(*answer, *this); }

    RECEIVED Text id;
    RECEIVED Text name;
    RECEIVED double slotRoomId = 0;

    // ---- Balances. Each change dispatches the signal next to it ----
    RECEIVED int energy = 0;
    void addToEnergy(int amount) { setEnergy(toInt32(double(energy) + amount)); }
    void deductEnergy(double amount) { setEnergy(std::max(toInt32(energy - amount), 0)); }
    void setEnergy(int value);
    Ref<Signal<>> energyUpdated = make<Signal<>>();

    RECEIVED int gems = 0;
    void addToGems(int amount) { setGems(toInt32(double(gems) + amount)); }
    void deductGems(double amount) { setGems(std::max(toInt32(gems - amount), 0)); }
    void setGems(int value);
    Ref<Signal<>> gemsUpdated = make<Signal<>>();

    RECEIVED int xpScore = 0;
    void setXpScore(int score);
    Ref<Signal<>> xpScoreChanged = make<Signal<>>();

    RECEIVED int shieldCount = 0;
    void incShieldCount();
    void decShieldCount();
    Ref<Signal<>> shieldCountUpdated = make<Signal<>>();

    // The balance of the player's account.
    PROPERTY double coins() const;

    // ---- Energy, which refills over time up to the capacity ----
    RECEIVED int energyRefillInterval = 0;
    RECEIVED int energyRefillAmount = 0;
    RECEIVED int energyMaxCapacity = 0;
    // The time at which the energy last refilled, on the server's clock. -1 if the time isn't known.
    RECEIVED double lastEnergyRefillTime = 0;
    bool pendingEnergyRefill = false;
    RECEIVED int maxEnergyToShowVideoAd = 0;
    PROPERTY bool showVideoAdButton() const { return energy <= maxEnergyToShowVideoAd; }

    // ---- Exchange rates ----
    RECEIVED double energyForDollar = 0;
    RECEIVED double coinsFactor = 0;
    RECEIVED double gemsForDollar = 0;
    RECEIVED double bragPrizeInDollars = 0;
    PROPERTY double coinsForOneDollar() const { return energyForDollar * coinsFactor; }
    PROPERTY double seniorityCoinFactor() const;

    // ---- Challenges and chapters ----
    RECEIVED Ref<List<Ref<BuddyChallenge>>> challenges;
    // The level of the current challenge, starting at 0. Artwork reads it as "mirtaz_current_level_number", increased
    // by one.
    PROPERTY int challengeLevel() const { return _challengeLevel; }
    PROPERTY void setChallengeLevel(int level);
    void updateChallengeOnLevelUp(int levelNumber) { setChallengeLevel(levelNumber); }
    // Raises the level by one. Unlike setChallengeLevel, this doesn't change the number that artwork shows.
    void incrementChallengeLevel() { ++_challengeLevel; }
    // The challenge for the current level. Null if there is none.
    PROPERTY Ref<BuddyChallenge> currentChallenge() const;
    Ref<Signal<>> levelUp = make<Signal<>>();

    Ref<List<Ref<BuddyTeamChapter>>> chapters;
    int findChapterIndexForChallengeLevel(int level) const;
    PROPERTY int currentChapterIndex() const { return findChapterIndexForChallengeLevel(_challengeLevel); }
    PROPERTY Ref<BuddyTeamChapter> currentChapter() const;
    PROPERTY Ref<BuddyTeamChapter> nextChapter() const;
    Ref<BuddyTeamChapter> getChapterByLevelNumber(int levelNumber) const;
    bool isChapterFirstLevel(int levelNumber) const;

    // ---- Bets ----
    // The maximum bet of each challenge, without repetitions.
    Ref<List<double>> challengeBetList = make<List<double>>();
    RECEIVED Ref<BetBlast> betBlast;
    PROPERTY int maxBet() const;
    PROPERTY Ref<List<double>> totalBetList() const;
    PROPERTY bool isBetPossibleByEnergy() const;

    // ---- Lucky cards ----
    RECEIVED double cardsStickerAlbumId = 0;
    // The number of the first challenge that unlocks a page of lucky cards; 0 if there is none.
    PROPERTY int firstCardPageUnlockLevel() const;
    // Returns the pages of the album of lucky cards, in the order in which the challenges unlock them.
    Ref<List<Ref<StickerAlbumPage>>> getCardsPages(Ref<StickerAlbum> album) const;
    Ref<Signal<>> cardsAlbumFeatureUnlocked = make<Signal<>>();

    // ---- The buddies, in the order in which the player meets them ----
    RECEIVED Ref<List<Ref<Buddy>>> mirtaz;
    Ref<Buddy> getBuddyByProgramName(Text programName) const;
    Ref<Buddy> getBuddyById(Text buddyId) const;
    // The leader of the challenge in the open room; null if there is none.
    PROPERTY Ref<Buddy> leadingBuddy() const;
    // Replaces the buddy with the same id, without dispatching a signal.
    void updateBuddy(Ref<Buddy> buddy);
    void reviveBuddy(Text programName);
    PROPERTY Ref<Buddies> unlockedMirtaz() const;
    PROPERTY int unlockedMirtazCount() const;
    PROPERTY Ref<List<Text>> unlockedMirtazProgramNames() const;
    PROPERTY Ref<Buddies> unlockedActiveMirtaz() const;
    PROPERTY Ref<Buddies> lockedMirtaz() const;
    PROPERTY Ref<Buddies> frozenMirtaz() const;
    PROPERTY int frozenMirtazCount() const;
    PROPERTY bool hasFrozenMirtaz() const { return frozenMirtazCount() > 0; }
    PROPERTY Ref<BuddyTeamUpgrades> buddyTeamUpgrades();

    // ---- Other data from the server ----
    RECEIVED Ref<Map<Text, double>> spinSymbols = make<Map<Text, double>>();
    RECEIVED Ref<List<Text>> miniGamePakUrls;
    RECEIVED Ref<News> news;
    RECEIVED Ref<AttackCardsDailySale> attackCardsDailySale;

    RECEIVED Ref<Map<Text, Text>> properties = make<Map<Text, Text>>();
    bool isNoSlot() const { return properties->has("no-slot"); }
    bool isSpinRevampV2() const { return properties->has("spin-revamp-v2"); }
    bool isSpinRevampV3() const { return properties->has("spin-revamp-v3"); }
    bool isLuckyCardsV2() const { return properties->has(LUCKY_CARS_V2); }
    bool isClansV2() const { return true; }
    bool newAttackFlow() const { return true; }
    bool showNewsOnLogin() const { return true; }

    // ---- The edition's packages ----
    PROPERTY static Text topBarPakUrl() { return pak("lobby/top-bar-mirtaz-progressbar"); }
    PROPERTY static Text bottomBarPakUrl() { return pak("lobby/bottom-bar-mirtaz"); }
    static Ref<LazyFeature> getTopBarLazyFeature();
    PROPERTY static Text sharedRoomAssetsPakUrl() { return pak("mirtaz/mirtaz-shared-room-assets"); }
    PROPERTY static Text strikePakUrl() { return pak("mirtaz/mirtaz-strike"); }
    PROPERTY static Text onSlotRoomViewUrl() { return pak("mirtaz/mirtaz-on-slot-view"); }
    PROPERTY static Text gameSoundsPakUrl() { return pak("mirtaz/mirtaz-game-sounds"); }
    PROPERTY static Text extraGameSoundsPakUrl() { return pak("mirtaz/mirtaz-game-sounds-extra"); }
    PROPERTY static Text infoPopupPakUrl() { return pak("mirtaz/mirtaz-info-popup"); }
    PROPERTY static Text teamPopupPakUrl() { return pak("mirtaz/mirtaz-team-popup"); }
    PROPERTY static Text teamLevelUpPopupPakUrl() { return pak("mirtaz/mirtaz-team-level-up-popup"); }
    PROPERTY static Text buddyAnimationTestPopupPakUrl() { return pak("mirtaz/mirtaz-animation-test-popup"); }
    PROPERTY static Text enemiesSharedPakUrl() { return pak("mirtaz/mirtaz-enemies-shared"); }
    PROPERTY static Text cardsAlbumFeatureUnlockedPopupPakUrl()
    {
        return pak("mirtaz/lucky-mirtaz-cards/lucky-mirtaz-cards-feature-unlocked");
    }
    PROPERTY static Text betLevelButtonUnlockedPopupPakUrl() { return pak("mirtaz/mirtaz-bet-level-feature-unlocked"); }
    PROPERTY static Text teamDailyBonusPakUrl() { return pak("mirtaz/mirtaz-team-daily-bonus"); }
    PROPERTY static Text introClipPakUrl() { return pak("application/mirtaz-intro-clip-popup"); }
    PROPERTY static Text levelUpCelebrationPakUrl() { return pak("mirtaz/mirtaz-level-up-celebration"); }
    PROPERTY static Text timelineMapPakUrl() { return pak("mirtaz/mirtaz-timeline-map-popup"); }
    PROPERTY static Text levelIntroductionPopupPakUrl() { return pak("mirtaz/mirtaz-level-introduction-popup"); }
    PROPERTY static Text levelIntroductionPopupPakUrl2() { return pak("mirtaz/mirtaz-level-introduction-popup2"); }
    PROPERTY static Text mirtazProfilesPakUrl() { return pak("mirtaz/mirtaz-profile-photos"); }
    PROPERTY static Text buddyUpgradeTutorialPakUrl() { return pak("mirtaz/buddy-upgrade-tutorial"); }
    PROPERTY static Text progressionMapPakUrl() { return pak("application/mirtaz-progression-map"); }
    PROPERTY static Text homeScreenPakUrl() { return pak("application/mirtaz-home-screen"); }
    PROPERTY static Text chapterMapPopupPakUrl() { return pak("application/mirtaz-chapter-map-popup"); }
    PROPERTY static Text levelUpPakUrl() { return pak("application/mirtaz-level-up"); }
    PROPERTY static Text newsPopupUrl() { return pak("mirtaz/mirtaz-news-popup"); }
    static Text getEnemyPakUrl(Text id) { return pak("mirtaz/mirtaz-enemy-" + id); }
    static Text getShipPakUrl(Text id) { return pak("mirtaz/mirtaz-enemy-ship-" + id); }

private:
    static Text pak(Text path) { return "gpu/brand/mirtaz/" + path + ".starpak"; }
    void buildLadder();
    Ref<BuddyTeamChapter> chapterAt(int index) const;

    RECEIVED_AS("challengeLevel") int _challengeLevel = 0;
    Ref<BuddyTeamUpgrades> _buddyTeamUpgrades;
};
