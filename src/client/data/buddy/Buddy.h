#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class DisplayObject;
class RaraClip;

// The kinds of buddies, the characters in the player's team. A "Leader" leads a chapter of the game. The player
// discovers each "Companion" on the way.
class BuddyType : public Enum {
    CLASS()
public:
    static Constant<BuddyType> Leader, Companion;

    PROPERTY int ordering() const { return ordinal(); }
};

// Another player who has attacked the player's buddies, or whose buddies the player can attack.
class BuddyStrikeFriend : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text firstName;
    RECEIVED Text firstNamePossessive;
    RECEIVED Text profileImageUrl;
    // The program name of the buddy who leads this player's team.
    RECEIVED Text leadingBuddy;
};

class FreezeData : public BaseOrvixRPCObject {
    CLASS()
public:
    // The price for reviving the frozen buddy, in coins.
    RECEIVED double revivePrice = 0;
    RECEIVED Ref<BuddyStrikeFriend> attacker;
};

// The attack power that a buddy reaches with a certain number of attack cards.
class BuddyAttackCardsLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int cardsRequired = 0;
    RECEIVED double attackPower = 0;
};

// The name and the description of a buddy's special strength, as the player sees them.
class BuddyPower : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED Text description;
};

class BuddyAccessoryLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    // The frame at which the accessory's clip shows this level.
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
    // Returns the buddy with this name in the player's team. Returns null if there is no team or no such buddy.
    static Ref<Buddy> getBuddy(Text programName);
    // Returns the buddy who leads the team's current challenge.
    static Ref<Buddy> getLeadingBuddy();
    // Creates the buddy's profile photo. Returns an empty clip if the package with the photos is not loaded.
    static Ref<DisplayObject> createProfilePhotoForBuddy(Text programName);

    RECEIVED Text id;
    RECEIVED Text programName;
    RECEIVED Text name;
    RECEIVED Text chapterName;
    RECEIVED int unlockOrDiscoverLevel = 0;
    RECEIVED Ref<BuddyType> buddyType;
    RECEIVED bool unlocked = false;
    // Who has frozen the buddy, and the price for reviving it. Null if the buddy isn't frozen.
    RECEIVED Ref<FreezeData> freezeData;
    RECEIVED Ref<BuddyPower> power;
    RECEIVED Ref<List<Ref<BuddyAccessory>>> accessories;
    RECEIVED Ref<BuddyCostume> costume;

    PROPERTY bool locked() const { return !unlocked; }
    PROPERTY bool isFrozen() const { return bool(freezeData); }
    PROPERTY bool isNotFrozen() const { return !freezeData; }

    // ---- Strength ----
    RECEIVED double attackPower = 0;
    RECEIVED int attackCards = 0;
    // The attack power for each number of attack cards, in ascending order.
    RECEIVED Ref<List<Ref<BuddyAttackCardsLevel>>> attackCardsLevels;
    // The next level of attack power. Null if the buddy has reached the highest one.
    PROPERTY Ref<BuddyAttackCardsLevel> nextAttackCardsLevel() const;
    // Gives attack cards to the buddy. Returns whether the cards have made the buddy stronger.
    bool addAttackCards(int cards);

    // ---- Artwork ----
    RECEIVED Text animationPakUrl;
    // Creates the clip in which the buddy is animated. Returns null if the package is not loaded.
    Ref<RaraClip> createAnimationClip() const;
    Text getSnagBackgroundPakUrl() const { return chapterPakUrl("snag-background"); }
    Text getPopupBackgroundPakUrl() const { return chapterPakUrl("popup-background"); }
    Text getPiggyArtPakUrl() const { return chapterPakUrl("piggy"); }

private:
    Text chapterPakUrl(const char* part) const;

    // The folder of the chapter to which the buddy belongs. If it is not set, the program name is used.
    RECEIVED_AS("chapter") Text _chapter;
};
