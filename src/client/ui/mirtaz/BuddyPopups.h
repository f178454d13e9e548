#pragma once

#include "ui/common/ConfirmDialog.h"
#include "ui/stickerAlbum/CustomizedPopup.h"

class Buddy;
class ITask;
class NewsEntry;
class RaraClip;

// All about one buddy.
class BuddyInfoPopup : public CustomizedPopup {
    CLASS()
public:
    explicit BuddyInfoPopup(Ref<Buddy> buddy);
};

// What other players did to the team. Each entry's "kind" stands at "#Snag", "#Frozen" or "#Shield".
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
    // The function keeps the new buddy's animation loaded, for the room and the team's screens. The task shows nothing
    // when another one is as strong.
    static Ref<ITask> createFutureTask(Ref<Buddy> buddy, Function<void()> keepLoaded);
    ReplaceStrongerBuddyPopup(Ref<Buddy> stronger, Ref<Buddy> replaced);
};

// Lets a test player choose among the teams, or begin anew.
class MirtazChangeTeamPopup : public ConfirmDialog {
    CLASS()
public:
    MirtazChangeTeamPopup();
};
