#pragma once

#include "v00/ui/slot/rooms/shared/MachineRoom.h"

class WinScale;

// Controls the lights of the cabinet: the stage's clip "frameAnimation". It plays "#Idle" and "#Anticipation" in a
// loop, and "#LowWin", "#MediumWin" and "#BigWin" once. Labels that the clip doesn't have are ignored.
class MechanicFrameAnimationManager : public Object, public virtual Destroyable {
    CLASS()
public:
    // Finds the lights on the stage of the open slot room, and controls them.
    MechanicFrameAnimationManager();

    void playIdleAnimation();
    // Plays the lights' animation for a win of this size once, and then the idle animation again.
    void playAnimationByWinScale(Ref<WinScale> winScale);
    void playOnMediumWin();
    void playOnBigWin();
    void playBigWinAnimation() { playOnBigWin(); }
    // Plays the lights while this reel spins longer to raise the suspense: from the label "#Anticipation" followed by
    // the number of the reel, or from "#Anticipation" if there is no such label.
    void playOnAnticipation(int reelNumber = -1);
    void stopAnticipation();
    // Stops everything but the idle animation.
    void stopAnimations();

    void destroy() override;

private:
    void play(const Text& label);

    Ref<RaraClip> _clip;
    Text _label;
};

// The views and helpers of a classic machine.
class MechanicRoom : public MachineRoom {
    CLASS()
public:
    using MachineRoom::MachineRoom;

    void init() override;
    // Returns the clip with this name from anywhere in the main clip of the open room, or null if the art has none.
    static Ref<RaraClip> findStageClip(Text name);
};
