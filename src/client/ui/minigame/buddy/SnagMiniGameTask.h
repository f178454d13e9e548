#pragma once

#include "ui/minigame/buddy/BuddyMiniGameTask.h"

class MiniGameData;
class RaraClip;
class RaraClipsImageCache;
class SmartButton;
class SnagMiniGameData;
class TickupHelper;

// One of the places in another player's land where the player can dig for a prize.
class SnagHoleView : public Object {
    CLASS()
public:
    SnagHoleView(Ref<RaraClip> clip, int index);

    const Ref<RaraClip> viewClip;
    const Ref<SmartButton> holeButton;
    const int index;
    bool clicked = false;
};

// The player digs up three of four holes in another player's land. The server has already decided what each turn finds.
class SnagMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    Ref<List<Text>> getPakUrls() override;
    void destroy() override;

    static constexpr const char* BRAG_SNAG = "snag";
    static constexpr int TOTAL_HOLES = 4, TOTAL_TURNS = 3;
    // The name of the buddy whose background a test player has chosen last.
    static inline Text ChangedBackgroundBuddyName = "";
    PROPERTY static Ref<RaraClipsImageCache> ImageCache();

protected:
    void grantImpl() override;

private:
    void initHoles();
    void initBackground();
    void enableHoles(bool enabled);
    void onHoleClicked(Ref<SnagHoleView> hole);
    Text revealLabel(double prize) const;
    Text winLabel() const;
    double tickupSeconds(Text property) const;
    void onTickupPrizeMultiplier();
    void onWinCompleted();
    void onCollectButtonClicked();

    void updateAddFriendButton();
    void onAddFriendClicked();
    void onBragClicked();
    void setEndButtonsResponsive(bool responsive);
    void showHookMenu();
    void changeBackground(Text buddyName);

    Ref<SnagMiniGameData> _data;
    Ref<SmartButton> _collectButton, _bragButton, _addFriendButton;
    Ref<TickupHelper> _total, _total2;
    int _turn = 0;
    double _runningTotal = 0;
    bool _isCollected = false;
    Text _backgroundPakUrl, _backgroundBuddy = "";
    const Ref<List<Ref<SnagHoleView>>> _holes = make<List<Ref<SnagHoleView>>>();
};
