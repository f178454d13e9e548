#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class DisplayObject;
class RaraClip;

// A leader has a chapter; a companion is found on the way.
class BuddyType : public Enum {
    CLASS()
public:
    static Constant<BuddyType> Leader, Companion;

    PROPERTY int ordering() const { return ordinal(); }
};

// Another player, who strikes or is struck.
class BuddyStrikeFriend : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text firstName;
    RECEIVED Text firstNamePossessive;
    RECEIVED Text profileImageUrl;
    // Its program name.
    RECEIVED Text leadingBuddy;
};

class FreezeData : public BaseOrvixRPCObject {
    CLASS()
public:
    // In coins.
    RECEIVED double revivePrice = 0;
    RECEIVED Ref<BuddyStrikeFriend> attacker;
};

// How strong a buddy is from so many attack cards on.
class BuddyAttackCardsLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int cardsRequired = 0;
    RECEIVED double attackPower = 0;
};

// What a buddy is good at, in words for the player.
class BuddyPower : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED Text description;
};

class BuddyAccessoryLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    // Where the accessory's clip stands.
    RECEIVED Text frameLabel;
};

class BuddyAccessory : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text programName;
    RECEIVED Ref<BuddyAccessoryLevel> level;
};

class BuddyCostume : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text programName;
};

// A character of the player's team.
class Buddy : public BaseOrvixRPCObject {
    CLASS()
public:
    // Of the current team; null without one, and for a name that it lacks.
    static Ref<Buddy> getBuddy(Text programName);
    // Who leads the team's current challenge.
    static Ref<Buddy> getLeadingBuddy();
    // From the team's package of photos; an empty clip while that is not loaded.
    static Ref<DisplayObject> createProfilePhotoForBuddy(Text programName);

    RECEIVED Text id;
    RECEIVED Text programName;
    RECEIVED Text name;
    RECEIVED Text chapterName;
    RECEIVED int unlockOrDiscoverLevel = 0;
    RECEIVED Ref<BuddyType> buddyType;
    RECEIVED bool unlocked = false;
    // While another player's strike has frozen it.
    RECEIVED Ref<FreezeData> freezeData;
    RECEIVED Ref<BuddyPower> power;
    RECEIVED Ref<List<Ref<BuddyAccessory>>> accessories;
    RECEIVED Ref<BuddyCostume> costume;

    PROPERTY bool locked() const { return !unlocked; }
    PROPERTY bool isFrozen() const { return bool(freezeData); }
    PROPERTY bool isNotFrozen() const { return !freezeData; }

    // ---- Its strength ----
    RECEIVED double attackPower = 0;
    RECEIVED int attackCards = 0;
    // In rising order.
    RECEIVED Ref<List<Ref<BuddyAttackCardsLevel>>> attackCardsLevels;
    // Null when it has reached them all.
    PROPERTY Ref<BuddyAttackCardsLevel> nextAttackCardsLevel() const;
    // Answers whether it has become stronger by them.
    bool addAttackCards(int cards);

    // ---- Its art ----
    RECEIVED Text animationPakUrl;
    // Null while that package is not loaded.
    Ref<RaraClip> createAnimationClip() const;
    Text getSnagBackgroundPakUrl() const { return chapterPakUrl("snag-background"); }
    Text getPopupBackgroundPakUrl() const { return chapterPakUrl("popup-background"); }
    Text getPiggyArtPakUrl() const { return chapterPakUrl("piggy"); }

private:
    Text chapterPakUrl(const char* part) const;

    // The folder name of the chapter in which it lives; without one, that is its own.
    RECEIVED_AS("chapter") Text _chapter;
};
