/*
 * Keeps the jackpots that grow with time and shows them in clips. An init request gives a clip its
 * view, which listens for its program name while the clip is on the stage, and the names with
 * listeners decide what a poll asks for. The login sets the list and starts the polling. Poll
 * answers and single requests both go through updateJackpot(), which stores the jackpot and then
 * calls the listeners. Between updates the view computes the amount itself on a timer.
 */
#include "pm/TimeProgressiveJackpotPm.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/minigame/TimeProgressiveJackpot.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/GameTimer.h"
#include "ui/polling/DataPollingService.h"

static Ref<Signal<Value>> initRequests()
{
    return RaraClipSharedSignal::getSignal("TimeProgressiveJackpot.InitRequest");
}

void TimeProgressiveJackpotPm::init()
{
    // The handler for init requests is a static function that isn't tied to this instance, so it
    // has to be removed explicitly at a restart, before the next init() adds it again.
    ApplicationRestartHelper::onNextRestart(&TimeProgressiveJackpotPm::reset);
    GameSignals::instance->applicationLoginResponseArrived->addOnce(
        this, &TimeProgressiveJackpotPm::onApplicationLoginResponseArrived);
    initRequests()->add(&TimeProgressiveJackpotView::onInitRequest);
    instance = this;
}

void TimeProgressiveJackpotPm::reset() { initRequests()->remove(&TimeProgressiveJackpotView::onInitRequest); }

void TimeProgressiveJackpotPm::onApplicationLoginResponseArrived(Ref<ApplicationLoginResponse> response)
{
    Value sent = response->timeProgressiveJackpots();
    _jackpots = sent.isNull() ? nullptr : listOf<TimeProgressiveJackpot>(sent);
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_6_Seconds, this);
    DataPollingService::instance->responseArrivedSignal()->add(
        this, &TimeProgressiveJackpotPm::onPollingResponseArrived);
}

Ref<TimeProgressiveJackpot> TimeProgressiveJackpotPm::getJackpotByProgramName(Text programName) const
{
    return firstIn(_jackpots, [&](auto& jackpot) { return jackpot.programName == programName; });
}

void TimeProgressiveJackpotPm::updateJackpot(Ref<TimeProgressiveJackpot> jackpot)
{
    if (!jackpot)
        return;
    if (!_jackpots)
        _jackpots = make<List<Ref<TimeProgressiveJackpot>>>();
    // Entries are matched by id and keep their position: if ids 3 and 5 are held, a new 5 takes
    // the second place, while an 8 goes to the end.
    if (auto known = firstIn(_jackpots, [&](auto& other) { return other.id == jackpot->id; }))
        _jackpots[_jackpots->indexOf(known)] = jackpot;
    else
        _jackpots->push(jackpot);
    // Loops over a copy, because a listener may register or unregister during its call and so
    // change the original list.
    for (auto listener : listenersOf(jackpot->programName)->copy())
        listener(jackpot);
}

void TimeProgressiveJackpotPm::requestJackpotData(Text programName)
{
    // An answer without a jackpot is dropped by the null test in updateJackpot(). After a failure
    // nothing is repeated here, but a name with a listener is asked for again by the polls.
    make<OrvixRPC>(
        "timeProgressiveJackpotFacade", "requestJackpotData", make<GenericData>()->add("programName", programName))
        ->addCallback({this, [this](Value answer) { updateJackpot(answer.as<TimeProgressiveJackpot>()); }})
        ->ignoreErrors()
        ->call();
}

Ref<List<TimeProgressiveJackpotPm::Listener>> TimeProgressiveJackpotPm::listenersOf(Text programName)
{
    // Creates the list on first use, so callers can push to it or copy it without a null test.
    if (!_listeners->has(programName))
        _listeners->set(programName, make<List<Listener>>());
    return _listeners->get(programName);
}

void TimeProgressiveJackpotPm::unRegisterPolling(Text programName, Listener onUpdated)
{
    // Reads the map directly instead of using listenersOf(), which would create an entry for an
    // unknown name. A list that becomes empty stays in the map.
    if (auto listeners = _listeners->get(programName))
        listeners->remove(onUpdated);
}

