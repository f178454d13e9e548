#pragma once

// The rewards that the factory knows by itself; each is made with its record. Their clips are
// "com.orvanta.minigame.DoubleXpPopup" and so on.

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

// The lobby's bonus is due sooner.
class TurboBonusMiniGameTask : public PlainRewardMiniGameTask {
    CLASS()
public:
    explicit TurboBonusMiniGameTask(Ref<TurboBonusMiniGameData> data);

protected:
    void grantImpl() override;

private:
    const Ref<TurboBonusMiniGameData> _reward;
};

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

// A membership, and the coins that welcome the player to it.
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

// The spins themselves come with the machine's state. It has no package, so only a view on the stage can show it.
class JuliusFreeSpinsMiniGameTask : public PlainRewardMiniGameTask {
    CLASS()
public:
    explicit JuliusFreeSpinsMiniGameTask(Ref<JuliusMiniGameData> data);

protected:
    void fillView() override;

private:
    const Ref<JuliusMiniGameData> _reward;
};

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

// Hands the object to the scenery, and doesn't wait for the player to find it.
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

// It has no view of its own: the scheduled content has its popup, which also loads it.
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
