#pragma once

#include "ui/minigame/buddy/BuddyMiniGameTask.h"

class Buddy;
class ChallengeDataList;
class CustomizedPopup;
class GenericData;
class ITask;
class MiniGameData;
class PiggyBankRaidMiniGameData;
class PiggyFriend;
class RaraClipsImageCache;
class Slider;
class TaskSequence;

// The player raids another player's piggy bank by stopping a moving slider. The closer to the middle it stops, the
// higher the prize.
class PiggyBankRaidMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    Ref<List<Text>> getPakUrls() override;
    void destroy() override;

    // The id of the player whom a tester has chosen to raid, or -1 if the game decides. It is kept until the
    // application is closed.
    static inline double HookedPlayer = -1;
    PROPERTY Ref<Slider> slider() const { return _slider; }

protected:
    void grantImpl() override;

private:
    void initSelectedFriend();
    // Lets the player choose whom to raid. `switchAction` tells the server which list of players to offer.
    void showPlayersPopup(int switchAction);
    void onPlayerSelected(Ref<PiggyFriend> player);
    Ref<Buddy> chapterBuddy() const;
    Ref<ITask> createLoadChapterAssetsPaks();
    void onChangePlayer();
    void switchArt(Text pakId, Text pakUrl, Text clipName);

    void onSliderStopped();
    void onClaimed(Ref<GenericData> answer);
    void onWinSequenceReady();
    void onWinCompleted();
    void onCollectButtonClicked();
    void onOutroductionCompleted();
    void onPlayChallengeOrComplete();
    void releaseChapterArtSoon();

    Ref<RaraClipsImageCache> _images;
    Ref<PiggyBankRaidMiniGameData> _data;
    Ref<Slider> _slider;
    Ref<PiggyFriend> _selected;
    double _coins = 0, _energy = 0;
    // The server's answer that has paid the coins and the energy, or null if there was none yet.
    Ref<GenericData> _claim;
    Ref<ChallengeDataList> _challenges;
    Ref<CustomizedPopup> _playersPopup;
    Ref<TaskSequence> _switching;
    int _switchAction = 0;
    bool _isClaimed = false, _hasChapterArt = false;
};
