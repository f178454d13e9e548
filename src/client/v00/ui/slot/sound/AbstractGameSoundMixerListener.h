#pragma once

#include "common/gui/Destroyable.h"
#include "common/sound/GameSoundMixer.h"

class ISlotReelsManager;
class SlotMachinePm;
class SlotRoomSignals;

// The base class for the sound managers of machines. A subclass that listens to the sound mixer adds itself in
// contextInit(), and removes itself in contextDestroy().
class AbstractGameSoundMixerListener :
    public Object,
    public virtual IGameSoundMixerListener,
    public virtual Destroyable {
    CLASS(scriptable)
public:
    ON_INIT virtual void init() { contextInit(); }
    virtual void contextInit() {}
    void onGameSoundChangeRequest(Ref<GameSoundChangeRequest>) override {}
    ON_DESTROY void destroy() override { contextDestroy(); }
    virtual void contextDestroy() {}

    INJECT Ref<SlotRoomSignals> slotRoomSignals;
    INJECT Ref<SlotMachinePm> slotPm;
    INJECT Ref<ISlotReelsManager> slotReelsManager;
};
