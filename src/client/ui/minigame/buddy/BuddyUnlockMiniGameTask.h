/*
 * Takes the buddy from _data in initImpl, plays the reveal in startGameImpl and leaves the change
 * of the team to grantImpl.
 */
#pragma once

#include "ui/minigame/buddy/BuddyMiniGameTask.h"

class Buddy;
class BuddyUnlockMiniGameData;
class Event;
class MiniGameData;

// Shows a new buddy, and adds it to the player's team.
class BuddyUnlockMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    Ref<List<Text>> getPakUrls() override;

protected:
    void grantImpl() override;

private:
    void onPlayDance(Ref<Event> event);

    Ref<BuddyUnlockMiniGameData> _data;
    // Null before initImpl, and also afterwards if _data has no buddy.
    Ref<Buddy> _buddy;
};
