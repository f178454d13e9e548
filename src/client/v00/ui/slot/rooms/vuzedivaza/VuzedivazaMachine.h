#pragma once

// A quiet slot machine: only the reels and the gifts on them make sounds.

#include "v00/ui/slot/rooms/mechanic/MechanicEffects.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"
#include "v00/ui/slot/sound/MechanicSoundManager.h"

class RaraClipsImageCache;

class VuzedivazaReelsWinDimmer : public MechanicReelsWinDimmer {
    CLASS()
};

class VuzedivazaFrameAnimationManager : public MechanicFrameAnimationManager {
    CLASS()
};

// Shows all payouts at once, with confetti from the gifts that pay. The steps for a big win don't show its amount, so
// this task does.
class VuzedivazaSymbolsShowcaseTask : public MechanicWinTask {
    CLASS()
public:
    VuzedivazaSymbolsShowcaseTask(Ref<ISlotReelsManager> reelsManager, Ref<SlotMachinePm> slotPm);
};

class VuzedivazaPayoutShoggleAnimationTaskFactory : public PayoutShoggleAnimationTaskFactory_GenericMechanical {
    CLASS()
public:
    VuzedivazaPayoutShoggleAnimationTaskFactory();
};

class VuzedivazaRoom : public MechanicRoom {
    CLASS()
public:
    static constexpr const char* StoppingReelGift = "GiftReelStop";

    // The views and helpers of the open room. Never null: while the room isn't open, the object only has its signal.
    PROPERTY static Ref<VuzedivazaRoom> instance();
    PROPERTY static void setInstance(Ref<VuzedivazaRoom> room) { _instance = std::move(room); }
    // Stops the lights of the cabinet, except for their idle animation. Does nothing if the room isn't open.
    static void stopFrameAnimations();

    void init() override;
    void destroy() override;

    Ref<VuzedivazaReelsWinDimmer> reelsWinDimmer;
    Ref<RaraClipsImageCache> imageCache;
    // Reports that a tournament has started. Only scripts use this signal.
    const Ref<Signal<>> tournamentStarted = make<Signal<>>();

private:
    static inline Ref<VuzedivazaRoom> _instance;
};

class SlotRoomManagerVuzedivaza : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerVuzedivaza() : MechanicRoomManager(MachineSpec::named("Vuzedivaza")) {}

protected:
    Ref<MachineRoom> createMachineRoom() override { return VuzedivazaRoom::instance(); }
};

class ReelsManagerVuzedivaza : public MechanicReelsManager {
    CLASS()
public:
    ReelsManagerVuzedivaza() : MechanicReelsManager(MachineSpec::named("Vuzedivaza")) {}

protected:
    Text ordinaryStopSound(int reelNumber) override;
};

class RegularSpinHandlerVuzedivaza : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerVuzedivaza() : MechanicSpinHandler(MachineSpec::named("Vuzedivaza")) {}

protected:
    void appendOwnNoWinSteps(Ref<TaskSequence> tasks) override;
    // Plays the animation of the cabinet's lights that suits the size of the win. There are animations for three sizes
    // only.
    void playFrameAnimation() override;
    Ref<ITask> createShowcase(ExtraTaskSource extraTask) override;
    Ref<IPayoutShoggleAnimationFactoryTask> createPayoutFactory() override;
};

// Plays the sounds of the machine. The sound of the spinning reels ends when the last reel stops.
class SoundManagerVuzedivaza : public MechanicSoundManager {
    CLASS()
public:
    // The current room's instance, or null if the room isn't open.
    static inline Ref<SoundManagerVuzedivaza> instance;

    SoundManagerVuzedivaza() : MechanicSoundManager(MachineSpec::named("Vuzedivaza")) {}

    void init() override;
    void destroy() override;
    void onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request) override;

protected:
    void onReelStopping(int reelNumber) override;
    void onAnticipationStarted() override {}
    void onStopMainGameBackgroundSoundRequest() override {}
};
