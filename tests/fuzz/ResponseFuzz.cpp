#include "tests/fuzz/Fuzz.h"

#include "common/logging/DefaultLogFormatter.h"
#include "data/app/ApplicationDeployment.h"
#include "data/app/ApplicationLoginStaticData.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/log/LogWatcher.h"
#include "rpc/OrvixRPC.h"
#include "rpc/OrvixRPCResponse.h"
#include "services/rpc/OrvixDtoLibraries.h"

static void launch()
{
    ManualClock::install();
    Application::install(make<ManualApplication>());
    OrvixDtoLibrary_Shared::init();
    OrvixDtoLibrary_Slots::init();
    OrvixDtoLibrary_Mobile::init();
    OrvixDtoLibrary_Module::init();
    // Format all lines as for the log file, but don't write them.
    LogSetup::replace(LogLevel::Debug, {});
    logWatcher() = [](LogLevel level, const Text& line) { make<DefaultLogFormatter>()->format(level, line, "Fuzz"); };
}

// Reads a file to which the answer to the login refers. These files are JSON, too.
template <class Read> static void readFile(const Text& text, Read&& read)
{
    try {
        read(JSONObject::fromString(text));
    } catch (const Error&) {
    }
}

// Whatever the server answers, the result must be data or an error.
void fuzzResponse(std::span<const uint8_t> data)
{
    static const bool isLaunched = (launch(), true);
    (void)isLaunched;
    Text text = std::string_view(reinterpret_cast<const char*>(data.data()), data.size());
    turn([&] {
        if (text.contains("\"success\"")) {
            auto call = make<OrvixRPC>("facade", "method");
            OrvixRPC::parseResponseJSON(call, text, true);
            call->dispose();
            return;
        }
        readFile(text, [](auto json) { make<ApplicationLoginStaticData>()->fromJSONObject(json); });
        readFile(text, [](auto json) { make<ApplicationDeployment>()->parse(json); });
    });
}

FUZZ(fuzzResponse)
