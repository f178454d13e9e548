#pragma once

#include "ui/minigame/buddy/BuddyMiniGameTask.h"

class BoosterAward;
class ChestBenefitSequenceV2;
class ChestsStickerPackAward;
class ITask;
class MiniGameData;
class MirtazChestMiniGameData;
class RaraClip;
class SmartButton;

// Opens a chest, and gives the player its contents one by one.
class MirtazChestMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    // The mini-game that the chest contains, if the player hasn't played it because the chest was closed early.
    // Otherwise null.
    Ref<MiniGameData> prizedMiniGameData() override { return _unplayedPrize; }
    void destroy() override;

    // ---- Used by ChestBenefitSequenceV2 ----
    PROPERTY Ref<MirtazChestMiniGameData> chestGameData() const { return _data; }
    // The button that shows the next item of the chest, or null if the art has none.
    PROPERTY Ref<SmartButton> nextButton() const { return _nextButton; }
    Ref<ITask> nextButtonClick();
    void addDisposeExcludedPakUrls(Text url) { keepLoaded(url); }
    // The clip that shows the current item of the chest. It is fast-forwarded when the player clicks the next button.
    Ref<RaraClip> currentBenefitClip;

protected:
    void grantImpl() override;

private:
    friend class ChestBenefitSequenceV2;

    void applySkin();
    void fastForward();
    Ref<ChestBenefitSequenceV2> benefits();

    Ref<MirtazChestMiniGameData> _data;
    Ref<SmartButton> _nextButton;
    Ref<ChestBenefitSequenceV2> _benefits;
    Ref<MiniGameData> _unplayedPrize;
};

// Shows the contents of a chest (its benefits) one by one. For each benefit, a new clip "Chest_Benefit" is added to the
// chest's "benefitHolder", and its child "picture" goes to the benefit's label. The clip plays "#Show", waits for a
// click on the next button, and plays "#Hide".
class ChestBenefitSequenceV2 : public Object {
    CLASS()
public:
    // The contents of the chest that is being shown, or null.
    static inline Ref<ChestBenefitSequenceV2> current;

    explicit ChestBenefitSequenceV2(Ref<MirtazChestMiniGameTask> chest);
    Ref<ITask> createBenefitSequence();
    // Returns a task that adds the attack cards that the player has received for watching a video.
    Ref<ITask> createVideoAdUpdateTask(
        Text buddyProgramName, int addition, bool buddyUnlocked, bool newAttackCardAvailable);
    // Credits the benefits that haven't been shown. Returns the mini-game that the chest contains, or null if it has
    // been played.
    Ref<MiniGameData> creditTheRest();

private:
    struct Benefit {
        Text label;
        double amount;
        Ref<BoosterAward> booster = nullptr;
        Ref<ChestsStickerPackAward> packs = nullptr;
    };

    void show(int index);
    void showBooster(Ref<BoosterAward> booster);
    // Credits the next item of the chest. Coins, energy and gems fly away from `source`, which may be null.
    void creditNext(Ref<RaraClip> source);
    Ref<ITask> createBenefitTask(int index);
    Ref<ITask> createPrizeTask();

    const Ref<MirtazChestMiniGameTask> _chest;
    std::vector<Benefit> _benefits;
    size_t _credited = 0;
    Ref<RaraClip> _clip;
    Ref<BoosterAward> _shownBooster;
    Ref<MiniGameData> _prize;
};
