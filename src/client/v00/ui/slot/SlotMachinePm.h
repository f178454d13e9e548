#pragma once

#include "common/gui/Destroyable.h"

class BetLine;
class BetLineGroup;
class GameMetaFeature;
class PayTable;
class ReelStripes;
class ReelsSnapshotSize;
class RoomState;
class SlotMachineSpinRequestMessage;
class SlotRoom;
class SlotRoomLoginResponse;
class SlotRoomSignals;
class SlotRoomTournamentPm;
class SpinMethod;
class SpinProperties;
class SpinResponse;
class UserPm;
class XpPromotionPm;

// The model of a slot machine and of the player's game on it. It places the bets, requests spins from the server, and
// counts the automatic spins. Functions that look something up by name return null if the machine doesn't have it.
class SlotMachinePm : public Object, public virtual Destroyable {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<SlotMachinePm> instance;

    ON_INIT void init();
    ON_DESTROY void destroy() override;
    HANDLES_IN_ORDER(0) void onRoomLoginResponseMessage(Ref<SlotRoomLoginResponse> response);
    // Takes the new state of the room from the response. Called after the player's model (UserPm) has handled the
    // response.
    HANDLES_IN_ORDER(1) void onSpinResponse(Ref<SpinResponse> response);
    void onSpinResponseDispatchedToAllMessageHandlers(Ref<SpinResponse> response);

    // ---- The machine ----
    PROPERTY Ref<SlotRoom> room() const { return _room; }
    PROPERTY void setRoom(Ref<SlotRoom> room) { _room = std::move(room); }
    PROPERTY double roomId() const { return _roomId; }
    PROPERTY Ref<SpinMethod> spinMethod() const { return _spinMethod; }
    PROPERTY Ref<PayTable> payTable() const { return _payTable; }
    Ref<PayTable> findPayTableByName(Text name);
    PROPERTY Ref<List<Ref<BetLine>>> defaultBetLines() const { return _defaultBetLines; }
    Ref<List<Ref<BetLine>>> getBetLinesByName(Text name);
    PROPERTY Ref<ReelStripes> reelStripeRegularSpin() { return getReels("MainGame"); }
    Ref<ReelStripes> getReels(Text name);
    PROPERTY Ref<List<Text>> reelStripesNames();
    // Spin properties say how the reels move. Any response of the server may replace or remove them.
    PROPERTY Ref<SpinProperties> defaultSpinProperties() { return getSpinPropertiesByName("Default"); }
    PROPERTY Ref<SpinProperties> fastSpinProperties() { return getSpinPropertiesByName("Fast"); }
    Ref<SpinProperties> getSpinPropertiesByName(Text name);
    Ref<ReelsSnapshotSize> getDefaultReelSnapshotSize() { return getReelSnapshotSizeByName("Default"); }
    Ref<ReelsSnapshotSize> getReelSnapshotSizeByName(Text name);

    // ---- The bet ----
    PROPERTY double totalBet();
    bool canBetLowerCoins();
    bool canBetHigherCoins();
    void changeBetUp();
    void changeBetDown();
    // Selects the highest bet that is available. Does nothing during a contest, where the bet is fixed.
    void changeToMaxBet();
    void changeBetToFitUserBalance();
    bool isBetPossible();
    // Returns true while the player can't change the bet, because a contest or free spins have a bet of their own.
    bool isBetFixed();
    // Dispatched with the new total bet.
    PROPERTY Ref<Signal<double>> betChangedSignal() const { return _betChangedSignal; }

