#pragma once

class RaraClip;
class SlotMainStage;
class TaskSequence;

// What the introductions of matches and tournaments share: a clip over the reels that stays until the first spin.
class ContestTransitionHelper : public Object {
    CLASS()
public:
    explicit ContestTransitionHelper(Ref<SlotMainStage> stage);

protected:
    // Switches the spin button off, and gives the first steps.
    Ref<TaskSequence> beginIntroduction();
    // "Mobile" or "Web" is put behind the name. Without that clip the introduction has nothing to play.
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
