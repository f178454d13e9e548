#pragma once

class RaraClip;
class SlotMainStage;
class TaskSequence;

// The common part of the introductions of matches and tournaments: a clip over the reels that stays until the first
// spin.
class ContestTransitionHelper : public Object {
    CLASS()
public:
    explicit ContestTransitionHelper(Ref<SlotMainStage> stage);

protected:
    // Disables the spin button, and returns a sequence with the first steps of the introduction.
    Ref<TaskSequence> beginIntroduction();
    // Creates the clip whose name consists of `linkageBeginning` and "Mobile" or "Web". Without that clip, there is no
    // introduction.
    void createAndAddIntroductionOnStage(Text linkageBeginning);
    void runIntroduction(Ref<TaskSequence> introduction);
    virtual void setOtherContestsVisible(bool visible);
    virtual void onFirstSpinRequest();
    void enableSpinButton();

    const Ref<SlotMainStage> stage;
    Ref<RaraClip> introductionClip;

private:
    void removeIntroduction();

    bool _hasSpun = false;
};
