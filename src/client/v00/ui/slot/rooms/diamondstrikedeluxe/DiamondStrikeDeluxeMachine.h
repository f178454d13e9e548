#pragma once

#include "v00/ui/slot/rooms/shared/AlternatingSoundManager.h"
#include "v00/ui/slot/rooms/shared/MachineFamily.h"

// Its strips carry the symbols of a fire jackpot of its own, which are wild in free spins.

// Lets the symbols of the jackpot that runs take the places of the plain "ZED"s.
class DiamondStrikeDeluxeReelStripeManager : public Object {
    CLASS()
public:
    // The jackpot's symbol, and its wild one.
    void init(Ref<List<Text>> symbolNames) { _symbolNames = std::move(symbolNames); }
    void updateReelStripesBeforeSpinRequest(bool isFreeSpins);

private:
    Ref<List<Text>> _symbolNames;
};

// A wild that helps to a win is heard, once in a spin.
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
    void destroy() override;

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

// Its music begins anew after each spin, and is never faded.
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
