/*
 * Sends client activities, log texts and analytics events to the server, and fills the numbered
 * places of an event. The logging functions run their work inside report(), which turns an
 * exception into a log entry, and their calls ignore errors, so a failed report doesn't stop the
 * caller. Analytics events go out one by one through RedshiftEventPm, or in lists through
 * BulkRedshiftEventSender, which collects them until a list is full or its timer runs out.
 */
#include "ApplicationRestartHelper.h"
#include "com/kelvark/CoreUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/log/Log.h"
#include "pm/BulkRedshiftEventSender.h"
#include "pm/ClientActivityPm.h"
#include "pm/PlayerLoggingPm.h"
#include "pm/RedshiftEventPm.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "ui/lobby/LobbyType.h"
#include "ui/rooms/SharedRoomManager.h"

// ---- The senders ----

// Whoever reports goes on, whatever happens here.
template <class Send> static void report(const Class& (*sender)(), const Text& failure, Send send)
{
    // This catches what is thrown while the request is built and started. Errors of the call
    // itself are left to ignoreErrors().
    try {
        send();
    } catch (const std::exception& error) {
        Log(sender).error(failure + Error::from(error).stackText());
    }
}

static void sendActivity(const char* method, Ref<OrvixRPCObject> request, bool isLogged = true)
{
    auto call = make<OrvixRPC>("clientActivityFacade", method, request);
    call->setIsRequestJsonPrintedToLog(isLogged);
    call->setAttemptTimeouts({60'000})->ignoreErrors()->call();
}

static void sendText(const char* method, const Text& message)
{
    report(ClientActivityPm::record, "Could not log",
        [&] { sendActivity(method, make<GenericData>()->add("message", message)); });
}

void ClientActivityPm::staticLogClientActivity(Ref<ClientActivity> clientActivity)
{
    report(record, "Could not log ", [&] {
        // The running time and the place are filled in here, over whatever the caller has set.
        clientActivity->applicationRunningTime = CoreUtils::getTimer2();
        // Rooms and lobbies share one field, and the sign tells them apart: room 3 gives 3, and
        // the lobby type with id 3 gives -3. Without a room or a lobby type it is 0.
        if (SharedRoomManager::isActive())
            clientActivity->roomOrLobbyId = SharedRoomManager::instance->roomId();
        else
            clientActivity->roomOrLobbyId = LobbyType::current ? -LobbyType::current->id() : 0;
        // This one has the id of the player's other account, which the log may not have.
        sendActivity("logClientActivity", clientActivity, clientActivity->activityType != "ConnectedToFacebook");
    });
}

void ClientActivityPm::staticLogClientError(Text message) { sendText("logClientError", message); }

void ClientActivityPm::writeToGameServerLogFile(Text message)
{
    sendText("writeToGameServerLogFile", "<Message>" + message + "</Message>");
}

void PlayerLoggingPm::logEvent(Text message, Text domain)
{
    report(record, "Could not send message " + message + " ", [&] {
        auto request = make<GenericData>()->add("message", message)->add("domain", domain);
        make<OrvixRPC>("userFacade", "logPlayerEvent", request)->ignoreErrors()->call();
    });
}

void RedshiftEventPm::logEvent(Ref<RedshiftEvent> redshiftEvent)
{
    report(record, "Could not send message " + (redshiftEvent ? redshiftEvent->eventName : Text()) + " ", [&] {
        if (redshiftEvent->userId == -1)
            redshiftEvent->userId = UserPm::instance->user->id;
        make<OrvixRPC>("redshiftEventFacade", "logEvent", redshiftEvent)->ignoreErrors()->call();
    });
}

Ref<BulkRedshiftEventSender> BulkRedshiftEventSender::instance()
{
    if (!_instance) {
        _instance = make<BulkRedshiftEventSender>();
        // Registered once for each instance. After a restart, the next call creates a fresh
        // sender.
        ApplicationRestartHelper::onNextRestart([] { _instance = nullptr; });
    }
    return _instance;
}

void BulkRedshiftEventSender::logEvent(Ref<RedshiftEvent> event)
{
    constexpr int kMostAtOnce = 50, kLongestWait = 5000;
    report(record, "Could not send message " + (event ? event->eventName : Text()) + " ", [&] {
        // Filled in when the event is queued, not when the list is sent, so it names the player of
        // that moment.
        if (event->userId == -1)
            event->userId = UserPm::instance->user->id;
        // The first event of a list starts the timer, and later ones don't restart it. A steady
        // stream of events therefore can't delay the list beyond kLongestWait.
        if (!_waiting) {
            _waiting = make<RedshiftEventList>();
            _timer = TimeoutHelper::invokeLater({this, &BulkRedshiftEventSender::flush}, kLongestWait);
        }
        _waiting->events->push(event);
        // Checked after the push, so the 50th event still goes out with its list.
        if (_waiting->events->size() >= kMostAtOnce)
            flush();
    });
}

void BulkRedshiftEventSender::flush()
{
    // Needed when a full list is sent early. Otherwise the old timer would go off later and cut
    // the next list short.
    TimeoutHelper::clearTimeoutById(_timer);
    // The list is detached before it is sent, so the next event starts a new list and a new timer.
    // With nothing waiting, no request is made.
    if (auto events = std::exchange(_waiting, nullptr))
        make<OrvixRPC>("redshiftEventFacade", "logEvents", events)->ignoreErrors()->call();
}

// ---- What they send ----

static constexpr int kEventPlaces = 10;

// The places are the members "string1", "string2" and so on.
static void putInPlace(Object& record, const char* kind, int place, const Value& value)
{
    // Values beyond the tenth place are dropped without an error.
    if (place >= 1 && place <= kEventPlaces)
        record.setReflectedProperty(Text(kind) + place, value);
}

Ref<RedshiftEvent> RedshiftEvent::logString(Text text)
{
    // The index is raised first, so it names the place used last: if it is 2, the text goes to
    // "string3". Strings and numbers are counted separately, and an eleventh string still raises
    // the index but isn't stored.
    putInPlace(*this, "string", ++stringIndex, text);
    return this;
}

Ref<RedshiftEvent> RedshiftEvent::logNumber(double number)
{
    putInPlace(*this, "number", ++numberIndex, number);
    return this;
}

Ref<RedshiftEvent> RedshiftEvent::logLongString(Text text)
{
    longString = std::move(text);
    return this;
}

Ref<RedshiftEvent> RedshiftEvent::logCoins(double amount)
{
    coins = amount;
    return this;
}

void RedshiftEvent::logStrings(Rest texts)
{
    // Writes all ten places from the first, over earlier logString() values, and leaves
    // stringIndex as it is.
    for (int i = 0; i < kEventPlaces; ++i)
        putInPlace(*this, "string", i + 1, texts->valueAt(i));
}

void RedshiftEvent::logNumbers(Rest numbers)
{
    for (int i = 0; i < kEventPlaces; ++i)
        putInPlace(*this, "number", i + 1, i < numbers->size() ? numbers->valueAt(i) : Value(0));
}
