/*
 * Handles a failed login in one of two ways. A message with the version marker is logged and
 * raises a signal; other errors go to the client error report, the player's event log and the
 * local log, and come back as text for the player.
 */
#include "LoginFailure.h"

#include "GameSignals.h"
#include "platform/clock/Clock.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/PlayerLoggingPm.h"

constexpr auto kVersionNotSupported = "###VERSION_NOT_SUPPORTED###";

Text reportLoginFailure(Log& logger, const OrvixRPCError& error, const Text& marker, const Text& event)
{
    if (error.errorMessage.orEmpty().find(kVersionNotSupported) != std::string_view::npos) {
        logger.error("Application Login Failed - Application Version is not supported");
        GameSignals::instance->applicationVersionNotSupported->dispatch();
        return nullptr;
    }
    Text text = marker + "_error=" + error.errorMessage;
    ClientActivityPm::staticLogClientError(text);
    // The decimal divisor keeps fractions of a second: 2500 ms become 2.5.
    PlayerLoggingPm::instance()->logEvent(
        "! " + event + " ! application up-time: " + Text::of(Clock::the().milliseconds() / 1000.) + " seconds",
        "application");
    logger.error("{0}", text);
    constexpr auto kGap = "\r\n\r\n";
    return "errorCode=" + error.errorCode + kGap + "errorMessage=" + error.errorMessage + kGap
        + "errorType=" + error.errorType->name() + kGap;
}
