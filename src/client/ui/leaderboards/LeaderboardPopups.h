#pragma once

#include "ui/contests/ContestPopup.h"

class BetLeaderboardBetLevel;
class BetLeaderboardLogin;
class BetLeaderboardMoreDataResponse;
class ContestRows;
class SlotLeaderboardData;
struct Standing;

// The player's rank and prize in a leaderboard that has ended, among those around. It is acknowledged when it is shown.
class LeaderboardEndPopup : public ContestResultPopup {
    CLASS()
protected:
    // Without a package of its own it takes the game's.
    explicit LeaderboardEndPopup(Text pakUrl);
    UNLISTED virtual std::vector<Standing> standings() const = 0;

    void showImpl() override;
    // At once: in a room, the next spin brings a balance that holds the prize already.
    void popupShown() override { creditWin(); }

    // 0 without one.
    int _rank = 0;

private:
    void init();
    void onCollectClicked();

    const Text _pakUrl;
    Ref<SmartButton> _collectButton;
};

class SlotLeaderboardEndPopup : public LeaderboardEndPopup {
    CLASS()
public:
    explicit SlotLeaderboardEndPopup(Ref<SlotLeaderboardData> data);

protected:
    UNLISTED std::vector<Standing> standings() const override;
    Ref<BaseOrvixRPCObject> sendAcknowledgement() override;

private:
    const Ref<SlotLeaderboardData> _data;
};

// Pays for all bet levels, and shows the one with the player's best rank.
class BetLeaderboardEndPopup : public LeaderboardEndPopup {
    CLASS()
public:
    explicit BetLeaderboardEndPopup(Ref<BetLeaderboardLogin> ended);

protected:
    UNLISTED std::vector<Standing> standings() const override;
    Ref<BaseOrvixRPCObject> sendAcknowledgement() override;

private:
    const Ref<BetLeaderboardLogin> _ended;
};

// The leaders and the prizes of a slot leaderboard, and the way to the player's earlier ones.
class SlotLeaderboardInfoPopup : public ContestPopup {
    CLASS()
public:
    explicit SlotLeaderboardInfoPopup(Ref<SlotLeaderboardData> data);

protected:
    void showImpl() override;

private:
    void init();

    const Ref<SlotLeaderboardData> _data;
};

// The leaders and the prizes of one bet level, which it asks the server for.
class BetLeaderboardInfoPopup : public ContestPopup {
    CLASS()
public:
    BetLeaderboardInfoPopup(Text pakUrl, double leaderboardId, Ref<BetLeaderboardBetLevel> level);

protected:
    void showImpl() override;

private:
    void init();
    void onMoreData(Ref<BetLeaderboardMoreDataResponse> response);

    const Text _pakUrl;
    const double _leaderboardId;
    const Ref<BetLeaderboardBetLevel> _level;
    Ref<ContestRows> _leaders;
    Ref<ContestList> _prizes;
};

class SlotLeaderboardsHistoryPopup : public ContestHistoryPopup {
    CLASS()
protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void init();
    void onHistoryArrived();
};
