#pragma once

#include "common/gui/Destroyable.h"

class BetLine;
class BetLineGroup;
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

// What is known of the machine and of the player's game at it. It places the bets, asks the server for spins, and
// counts the automatic ones. What is asked for by a name that the machine does not have is null.
class SlotMachinePm : public Object, public virtual Destroyable {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotMachinePm> instance;

    ON_INIT void init();
    ON_DESTROY void destroy() override;
    HANDLES_IN_ORDER(0) void onRoomLoginResponseMessage(Ref<SlotRoomLoginResponse> response);
    // After the player's model.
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
    // An answer of the server may replace all of them, also by none.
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
    // Not in a contest.
    void changeToMaxBet();
    void changeBetToFitUserBalance();
    bool isBetPossible();
    // With the new total bet.
    PROPERTY Ref<Signal<double>> betChangedSignal() const { return _betChangedSignal; }

    // ---- The spin ----
    PROPERTY Ref<RoomState> roomState() const { return _roomState; }
    bool isRespinRequiredByCurrentRoomState();
    // Takes it from the balance before the server does; not in a contest.
    void placeBet();
    void sendSpinRequest(bool newSpinSession, bool freeSpins = false);
    // For a spin that the server has refused: the bet, and the experience that it was to bring, are taken back.
    void takeBackSpin();
    PROPERTY int levelNumberBeforeSpin() const { return _levelNumberBeforeSpin; }
    PROPERTY int levelNumberAfterSpin() const { return _levelNumberAfterSpin; }
    bool isLevelAdvancedOnLastSpin() const { return _levelNumberBeforeSpin != _levelNumberAfterSpin; }
    // Whether the reels go by the "Fast" properties.
    PROPERTY bool fastPlay() const { return _fastPlay; }
    PROPERTY void setFastPlay(bool fastPlay) { _fastPlay = fastPlay; }

    // ---- Automatic spins ----
    // The five that the menu offers, from 0.
    double getAutoSpinAmount(int index);
    PROPERTY double autoSpinsLeft() const { return _autoSpinsLeft; }
    PROPERTY void setAutoSpinsLeft(double count);
    bool isAutoSpinActive() const { return _autoSpinActive && _autoSpinsLeft > 0; }
    void stopAutoSpin();
    // The count is kept. Resuming asks for the next spin.
    void pauseAutoSpin() { _autoSpinActive = false; }
    void resumeAutoSpin();
    void resumeAutoSpinIfNeeded();
    // Only setting the count tells of this; stopping, pausing and resuming don't.
    PROPERTY Ref<Signal<>> autoSpinsActivationChanged() const { return _autoSpinsActivationChanged; }
    // A new one from the room's login on.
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
    // What was booked ahead for the spin that the server has not answered yet.
    double _unconfirmedBet = 0, _unconfirmedScore = 0;
    double _autoSpinsLeft = 0;
    bool _autoSpinActive = false, _fastPlay = false;
    // The player bets the most that the level allows, and goes on doing so on the next.
    bool _maxBetMode = false;
    Ref<Signal<double>> _betChangedSignal = make<Signal<double>>();
    Ref<Signal<>> _autoSpinsActivationChanged = make<Signal<>>(), _autoSpinsUpdated = make<Signal<>>();
};
