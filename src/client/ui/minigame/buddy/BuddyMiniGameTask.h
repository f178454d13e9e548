#pragma once

#include "pm/buddy/SlotRoomBuddyPm.h"
#include "ui/minigame/AbstractMiniGameTask.h"

class Buddy;
class ChallengeDataList;
class DisplayObject;
class RaraClip;

// What the kinds of the buddy team have in common.
class BuddyMiniGameTask : public AbstractMiniGameTask {
    CLASS()
protected:
    // These pass over an amount of 0 or less, and a player without a team.
    void addEnergy(int energy) { SlotRoomBuddyPm::credit(energy, 0, gameData()); }
    void addGems(int gems) { SlotRoomBuddyPm::credit(0, gems, gameData()); }
    // Pieces fly for what is above 0. The prize has been granted unseen.
    static void fly(Ref<DisplayObject> source, double coins, int energy = 0, int gems = 0);
    // "coinsSource", else that button, else the view.
    Ref<RaraClip> coinsSourceOr(Text buttonName) const;
    // Unless the view's client property "coinsLauncher" is false.
    bool launchesCoins() const;

    // The popup leaves that package loaded when it goes.
    void keepLoaded(Text pakUrl);
    // Whose chapter stands for that player: their leader's, else that of the player's own. Null without a team.
    static Ref<Buddy> chapterBuddyOf(Text leadingBuddy);
    // Lets "@replace_content" take "Chapter" and "Piggy" from that buddy, and gives the two packages.
    static Ref<List<Text>> registerChapterArt(Ref<Buddy> buddy);
    // In place of the content of "backgroundHolder", with its "holeLocation0" ... hidden; those are the result.
    std::vector<Ref<DisplayObject>> showSnagBackground(Text pakUrl);

    // Shows what the game has done for the player's challenges, if anything, and completes.
    void completeAfterChallenges(Ref<ChallengeDataList> challenges);
    // Those that came with the record.
    Ref<ChallengeDataList> challengesOfRecord();

    // Asks for a link, and shares it below the text. The second function is called first, however the call ends.
    void brag(Text event, Function<Text()> text, Function<void()> onAnswered);
    // Of the game's package, in the player's language.
    Text localized(Text key, Text fallback) const;
};
