#pragma once

#include "v00/ui/slot/rooms/shared/AlternatingSoundManager.h"
#include "v00/ui/slot/rooms/shared/MachineRegularSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

// A slot machine with a fire jackpot of its own, which is a jackpot with several rewards. The jackpot's symbols are
// wild in free spins.

// Replaces the placeholder symbols "ZED" on the strips by the symbols of the running jackpot.
class DiamondStrikeDeluxeReelStripeManager : public Object {
    CLASS()
public:
    // Sets the names of the two symbols that replace the placeholders: the jackpot's symbol, and its wild version for
    // free spins.
    void init(Ref<List<Text>> symbolNames) { _symbolNames = std::move(symbolNames); }
    void updateReelStripesBeforeSpinRequest(bool isFreeSpins);

private:
    Ref<List<Text>> _symbolNames;
};

// Plays a sound if a wild is part of a win, once in a spin.
class SymbolsSoundsOnPayoutManager : public Object {
    CLASS()
public:
    void reset() { _hasPlayed = false; }
    void onWinDisplayStarting();

private:
    bool _hasPlayed = false;
};

class DiamondStrikeDeluxeRoom : public MachineRoom {
    CLASS()
public:
    static constexpr const char* ZED_WILD = "ZED_WILD";
    PROPERTY static Ref<DiamondStrikeDeluxeRoom> instance()
    {
        return as<DiamondStrikeDeluxeRoom>(MachineRoom::instance);
    }
    void init() override;

    Ref<DiamondStrikeDeluxeReelStripeManager> reelStripeManager;
    Ref<SymbolsSoundsOnPayoutManager> symbolsSoundsOnPayoutManager;
};

class SlotRoomManagerDiamondStrikeDeluxe : public VideoRoomManager {
    CLASS()
public:
    static constexpr const char* FIRE_JACKPOT_PROGRAM_NAME = "DIAMOND_STRIKE_DELUXE";
    SlotRoomManagerDiamondStrikeDeluxe() : VideoRoomManager(MachineSpec::named("DiamondStrikeDeluxe")) {}

protected:
    void initFireJackpot(Ref<FireJackpot> jackpot) override;
    void beforeDispatchingSpinRequest(
        Ref<SlotMachineSpinRequestMessage> message, bool isFreeSpins, bool newSpinSession) override;
};

class RegularSpinHandlerDiamondStrikeDeluxe : public VideoSpinHandler {
    CLASS()
public:
    RegularSpinHandlerDiamondStrikeDeluxe() : VideoSpinHandler(MachineSpec::named("DiamondStrikeDeluxe")) {}
    void onSpinStarted() override;
};

// Plays the sounds of the machine. The music starts again after each spin, and never fades.
class SoundManagerDiamondStrikeDeluxe : public AlternatingSoundManager {
    CLASS()
public:
    SoundManagerDiamondStrikeDeluxe() : AlternatingSoundManager(MachineSpec::named("DiamondStrikeDeluxe")) {}

protected:
    void onSpinStarted() override;
    void playBackground(double fade) override;
    void stopReelSpin(double duration) override;
    void makeWay() override;
    void makeWayForWin(Ref<SoundDefinition>) override { silenceReels(); }
};
