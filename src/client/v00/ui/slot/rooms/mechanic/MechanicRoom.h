#pragma once

#include "common/gui/Destroyable.h"

class IPaylinesView;
class ISwappableReelStripesManager;
class RaraClip;
class WinScale;
struct MechanicSpec;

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

// The views and helpers of a classic machine, from the set-up of its room to the end. A machine with more extends it.
class MechanicRoom : public Object, public virtual Destroyable {
    CLASS()
public:
    // That of the open room; null outside a classic machine.
    static inline Ref<MechanicRoom> instance;

    MechanicRoom() = default;
    explicit MechanicRoom(const MechanicSpec&) {}

    // When stage, sounds and symbols are there. Before it, all members are null.
    virtual void init();
    void destroy() override;
    // Anywhere in the open room's main clip; null when its art has none of that name.
    static Ref<RaraClip> findStageClip(Text name);

    Ref<ISwappableReelStripesManager> swappableReelStripesManager;
    Ref<MechanicFrameAnimationManager> frameAnimationManager;
    // Null when the machine's art has none.
    Ref<IPaylinesView> neonPaylines;
};
