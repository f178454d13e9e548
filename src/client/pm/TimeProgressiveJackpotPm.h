#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "ui/polling/AbstractPollingDataRequestProvider.h"

class ApplicationLoginResponse;
class RaraClip;
class TickupHelper;
class TimeProgressiveJackpot;

class TimeProgressiveJackpotRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit TimeProgressiveJackpotRequest(Ref<List<Text>> programNames = nullptr)
        : programNames(std::move(programNames))
    {
    }

    SENT Ref<List<Text>> programNames;
};

class TimeProgressiveJackpotResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<TimeProgressiveJackpot>>> jackpots;
};

// The jackpots that grow with time. The server is only polled for those with a registered listener.
class TimeProgressiveJackpotPm : public AbstractPollingDataRequestProvider {
    CLASS()
public:
    using Listener = Function<void(Ref<TimeProgressiveJackpot>)>;

    static inline Ref<TimeProgressiveJackpotPm> instance;
    void init();
    // Clips that are created later no longer show jackpots. Called at a restart, before a new model takes over.
    static void reset();
    void onApplicationLoginResponseArrived(Ref<ApplicationLoginResponse> response);

    // The jackpots that the server has sent, or null if it has sent none.
    PROPERTY Ref<List<Ref<TimeProgressiveJackpot>>> jackpots() const { return _jackpots; }
    // Returns the first jackpot with this name, or null if there is none.
    Ref<TimeProgressiveJackpot> getJackpotByProgramName(Text programName) const;
    // Replaces the jackpot with the same id or, if there is none, adds it. Calls the listeners that are registered for
    // its name.
    void updateJackpot(Ref<TimeProgressiveJackpot> jackpot);
    // Asks the server once for the jackpot with this name, independently of the polls.
    void requestJackpotData(Text programName);

    // Polls the jackpot with this name, and calls the listener after each update. A listener that is registered twice
    // is called twice.
    void registerPolling(Text programName, Listener onUpdated) { listenersOf(programName)->push(onUpdated); }
    void unRegisterPolling(Text programName, Listener onUpdated);
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    void onPollingResponseArrived(Ref<BaseOrvixRPCObject> response);

private:
    Ref<List<Listener>> listenersOf(Text programName);

    Ref<List<Ref<TimeProgressiveJackpot>>> _jackpots;
    const Ref<Map<Text, Ref<List<Listener>>>> _listeners = make<Map<Text, Ref<List<Listener>>>>();
};

// Shows a jackpot that grows with time in a clip with the label "@TimeProgressiveJackpot=name", while the clip is on
// the stage. The amount is in its text field "jackpotAmountLabel". Its child "lastWin", with the text fields
// "nameLabel" and "amountLabel", is visible once somebody has won.
class TimeProgressiveJackpotView : public Object {
    CLASS()
public:
    static void onInitRequest(Value clip);
    explicit TimeProgressiveJackpotView(Ref<RaraClip> clip);

private:
    void start();
    void stop();
    void show(Ref<TimeProgressiveJackpot> jackpot);
    void count();

    const Ref<RaraClip> _clip;
    const Text _programName;
    const Ref<TickupHelper> _amount;
    Ref<TimeProgressiveJackpot> _jackpot;
    bool _isStarted = false;
};
