#pragma once

#include "common/gui/Destroyable.h"
#include "v00/ui/slot/rooms/shared/FreeSpinsMachine.h"

class IFreeSpinsRetriggerPanel;
class ISlotReelsManager;
class MechanicFrameAnimationManager;
class RaraClip;
class RoomState;
class SwappableReelStripesManager;

// The views and helpers of one machine, which all its classes share. Each machine has one for good, as the `instance`
// of a subclass; its members are there from init() to destroy().
class MachineRoom : public Object, public virtual Destroyable {
    CLASS()
public:
    UNLISTED void open(const FreeSpinsMachine& machine);
    virtual void init();
    void destroy() override;

    // A new clip of the machine's, by the name behind its prefix.
    Ref<RaraClip> createClip(Text name) const;
    // The stage's own clip of that name; an error when there is none.
    static Ref<RaraClip> stageClip(Text name);
    static void setText(Ref<RaraClip> clip, Text fieldName, Text text);
    static Ref<ISlotReelsManager> reels();
    static Ref<RoomState> state();
    // The middle of a cell, which may lie outside the window.
    static Point middleOf(double reel, double line);

    Ref<MechanicFrameAnimationManager> frameAnimationManager;
    // Null where the machine has none.
    Ref<IFreeSpinsRetriggerPanel> retriggerPanel;
    Ref<SwappableReelStripesManager> swappableReelStripesManager;

protected:
    template <class Room> static Ref<Room> theOnly()
    {
        static auto& room = *new Ref<Room>(make<Room>());
        return room;
    }

private:
    const FreeSpinsMachine* _machine = nullptr;
};