    // ---- The spin ----
    PROPERTY Ref<RoomState> roomState() const { return _roomState; }
    UNLISTED void setRoomState(Ref<RoomState> state);
    bool isRespinRequiredByCurrentRoomState();
    // Takes the bet from the balance before the server does. During a contest, a spin costs nothing.
    void placeBet();
    void sendSpinRequest(bool newSpinSession, bool freeSpins = false);
    // Undoes a spin that the server has refused: returns the bet, and takes back the experience points counted for it.
    void takeBackSpin();
    PROPERTY int levelNumberBeforeSpin() const { return _levelNumberBeforeSpin; }
    PROPERTY int levelNumberAfterSpin() const { return _levelNumberAfterSpin; }
    // The features that haven't been presented since the last answer to a spin. Code that presents a feature must
    // remove it from this list, because the same result is displayed again after free spins and after a bonus game.
    const Ref<List<Ref<GameMetaFeature>>>& news() const { return _news; }
    bool isLevelAdvancedOnLastSpin() const { return _levelNumberBeforeSpin != _levelNumberAfterSpin; }
    // Whether fast play is on. The reels then move as the spin properties named "Fast" say.
    PROPERTY bool fastPlay() const { return _fastPlay; }
    PROPERTY void setFastPlay(bool fastPlay) { _fastPlay = fastPlay; }

    // ---- Automatic spins ----
    // Returns the number of automatic spins that an entry of the auto-spin menu offers. There are five entries; `index`
    // begins at 0.
    double getAutoSpinAmount(int index);
    PROPERTY double autoSpinsLeft() const { return _autoSpinsLeft; }
    PROPERTY void setAutoSpinsLeft(double count);
    bool isAutoSpinActive() const { return _autoSpinActive && _autoSpinsLeft > 0; }
    void stopAutoSpin();
    // Pauses the automatic spins, but keeps the number of spins left. resumeAutoSpin() requests the next spin.
    void pauseAutoSpin() { _autoSpinActive = false; }
    void resumeAutoSpin();
    void resumeAutoSpinIfNeeded();
    // Dispatched when setAutoSpinsLeft() starts or ends automatic spins, but not by stopAutoSpin(), pauseAutoSpin() or
    // resumeAutoSpin().
    PROPERTY Ref<Signal<>> autoSpinsActivationChanged() const { return _autoSpinsActivationChanged; }
    // Dispatched when the number of automatic spins left is set. Each login to a room creates a new signal.
    PROPERTY Ref<Signal<>> autoSpinsUpdated() const { return _autoSpinsUpdated; }

    INJECT Ref<UserPm> userPm;
    INJECT Ref<SlotRoomSignals> slotRoomSignals;
    INJECT_OPTIONAL Ref<XpPromotionPm> xpPromotionPm;
    INJECT Ref<SlotRoomTournamentPm> slotRoomTournamentPm;
    INJECT Function<void(Ref<Object>)> dispatchMessage;

private:
    void takeSpinMethod(Text name);
    void takeSpinProperties(Ref<List<Ref<SpinProperties>>> list);
    void resetControls();
    Ref<SlotMachineSpinRequestMessage> createSpinRequestMessage();
    void predictScore();
    void onBetChanged(double totalBet);
    void onLeveledUp();
    void updateMaxBetMode();
    void onSpinButtonInitRequest(Value clip);

    Ref<SlotRoom> _room;
    double _roomId = 0;
    Ref<RoomState> _roomState;
    Ref<SpinMethod> _spinMethod;
    Ref<List<Ref<PayTable>>> _payTables;
    Ref<PayTable> _payTable;
    Ref<List<Ref<BetLineGroup>>> _betLineGroups;
    Ref<List<Ref<BetLine>>> _defaultBetLines;
    Ref<Map<Text, Ref<ReelStripes>>> _reelStripes;
    Ref<Map<Text, Ref<SpinProperties>>> _spinProperties;
    Ref<List<Ref<ReelsSnapshotSize>>> _reelsSnapshotSizes;

    int _levelNumberBeforeSpin = 0, _levelNumberAfterSpin = 0;
    // The bet and the experience points that were counted for the current spin before the server has answered.
    double _unconfirmedBet = 0, _unconfirmedScore = 0;
    Ref<List<Ref<GameMetaFeature>>> _news = make<List<Ref<GameMetaFeature>>>();
    double _autoSpinsLeft = 0;
    bool _autoSpinActive = false, _fastPlay = false;
    // Whether the player has chosen the highest bet. If so, the bet rises when a new level allows a higher one.
    bool _maxBetMode = false;
    Ref<Signal<double>> _betChangedSignal = make<Signal<double>>();
    Ref<Signal<>> _autoSpinsActivationChanged = make<Signal<>>(), _autoSpinsUpdated = make<Signal<>>();
};
