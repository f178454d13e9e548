#pragma once

#include "ui/minigame/buddy/BuddyMiniGameTask.h"

class BuddyStrikeFriend;
class BuddyStrikeMiniGameData;
class Container;
class GenericData;
class HashMap;
class ITask;
class MiniGameData;
class RaraClip;
class RaraClipsImageCache;
class SmartButton;
class SoundDefinition;

// The player chooses a buddy (a character of another player's team) to attack. A shield may block the attack.
class BuddyStrikeMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    Ref<List<Text>> getPakUrls() override;
    // The mini-game that the player has won in this one but not played, because this game was ended early. Otherwise
    // null.
    Ref<MiniGameData> prizedMiniGameData() override { return _unplayedPrize; }
    void destroy() override { dispose(); }

    static constexpr const char* SHIELD = "SHIELD";
    PROPERTY static Ref<RaraClipsImageCache> PhotoCache2();
    // Chooses another player to attack. `source` is the list from which that player was chosen, "Revenge" or "Friends".
    void replaceVictim(double playerId, Text source);

protected:
    void grantImpl() override;

private:
    void computeBackgroundPakUrl();
    void initVictim();
    Text replaceFirstName(Text text) const;
    void startGameNow();
    void setChoosing(bool choosing);

    void showSelectPopup(Text listType);
    void fillFriend(Ref<RaraClip> entry, Ref<BuddyStrikeFriend> player, Text label);
    Ref<ITask> updateViewOnNewVictim();

    void onAttackedBuddySelected(Ref<SmartButton> button);
    void onLateAnswer(Ref<HashMap> answer);
    void onResponse();
    void runResponseTask();
    Ref<ITask> createPrizeTask();
    void fillEndPanel();
    void onMiniGameStarted(Ref<MiniGameData> started);
    void gotoError();
    void onBragClicked();
    void finish();
    void dispose();

    Ref<BuddyStrikeMiniGameData> _data;
    Text _backgroundPakUrl;
    const Ref<List<Text>> _usedBackgrounds = make<List<Text>>();
    const Ref<List<Ref<RaraClip>>> _buddyViews = make<List<Ref<RaraClip>>>();
    Ref<RaraClip> _chosenView, _attackedMirtaz;
    // The request for the attack, and the answer to the last call. The answer is null if the call has failed.
    Ref<GenericData> _request;
    Ref<HashMap> _answer;
    bool _isChoosing = false, _isHit = false, _isBragging = false;
    double _winAmount = 0;
    Ref<SoundDefinition> _ambient;
    Ref<MiniGameData> _prize, _unplayedPrize;
    bool _isPrizePlayed = false;
};

// Lets a test player choose any player to attack.
class BuddyStrikeMiniGameTask_HookMenu : public Object {
    CLASS()
public:
    BuddyStrikeMiniGameTask_HookMenu(Ref<BuddyStrikeMiniGameTask> task, Ref<Container> parent);
};
