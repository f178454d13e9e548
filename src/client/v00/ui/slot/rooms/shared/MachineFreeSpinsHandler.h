#pragma once

#include "v00/ui/slot/flow/FreeSpinsHandlerDefault.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"

// Shows the free spins of a machine. The music is muted during the sound of a big win.
class MachineFreeSpinsHandler : public FreeSpinsHandlerDefault {
    CLASS()
public:
    UNLISTED explicit MachineFreeSpinsHandler(const MachineSpec& spec) : machine(spec, "FreeSpinsHandler", *this) {}

    void onSpinStarted() override;
    void destroy() override;

protected:
    Ref<ITask> getPreIntroductionTasks() override;
    void playFreeSpinsIntroMusicIfPossible() override;
    void changeReelStripesToFreeSpins(bool onIntroduction) override;
    void playFreeSpinsWinAnimationOnReels(Ref<Signal<>> completeSignal) override;
    void onFreeSpinsIntroductionComplete() override;
    void playFreeSpinsBackgroundSound(bool onRestore = false) override;
    Ref<TaskSequence> createNonCancellableTasks() override;
    Ref<TaskSequence> createWinTaskSequence() override;
    Ref<TaskSequence> createNoWinTaskSequence() override;
    void changeReelStripesToMainGame() override;

    // ---- For machines with behaviour of their own ----
    virtual Ref<TaskSequence> createTriggerAnimation();
    virtual Text gameFeaturesSequenceName() { return nullptr; }
    // Adds tasks to each free spin, after those of the jackpots and other features that aren't part of the machine.
    virtual void addOwnFeatureTasks(Ref<TaskSequence> tasks);
    virtual void addWinTasks(Ref<TaskSequence> tasks, bool isBig);
    // Adds the tasks that follow the sound of a big win.
    virtual void addBigWinTasks(Ref<TaskSequence> tasks) = 0;
    virtual Text getBigWinSoundRole() { return "WinBig"; }

    // Runs the steps of one part of the introduction. A step that fails is skipped, and leaving the room cancels them.
    void runInRoom(Ref<TaskSequence> tasks);
    void addTickup(Ref<TaskSequence> tasks, bool withSound);
    void addShowcase(Ref<TaskSequence> tasks);
    void restoreBackgroundSound();
    void changeToMixedStrips(bool forFreeSpins);

    UNSEEN MachinePart machine;

private:
    // Creates the tasks of the features that any machine can have, such as jackpots and challenges.
    Ref<TaskSequence> createWideFeaturesTaskSequence();
    UNLISTED Ref<TaskSequence> sequenceOf(const char* operation) const;
    bool isSkipped();
    void playBigWinSound();
    void tweenBackgroundVolume(double volume);

    Ref<TaskSequence> _introductionStep;
    // The volume before a big win muted the music; NaN before the first one.
    double freeSpinsBackgroundOriginalVolume = NaN;
};

// The free spins of a video machine.
class VideoFreeSpinsHandler : public MachineFreeSpinsHandler {
    CLASS()
public:
    UNLISTED explicit VideoFreeSpinsHandler(const MachineSpec& spec) : MachineFreeSpinsHandler(spec) {}

    void onSpinStarted() override;

protected:
    void addBigWinTasks(Ref<TaskSequence> tasks) override;
    Text getBigWinSoundRole() override;
};

// The free spins of a machine with three mechanical reels.
class DrumFreeSpinsHandler : public MachineFreeSpinsHandler {
    CLASS()
public:
    UNLISTED explicit DrumFreeSpinsHandler(const MachineSpec& spec) : MachineFreeSpinsHandler(spec) {}

protected:
    void restoreFreeSpinsViewState() override;
    Ref<ITask> createFreeSpinsEndPopup() override;
    void addBigWinTasks(Ref<TaskSequence> tasks) override;
};
