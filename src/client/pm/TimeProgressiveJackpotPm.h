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

// The jackpots that grow with the clock. Only those that somebody has registered for are polled.
class TimeProgressiveJackpotPm : public AbstractPollingDataRequestProvider {
    CLASS()
public:
    using Listener = Function<void(Ref<TimeProgressiveJackpot>)>;

    static inline Ref<TimeProgressiveJackpotPm> instance;
    void init();
    // At a restart.
    static void reset();
    void onApplicationLoginResponseArrived(Ref<ApplicationLoginResponse> response);

    // May be null.
    PROPERTY Ref<List<Ref<TimeProgressiveJackpot>>> jackpots() const { return _jackpots; }
    // The first; null when there is none.
    Ref<TimeProgressiveJackpot> getJackpotByProgramName(Text programName) const;
    // In the place of the one with its id; who has registered for its name is told.
    void updateJackpot(Ref<TimeProgressiveJackpot> jackpot);
    // Once, beside the polls.
    void requestJackpotData(Text programName);

    // Who registers twice is told twice.
    void registerPolling(Text programName, Listener onUpdated) { listenersOf(programName)->push(onUpdated); }
    void unRegisterPolling(Text programName, Listener onUpdated);
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    void onPollingResponseArrived(Ref<BaseOrvixRPCObject> response);

private:
    Ref<List<Listener>> listenersOf(Text programName);

    Ref<List<Ref<TimeProgressiveJackpot>>> _jackpots;
    const Ref<Map<Text, Ref<List<Listener>>>> _listeners = make<Map<Text, Ref<List<Listener>>>>();
};

// Counts such a jackpot in the "jackpotAmountLabel" of a clip with the label "@TimeProgressiveJackpot=name", as long as
// that is on the stage. Its "lastWin", with a "nameLabel" and an "amountLabel", is seen once somebody has won.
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
