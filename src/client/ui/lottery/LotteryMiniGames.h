#pragma once

#include "ui/minigame/rewards/PlainRewardMiniGameTask.h"

class LotteryRaffleView;
class LotteryTicketMiniGameData;
class PlayKenoMiniGameData;

// Awards lottery tickets, and sometimes coins. Its clip contains "ticketAmountLabel", "totalTicketsLabel", and "coins"
// with "winAmountLabel".
class LotteryTicketMiniGameTask : public PlainRewardMiniGameTask {
    CLASS()
public:
    explicit LotteryTicketMiniGameTask(Ref<LotteryTicketMiniGameData> data);

protected:
    void fillView() override;
    double coins() override;
    void grantImpl() override;

private:
    const Ref<LotteryTicketMiniGameData> _tickets;
};

// Plays a raffle that the player has won. Unlike other raffles, it doesn't have to be claimed.
class PlayKenoMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    explicit PlayKenoMiniGameTask(Ref<PlayKenoMiniGameData> data) : _data(std::move(data)) {}

    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void destroy() override;

protected:
    void grantImpl() override;

private:
    void onCollected();

    const Ref<PlayKenoMiniGameData> _data;
    Ref<LotteryRaffleView> _raffle;
};
