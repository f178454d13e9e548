/*
 * Turns the timeout texts from the server into numbers and keeps them in one shared object. Until
 * init() runs, that object holds the defaults; each init() replaces all four values.
 */
#include "rpc/OrvixRpcConfiguration.h"

#include "OrvixEnvironment.h"

Ref<OrvixRpcConfiguration> OrvixRpcConfiguration::instance()
{
    static const auto& instance = *new Ref(make<OrvixRpcConfiguration>());
    return instance;
}

// Skips pieces that can't be read, so "5000,x,8000" gives 5000 and 8000. The defaults are used
// only if nothing is left, so the list is never empty.
static Ref<List<int>> parseAttempts(const Text& text)
{
    auto attempts = make<List<int>>();
    if (text)
        for (auto& piece : text.split(","))
            if (double timeout = leadingInteger(piece.view()); !std::isnan(timeout))
                attempts->push(toInt32(timeout));
    return attempts->isEmpty() ? OrvixRpcConfiguration::DEFAULT_TIMEOUTS() : attempts;
}

static int parseDelay(const Text& text)
{
    double delay = leadingNumber(text.orEmpty());
    return std::isnan(delay) ? OrvixRpcConfiguration::DEFAULT_RECONNECTING_TIMEOUT : toInt32(delay);
}

void OrvixRpcConfiguration::init(Text defaultOperationsTimeouts, Text spinRequestsTimeouts,
    Text defaultReconnectingMessageTimeout, Text spinReconnectingMessageTimeout)
{
    // Wait longer for a local server, because a developer may have stopped it in the debugger.
    bool local = OrvixEnvironment::current == OrvixEnvironment::LocalDev;
    // These are texts so that they go through the same parsers as the server's values.
    Text hour = "3600000", never = "-1";
    _defaultAttempts = parseAttempts(local ? hour : defaultOperationsTimeouts);
    _spinAttempts = parseAttempts(local ? hour : spinRequestsTimeouts);
    _defaultReconnecting = parseDelay(local ? never : defaultReconnectingMessageTimeout);
    _spinReconnecting = parseDelay(local ? never : spinReconnectingMessageTimeout);
}
