#pragma once

#include "ui/common/ConfirmDialog.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

class Buddy;
class ITask;
class NewsEntry;
class RaraClip;

// Shows the details of one buddy, a character of the player's team.
class BuddyInfoPopup : public CustomizedPopup {
    CLASS()
public:
    explicit BuddyInfoPopup(Ref<Buddy> buddy);
};

// Shows what other players have done to the player's team. In each row, the child "kind" is at "#Snag", "#Frozen" or
// "#Shield".
class MirtazNewsPopup : public CustomizedPopup {
    CLASS()
public:
    explicit MirtazNewsPopup(Ref<List<Ref<NewsEntry>>> entries);

private:
    static void fill(Ref<RaraClip> row, Ref<NewsEntry> entry);
};

// Tells the player that a new buddy is stronger than all the others, and has taken the first place in battles.
class ReplaceStrongerBuddyPopup : public CustomizedPopup {
    CLASS()
public:
    // Returns a task that shows this popup if the buddy is stronger than all others when the task starts. The task
    // first calls `keepLoaded`, which keeps the buddy's animation in memory for the room and the team's screens.
    static Ref<ITask> createFutureTask(Ref<Buddy> buddy, Function<void()> keepLoaded);
    ReplaceStrongerBuddyPopup(Ref<Buddy> stronger, Ref<Buddy> replaced);
};

// Lets a test player choose another team, or reset the current one.
class MirtazChangeTeamPopup : public ConfirmDialog {
    CLASS()
public:
    MirtazChangeTeamPopup();
};
