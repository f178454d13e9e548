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

// A chest that opens, and gives its benefits one by one.
class MirtazChestMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    // Only of a chest that could not be shown to its end: the others play theirs as the last benefit.
    Ref<MiniGameData> prizedMiniGameData() override { return _unplayedPrize; }
    void destroy() override;

    // ---- For its benefits ----
    PROPERTY Ref<MirtazChestMiniGameData> chestGameData() const { return _data; }
    // Null when the art has none.
    PROPERTY Ref<SmartButton> nextButton() const { return _nextButton; }
    Ref<ITask> nextButtonClick();
    void addDisposeExcludedPakUrls(Text url) { keepLoaded(url); }
    // A click on the next button hurries it.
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

// Shows what a chest holds. Each benefit is a new "Chest_Benefit" in the chest's "benefitHolder": its "picture" stands
// at the benefit's label, and it plays "#Show", waits for the next button, and plays "#Hide".
class ChestBenefitSequenceV2 : public Object {
    CLASS()
public:
    // Of the chest that is shown; null without one.
    static inline Ref<ChestBenefitSequenceV2> current;

    explicit ChestBenefitSequenceV2(Ref<MirtazChestMiniGameTask> chest);
    Ref<ITask> createBenefitSequence();
    // After a rewarded video.
    Ref<ITask> createVideoAdUpdateTask(
        Text buddyProgramName, int addition, bool buddyUnlocked, bool newAttackCardAvailable);
    // What has not been shown. Answers the game that the chest holds, unless that has been played.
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
    // With the clip from which it flies, or null.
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
