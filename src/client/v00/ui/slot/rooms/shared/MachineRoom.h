#pragma once

#include "common/gui/Destroyable.h"

class IFreeSpinsRetriggerPanel;
class IPaylinesView;
class ISlotReelsManager;
class MechanicFrameAnimationManager;
class RaraClip;
class RoomState;
class SwappableReelStripesManager;
struct MachineSpec;

// The views and helpers of a slot machine, which all its classes share. They exist from init() to destroy(). A machine
// with more of them extends this class.
class MachineRoom : public Object, public virtual Destroyable {
    CLASS()
public:
    // The current room's instance, or null if no slot machine is open.
    static inline Ref<MachineRoom> instance;

    MachineRoom() = default;
    UNLISTED explicit MachineRoom(const MachineSpec&) {}

    // Creates the views and helpers. Called when the stage, the sounds and the symbols exist.
    virtual void init();
    void destroy() override;

    // Creates a clip of the machine's art.
    static Ref<RaraClip> createClip(Text name);
    // Returns the clip with this name on the stage. Throws an error if there is none.
    static Ref<RaraClip> stageClip(Text name);
    static void setText(Ref<RaraClip> clip, Text fieldName, Text text);
    static Ref<ISlotReelsManager> reels();
    static Ref<RoomState> state();
    // Returns the middle of a cell, which may be outside the visible part of the reels.
    static Point middleOf(double reel, double line);

    Ref<MechanicFrameAnimationManager> frameAnimationManager;
    Ref<IPaylinesView> neonPaylines;
    // The panel that announces additional free spins; null if the machine has none.
    Ref<IFreeSpinsRetriggerPanel> retriggerPanel;
    // Mixes the machine's sets of strips; null if it has only one.
    Ref<SwappableReelStripesManager> swappableReelStripesManager;
};
