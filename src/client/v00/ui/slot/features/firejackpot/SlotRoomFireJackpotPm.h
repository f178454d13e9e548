#pragma once

#include "runtime/Runtime.h"

class FireJackpot;
class FireJackpotConfiguration;
class FireJackpotRewardData;
class FireJackpotSpinData;
class FireJackpotViewManager;
class ProgressiveJackpotData;
class SlotRoomLoginResponse;
class SpinResponse;

// The model of the room's fire jackpots and of the rewards that the last spin has won. A fire jackpot is a jackpot with
// several rewards of different types. Functions that search for something return null if they don't find it.
class SlotRoomFireJackpotPm : public Object {
    CLASS()
public:
    using WinSignal = Signal<Ref<FireJackpotRewardData>>;

    static constexpr const char* BASE_FQDN = "com.orvanta.slot.firejackpot.Zed";

    // The current room's instance, or null while no slot room is open.
    static inline Ref<SlotRoomFireJackpotPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();
    HANDLES void onRoomLoginResponse(Ref<SlotRoomLoginResponse> response);
    HANDLES void onSpinResponse(Ref<SpinResponse> response);

    // ---- The jackpots. Both lists are null if the room has none ----
    PROPERTY Ref<List<Ref<FireJackpot>>> fireJackpots();
    Ref<List<double>> getFireJackpotIds();
    bool isJackpotActive(Ref<FireJackpot> jackpot);
    Ref<FireJackpot> getFireJackpotById(double id);
    Ref<FireJackpot> getFireJackpotByName(Text programName);
    Ref<FireJackpot> getFireJackpotByRewardData(Ref<FireJackpotRewardData> fireJackpotRewardData);
    // Returns the settings from the art of the jackpot with this id, or null until the jackpot's view is built.
    Ref<FireJackpotConfiguration> findJackpotConfigurationById(double fireJackpotId);
    // Adds the starting value (the seed) for the current bet to each of these jackpots that belongs to a fire jackpot
    // of the room and grows with the player's own spins.
    void updatePlayerProgressiveJackpots(Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots);

    // ---- The symbols of the jackpots ----
    // Returns the beginning of the names of the jackpot's symbols, such as "ZED_42_".
    static Text getZedSymbolName(Ref<FireJackpot> jackpot);
    // Returns the name of the clip with which the jackpot's symbol is drawn: the one made for this room if the
    // jackpot's package has it, otherwise BASE_FQDN.
    Text getFqdnOnRoomPakLoaded(Ref<FireJackpot> jackpot);

    // ---- The last spin ----
    PROPERTY Ref<FireJackpotSpinData> fireJackpotSpinData() const { return _fireJackpotSpinData; }
    // Returns the first reward that the last spin has won from the jackpot with this name.
    Ref<FireJackpotRewardData> getWinningRewardForFireJackpot(Text fireJackpotProgramName);
    Ref<List<Ref<FireJackpotRewardData>>> getWinningRewardsForFireJackpotProgramNameAndRewardProgramName(
        Text fireJackpotProgramName, Text rewardName);
    // Returns how much the reward has grown since it was last won, or -1 if the server's response didn't contain this
    // amount.
    double getBetProgressiveJackpotWinSoFar(Text fireJackpotProgramName, Text rewardProgramName);
    // Dispatched after a response with data of fire jackpots.
    PROPERTY Ref<Signal<Ref<FireJackpotSpinData>>> fireJackpotUpdated();

    // ---- Signals while wins are displayed: for all wins together, for each win, and for each popup ----
    PROPERTY Ref<Signal<>> winTaskStartedSignal() const { return _winTaskStartedSignal; }
    PROPERTY Ref<Signal<>> winTaskCompletedSignal() const { return _winTaskCompletedSignal; }
    PROPERTY Ref<WinSignal> rewardWinTaskStartedSignal() const { return _rewardWinTaskStartedSignal; }
    PROPERTY Ref<WinSignal> rewardWinTaskCompletedSignal() const { return _rewardWinTaskCompletedSignal; }
    // Dispatched when the popup for a win is shown, with a record that has the keys "popup" and "programName".
    PROPERTY Ref<Signal<Ref<Record>>> winPopupIsShownSignal() const { return _winPopupIsShownSignal; }
    double lastWinPopupAmount = NaN;

    INJECT Ref<FireJackpotViewManager> _fireJackpotViewManager;

private:
    void publish(Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots);

    Text _fqdn;
    const Ref<Signal<>> _winTaskStartedSignal = make<Signal<>>(), _winTaskCompletedSignal = make<Signal<>>();
    const Ref<WinSignal> _rewardWinTaskStartedSignal = make<WinSignal>();
    const Ref<WinSignal> _rewardWinTaskCompletedSignal = make<WinSignal>();
    const Ref<Signal<Ref<Record>>> _winPopupIsShownSignal = make<Signal<Ref<Record>>>();
    Ref<List<Ref<FireJackpot>>> _fireJackpots;
    Ref<FireJackpotSpinData> _fireJackpotSpinData;
    Ref<Signal<Ref<FireJackpotSpinData>>> _fireJackpotUpdated = make<Signal<Ref<FireJackpotSpinData>>>();
};
