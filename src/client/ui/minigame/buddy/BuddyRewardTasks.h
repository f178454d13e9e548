#pragma once

#include "ui/minigame/buddy/BuddyMiniGameTask.h"

class Buddy;
class BuddyUnlockMiniGameData;
class Event;
class FlyingClipTask;
class ITask;
class LastActionAwardMiniGameData;
class MiniGameData;
class MirtazRewardsMiniGameData;
class PiggyBankBreakMiniGameData;
class RaraClip;
class StickerPack;
class StickerPackMiniGameData;
class TickupHelper;

// Coins, energy and gems on one panel.
class MirtazRewardsMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;

protected:
    void grantImpl() override;

private:
    void pay();

    Ref<MirtazRewardsMiniGameData> _data;
};

// A buddy joins the team.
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
    Ref<Buddy> _buddy;
};

// Doubles the rewards of the level-up that is shown, or adds attack cards to the chest that is.
class LastActionAwardMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask> miniGameExecutor) override;

protected:
    void grantImpl() override;

private:
    Text property(Text key) const;
    double amount(Text key) const;
    int addition() const;
    void findRewards();
    void doubleRewards();
    void onOutroductionCompleted();

    Ref<LastActionAwardMiniGameData> _data;
    Ref<TickupHelper> _coinsTickup, _energyTickup;
};

// Breaks the player's piggy bank.
class PiggyBankMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    Ref<List<Text>> getPakUrls() override;
    void destroy() override { updateBank(); }

protected:
    void grantImpl() override;

private:
    void pay();
    void updateBank();

    Ref<PiggyBankBreakMiniGameData> _data;
    bool _isBankUpdated = false;
};

// Packs for a sticker album: they fly off, are opened at once, or wait to be collected.
class StickerAlbumMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    Ref<List<Text>> getPakUrls() override;
    // The art of the pages on which the drawn stickers lie.
    Ref<List<Text>> findAdditionalPakUrls() const;
    void destroy() override;

protected:
    void grantImpl() override;

private:
    void showPackArt(Ref<RaraClip> art) const;
    void onAddedToStage();
    void onIntroductionComplete();
    void letPacksFly();
    void leave(bool opensAlbum);
    void onOutroductionComplete();
    void updateModel();

    Ref<StickerPackMiniGameData> _data;
    Ref<StickerPack> _pack;
    Ref<FlyingClipTask> _flyingPacks;
    bool _hasGlass = false, _isLeaving = false, _opensAlbum = false;
};
