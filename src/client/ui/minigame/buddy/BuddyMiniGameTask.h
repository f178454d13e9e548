#pragma once

#include "pm/buddy/SlotRoomBuddyPm.h"
#include "ui/minigame/AbstractMiniGameTask.h"

class Buddy;
class ChallengeDataList;
class DisplayObject;
class RaraClip;

// Base class of the mini-games in which the player's team of buddies takes part. Buddies are the characters of the
// Mirtaz edition.
class BuddyMiniGameTask : public AbstractMiniGameTask {
    CLASS()
protected:
    // addEnergy() and addGems() credit the amount to the player. They ignore amounts of 0 or less, and do nothing if
    // the player has no team.
    void addEnergy(int energy) { SlotRoomBuddyPm::credit(energy, 0, gameData()); }
    void addGems(int gems) { SlotRoomBuddyPm::credit(0, gems, gameData()); }
    // Lets coins, energy and gems fly from `source`, if there are any. The prize must have been granted with
    // grantUnseen().
    static void fly(Ref<DisplayObject> source, double coins, int energy = 0, int gems = 0);
    // Returns the view's child "coinsSource", or else the button with this name, or else the view.
    Ref<RaraClip> coinsSourceOr(Text buttonName) const;
    // Returns whether coins fly to the top bar. They do unless the view's client property "coinsLauncher" is false.
    bool launchesCoins() const;

    // Keeps this package in memory when the game's popup is closed.
    void keepLoaded(Text pakUrl);
    // Returns the buddy whose artwork is shown as another player's background and piggy bank. This is `leadingBuddy`,
    // which leads the other player's team. If it is unknown, returns the buddy that leads the user's own team.
    static Ref<Buddy> chapterBuddyOf(Text leadingBuddy);
    // Chooses the artwork for the background and the piggy bank of the player whom this buddy represents. Clips show it
    // with the frame labels "@replace_content Chapter:..." and "@replace_content Piggy:...". Returns the two packages
    // that contain it.
    static Ref<List<Text>> registerChapterArt(Ref<Buddy> buddy);
    // Puts the background from this package into "backgroundHolder". Returns the background's children "holeLocation0",
    // "holeLocation1" ..., which mark the places of the holes and are made invisible.
    std::vector<Ref<DisplayObject>> showSnagBackground(Text pakUrl);

    // Shows what the game has contributed to the player's challenges, if anything, and then completes the game.
    void completeAfterChallenges(Ref<ChallengeDataList> challenges);
    // Returns the challenges that were sent with the game's data, or null.
    Ref<ChallengeDataList> challengesOfRecord();

    // Lets the player tell friends about a success: gets a link from the server, and shares it together with the text.
    // `onAnswered` is called first, even if the call has failed.
    void brag(Text event, Function<Text()> text, Function<void()> onAnswered);
    // Returns a text of the game's package in the player's language, or `fallback` if it is missing.
    Text localized(Text key, Text fallback) const;
};