Ref<BaseOrvixRPCObject> TimeProgressiveJackpotPm::createDataPollingRequest()
{
    auto names = make<List<Text>>();
    // A name can have an empty list, either because its listeners have left or because
    // updateJackpot() looked it up. If A has a listener and B has none, only A is requested, and
    // without any listeners there is no request at all.
    for (auto name : _listeners->keys())
        if (!_listeners->get(name)->isEmpty())
            names->push(name);
    return names->isEmpty() ? nullptr : make<TimeProgressiveJackpotRequest>(names);
}

void TimeProgressiveJackpotPm::onPollingResponseArrived(Ref<BaseOrvixRPCObject> response)
{
    // Answers of any other type become null in the cast and are ignored.
    if (auto answer = as<TimeProgressiveJackpotResponse>(response))
        for (auto& jackpot : presentIn(answer->jackpots))
            updateJackpot(jackpot);
}

// ---- On a clip ----

void TimeProgressiveJackpotView::onInitRequest(Value request)
{
    auto clip = request.as<RaraClip>();
    auto view = make<TimeProgressiveJackpotView>(clip);
    GuiUtils::putViewManager(clip, view);
    clip->addEventListener("addedToStage", {view, &TimeProgressiveJackpotView::start});
    clip->addEventListener("removedFromStage", {view, &TimeProgressiveJackpotView::stop});
    // A clip that is already on the stage has had its event before the listener was added, so the
    // view is started directly.
    if (clip->stage())
        view->start();
}

TimeProgressiveJackpotView::TimeProgressiveJackpotView(Ref<RaraClip> clip)
    : _clip(clip), _programName(clip->getClientProperty("programName").to<Text>()),
      _amount(TickupHelper::fish(clip, "jackpotAmountLabel"))
{
    // Hidden until show() receives a jackpot with a last winner.
    ContainerUtils::hideObject(clip, "lastWin");
}

void TimeProgressiveJackpotView::start()
{
    // Both onInitRequest() and the stage event can lead here. Only the first call passes until
    // stop() resets the flag, otherwise the listener would be registered twice.
    if (std::exchange(_isStarted, true))
        return;
    // Registered before the request below, so that its answer already finds the listener.
    TimeProgressiveJackpotPm::instance->registerPolling(_programName, {this, &TimeProgressiveJackpotView::show});
    GameTimer::instance()->application()->add(this, &TimeProgressiveJackpotView::count);
    if (auto known = TimeProgressiveJackpotPm::instance->getJackpotByProgramName(_programName))
        show(known);
    else
        TimeProgressiveJackpotPm::instance->requestJackpotData(_programName);
}

void TimeProgressiveJackpotView::stop()
{
    _isStarted = false;
    // Names the same object and method as start(), so that the listener registered there is the
    // one removed.
    TimeProgressiveJackpotPm::instance->unRegisterPolling(_programName, {this, &TimeProgressiveJackpotView::show});
    GameTimer::instance()->application()->remove(this, &TimeProgressiveJackpotView::count);
    if (_amount)
        _amount->clear();
}

void TimeProgressiveJackpotView::show(Ref<TimeProgressiveJackpot> jackpot)
{
    _jackpot = jackpot;
    if (auto lastWin = _clip->fishRaraClip("lastWin"); lastWin && jackpot->lastWinPlayer) {
        lastWin->setVisible(true);
        ContainerUtils::updateSmartTextFieldWithSingleParam(lastWin, "nameLabel", jackpot->lastWinPlayer->firstName);
        ContainerUtils::updateSmartTextFieldWithSingleParam(lastWin, "amountLabel", jackpot->lastWinAmount);
    }
    // Shows the new amount at once instead of waiting for the next tick of the timer.
    count();
}

// Lets the number count up to the value that the jackpot will have one second later.
void TimeProgressiveJackpotView::count()
{
    // The timer runs from start() on, so it can tick before the first jackpot has arrived.
    if (!_jackpot || !_amount)
        return;
    // Each call starts again from a freshly computed value, so delays of the timer don't add up.
    // With 1000 now and 1005 in one second, the label is set to 1000 and counts up to 1005.
    _amount->setValue(_jackpot->computeCurrentValue());
    _amount->tickup(_jackpot->computeValueIn(1), 1);
}
