#pragma once

#include "v00/ui/slot/flow/FreeSpinsHandlerDefault.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"

// How a machine shows its free spins. Their music makes way for the sound of a big win.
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
    void restoreFreeSpinsViewState() override;
    Ref<TaskSequence> createNonCancellableTasks() override;
    Ref<TaskSequence> createWinTaskSequence() override;
    Ref<TaskSequence> createNoWinTaskSequence() override;
    Ref<ITask> createFreeSpinsEndPopup() override;
    void changeReelStripesToMainGame() override;

    // ---- For a machine that has more than its row tells ----
    virtual Ref<TaskSequence> createTriggerAnimation();
    virtual Text gameFeaturesSequenceName() { return nullptr; }
    // In each spin, after those of the features beside the machine.
    virtual void addOwnFeatureTasks(Ref<TaskSequence> tasks);
    virtual void addWinTasks(Ref<TaskSequence> tasks, bool isBig);

    // Steps within one of the introduction. They end, though one fails; or with the room.
    void runInRoom(Ref<TaskSequence> tasks);
    void addTickup(Ref<TaskSequence> tasks, bool withSound);
    void changeToMixedStrips(bool forFreeSpins);

    UNSEEN MachinePart machine;

private:
    Ref<TaskSequence> createWideFeaturesTaskSequence();
    UNLISTED Ref<TaskSequence> sequenceOf(const char* operation) const;
    bool isSkipped();
    Text getBigWinSoundRole();
    void playBigWinSound();
    void restoreBackgroundSound();
    void tweenBackgroundVolume(double volume);

    Ref<TaskSequence> _introductionStep;
    // NaN before the first big win.
    double freeSpinsBackgroundOriginalVolume = NaN;
};
