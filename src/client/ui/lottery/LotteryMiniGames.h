#pragma once

#include "ui/minigame/rewards/PlainRewardMiniGameTask.h"

class LotteryRaffleView;
class LotteryTicketMiniGameData;
class PlayKenoMiniGameData;

// Tickets as a prize: "ticketAmountLabel", "totalTicketsLabel", and "coins" with "winAmountLabel".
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

// A raffle as a prize: it is drawn at once, and needs no claim.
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
