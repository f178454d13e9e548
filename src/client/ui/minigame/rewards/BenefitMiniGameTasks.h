#pragma once

// Rewards that the server sends as mini-games, although there is nothing to play. MiniGameTaskFactory knows them
// without a call of registerMiniGameTask(). Each is shown in a clip of its own, for example
// "com.orvanta.minigame.DoubleXpPopup".

#include "ui/minigame/rewards/PlainRewardMiniGameTask.h"

class AllSlotsOpenMiniGameData;
class CashBackMiniGameData;
class DoubleXpMiniGameData;
class HiddenObjectsMiniGameData;
class JuliusMiniGameData;
class PopupMiniGameData;
class RewardClubMiniGameData;
class ShopCouponMiniGameData;
class TurboBonusMiniGameData;
class VipBoostMiniGameData;

// Doubles the XP that the player earns, until the reward expires.
class DoubleXpMiniGameTask : public PlainRewardMiniGameTask {
    CLASS()
public:
    explicit DoubleXpMiniGameTask(Ref<DoubleXpMiniGameData> data);

protected:
    void fillView() override;
    void grantImpl() override;

private:
    const Ref<DoubleXpMiniGameData> _reward;
};

// Starts a VIP boost, and adds the offers that come with it to the shop.
class VipBoostMiniGameTask : public PlainRewardMiniGameTask {
    CLASS()
public:
    explicit VipBoostMiniGameTask(Ref<VipBoostMiniGameData> data);

protected:
    void fillView() override;
    void grantImpl() override;

private:
    const Ref<VipBoostMiniGameData> _reward;
};

// Lets the player claim the lobby's bonus sooner.
class TurboBonusMiniGameTask : public PlainRewardMiniGameTask {
    CLASS()
public:
    explicit TurboBonusMiniGameTask(Ref<TurboBonusMiniGameData> data);

protected:
    void grantImpl() override;

private:
    const Ref<TurboBonusMiniGameData> _reward;
};

// Unlocks all slot machines.
class AllSlotsOpenMiniGameTask : public PlainRewardMiniGameTask {
    CLASS()
public:
    explicit AllSlotsOpenMiniGameTask(Ref<AllSlotsOpenMiniGameData> data);

protected:
    void fillView() override;
    void grantImpl() override;

private:
    const Ref<AllSlotsOpenMiniGameData> _reward;
};

// Makes the player a member of a reward club, and pays a welcome gift in coins.
class RewardClubMiniGameTask : public PlainRewardMiniGameTask {
    CLASS()
public:
    explicit RewardClubMiniGameTask(Ref<RewardClubMiniGameData> data);

protected:
    void fillView() override;
    double coins() override;
    void grantImpl() override;

private:
    const Ref<RewardClubMiniGameData> _reward;
};

// Announces free spins on the machine Julius. The spins themselves are part of the machine's state. There is no package
// for this reward, so it can only be shown on a clip that is already on the stage.
class JuliusFreeSpinsMiniGameTask : public PlainRewardMiniGameTask {
    CLASS()
public:
    explicit JuliusFreeSpinsMiniGameTask(Ref<JuliusMiniGameData> data);

protected:
    void fillView() override;

private:
    const Ref<JuliusMiniGameData> _reward;
};

// Gives the player a coupon that multiplies the coins of a purchase.
class ShopCouponMiniGameTask : public PlainRewardMiniGameTask {
    CLASS()
public:
    explicit ShopCouponMiniGameTask(Ref<ShopCouponMiniGameData> data);

protected:
    void fillView() override;
    void grantImpl() override;

private:
    const Ref<ShopCouponMiniGameData> _reward;
};

// Activates a cash back for the player, which collects a prize while the player spins.
class CashBackMiniGameTask : public PlainRewardMiniGameTask {
    CLASS()
public:
    explicit CashBackMiniGameTask(Ref<CashBackMiniGameData> data);

protected:
    void fillView() override;
    void grantImpl() override;

private:
    const Ref<CashBackMiniGameData> _reward;
};

// Hides an object somewhere on the screen, where the player can find it. Completes without waiting for that.
class HiddenObjectsMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    explicit HiddenObjectsMiniGameTask(Ref<HiddenObjectsMiniGameData> data) : _data(std::move(data)) {}

    Ref<MiniGameData> gameData() override;
    void startGameImpl() override { executeWithoutPopupImpl(nullptr); }
    void executeWithoutPopupImpl(Ref<ITask>) override;

private:
    const Ref<HiddenObjectsMiniGameData> _data;
};

// Shows a popup that the server has sent as a reward, for example with an offer. The popup loads its own art.
class PopupMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    explicit PopupMiniGameTask(Ref<PopupMiniGameData> data) : _data(std::move(data)) {}

    Ref<MiniGameData> gameData() override;
    Ref<List<Text>> getPakUrls() override { return make<List<Text>>(); }
    void startGameImpl() override { executeWithoutPopupImpl(nullptr); }
    void executeWithoutPopupImpl(Ref<ITask>) override;

protected:
    void grantImpl() override;

private:
    const Ref<PopupMiniGameData> _data;
};
