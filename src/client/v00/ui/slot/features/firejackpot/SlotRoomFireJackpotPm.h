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

// The room's fire jackpots, and what the last spin has won of them. What is looked for in vain is null.
class SlotRoomFireJackpotPm : public Object {
    CLASS()
public:
    using WinSignal = Signal<Ref<FireJackpotRewardData>>;

    static constexpr const char* BASE_FQDN = "com.orvanta.slot.firejackpot.Zed";

    // Null outside a slot room.
    static inline Ref<SlotRoomFireJackpotPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();
    HANDLES void onRoomLoginResponse(Ref<SlotRoomLoginResponse> response);
    HANDLES void onSpinResponse(Ref<SpinResponse> response);

    // ---- The jackpots; both lists are null without any ----
    PROPERTY Ref<List<Ref<FireJackpot>>> fireJackpots();
    Ref<List<double>> getFireJackpotIds();
    bool isJackpotActive(Ref<FireJackpot> jackpot);
    Ref<FireJackpot> getFireJackpotById(double id);
    Ref<FireJackpot> getFireJackpotByName(Text programName);
    Ref<FireJackpot> getFireJackpotByRewardData(Ref<FireJackpotRewardData> fireJackpotRewardData);
    // Null as long as its view is not built.
    Ref<FireJackpotConfiguration> findJackpotConfigurationById(double fireJackpotId);
    // Adds their seeds, at the present bet, to those of this room's player-progressive rewards.
    void updatePlayerProgressiveJackpots(Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots);

    // ---- Their symbols ----
    // "ZED_42_"
    static Text getZedSymbolName(Ref<FireJackpot> jackpot);
    // Of the clip: that for this room if the jackpot's package has one, else BASE_FQDN.
    Text getFqdnOnRoomPakLoaded(Ref<FireJackpot> jackpot);

    // ---- The last spin ----
    PROPERTY Ref<FireJackpotSpinData> fireJackpotSpinData() const { return _fireJackpotSpinData; }
    // The first of that jackpot's.
    Ref<FireJackpotRewardData> getWinningRewardForFireJackpot(Text fireJackpotProgramName);
    Ref<List<Ref<FireJackpotRewardData>>> getWinningRewardsForFireJackpotProgramNameAndRewardProgramName(
        Text fireJackpotProgramName, Text rewardName);
    // -1 when the answer did not tell it.
    double getBetProgressiveJackpotWinSoFar(Text fireJackpotProgramName, Text rewardProgramName);
    // After an answer that tells of them.
    PROPERTY Ref<Signal<Ref<FireJackpotSpinData>>> fireJackpotUpdated();

    // ---- The show of its wins: of all together, of each, and of a popup ----
    PROPERTY Ref<Signal<>> winTaskStartedSignal() const { return _winTaskStartedSignal; }
    PROPERTY Ref<Signal<>> winTaskCompletedSignal() const { return _winTaskCompletedSignal; }
    PROPERTY Ref<WinSignal> rewardWinTaskStartedSignal() const { return _rewardWinTaskStartedSignal; }
    PROPERTY Ref<WinSignal> rewardWinTaskCompletedSignal() const { return _rewardWinTaskCompletedSignal; }
    // With "popup" and "programName".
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
