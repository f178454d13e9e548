#pragma once

#include "v00/ui/slot/rooms/shared/MachineRoom.h"

class WinScale;

// The lights of a cabinet: the clip "frameAnimation" of the main stage, which loops "#Idle" and "#Anticipation", and
// plays "#LowWin", "#MediumWin" and "#BigWin" once. What the art lacks is not shown.
class MechanicFrameAnimationManager : public Object, public virtual Destroyable {
    CLASS()
public:
    // In the open slot room.
    MechanicFrameAnimationManager();

    void playIdleAnimation();
    // Then it is idle again.
    void playAnimationByWinScale(Ref<WinScale> winScale);
    void playOnMediumWin();
    void playOnBigWin();
    void playBigWinAnimation() { playOnBigWin(); }
    // By "#Anticipation" and the number of the reel, if there is such a label.
    void playOnAnticipation(int reelNumber = -1);
    void stopAnticipation();
    // Whatever it plays, but being idle.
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
    // Searches the whole main clip of the open room; null if its art has no clip of that name.
    static Ref<RaraClip> findStageClip(Text name);
};
