/*
 * Checks how objects are destroyed, how errors are wrapped and logged, how one-time listeners end,
 * and how functions are bound to arguments. Popup is the shared probe: it counts destructions and
 * calls, and can be told to fail. The fixture sets the global environment, signals and log before
 * each test and resets the environment and log afterwards, because the environment decides whether
 * a failed destruction throws.
 */
#include "common/utils/DestroyUtils.h"
#include "OrvixEnvironment.h"
#include "common/CommonSignals.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ErrorUtils.h"
#include "common/utils/EventListenerHelper.h"
#include "common/utils/FunctionCaller.h"
#include "platform/display/Container.h"
#include "tests/Test.h"
#include "tests/platform/log/LineKeeper.h"

class Popup : public Object, public virtual Destroyable {
    CLASS()
public:
    void destroy() override
    {
        // Counted before the throw, so a failed attempt is counted too.
        ++destroyed;
        if (fails)
            throw Error("still open");
    }
    Text join(Value a, Value b, Value c) { return a.toText() + b.toText() + c.toText(); }
    // Takes the caller itself as its argument, to look at what the call was given.
    Value count(Ref<FunctionCaller> caller) { return caller->originalFunctionArgs()->size(); }
    void hear() { ++heard; }
    void hearEvent(Ref<Event> event) { last = event; }

    int destroyed = 0;
    bool fails = false;
    int heard = 0;
    Ref<Event> last;
};

struct Disposal : testing::Test {
    Ref<Popup> popup = make<Popup>();
    Ref<LineKeeper> keeper = make<LineKeeper>();

    void SetUp() override
    {
        OrvixEnvironment::current = OrvixEnvironment::Dev;
        CommonSignals::init();
        LogSetup::replace(LogLevel::Debug, {keeper});
    }
    void TearDown() override
    {
        OrvixEnvironment::current = nullptr;
        aspects::restart();
        LogSetup::replace(LogLevel::Off, {});
    }
    // Gives the message of the error that destroying the value throws, or a null text if nothing
    // is thrown.
    Text errorOf(Value value)
    {
        try {
            DestroyUtils::destroy(value);
        } catch (const Error& error) {
            return error.message();
        }
        return nullptr;
    }
};

TEST_F(Disposal, DestroysEveryKindOfObject)
{
    auto signal = make<Signal<>>();
    signal->add(popup, &Popup::hear);
    auto bytes = make<Bytes>("abc");
    auto room = make<Container>(), clip = make<Container>(), button = make<Container>();
    room->addChild(clip);
    clip->addChild(button);

    Ref<Popup> field = popup;
    // destroy returns an empty reference, so one assignment both destroys the object and clears
    // the field. The fixture still holds the popup, so its count can be read.
    field = DestroyUtils::destroy(field);
    EXPECT_FALSE(field);
    EXPECT_EQ(popup->destroyed, 1);
    // The signal loses its listener, the bytes are emptied, and the clip both leaves its parent
    // and drops its child. Null, 0, an empty text and NaN are passed over. None of the counts can
    // be negative, so a sum of 0 means that each is 0.
    DestroyUtils::destroyAll(arrayOf(signal, bytes, clip, nullptr, 0, "", NaN));
    EXPECT_EQ(signal->listenerCount() + bytes->size() + room->numChildren() + clip->numChildren(), 0);

    auto byName = make<Dictionary>();
    // One object under two names is destroyed once per name, which takes the count from 1 to 3.
    byName->set("popup", popup);
    byName->set("other", popup);
    DestroyUtils::destroyDictionaryValues(byName);
    EXPECT_TRUE(byName->isEmpty());
    EXPECT_EQ(popup->destroyed, 3);
}

TEST_F(Disposal, ReportsErrorsToDevelopersOnly)
{
    CommonSignals::notifyError->add(popup, &Popup::hear);
    popup->fails = true;
    Text unknown = errorOf(make<Array>());
    EXPECT_TRUE(unknown.startsWith("DestroyUtils doesn't know how to destroy object - ")) << unknown.view();
    EXPECT_EQ(popup->heard, 1);
    // The wrapped message names the object first and carries the cause's text after it.
    Text nested = errorOf(popup);
    EXPECT_TRUE(nested.startsWith("Could not destroy object - [class Popup]\n---")) << nested.view();
    EXPECT_TRUE(nested.contains("still open"));
    EXPECT_NE(keeper->lines.find("still open"), std::string::npos);
    // Must not throw even in Dev with a failing popup; an escaping error would fail the test.
    DestroyUtils::destroySafely(popup);

    OrvixEnvironment::current = OrvixEnvironment::Production;
    EXPECT_TRUE(errorOf(popup).isNull());
    EXPECT_TRUE(errorOf(make<Array>()).isNull());
}

TEST_F(Disposal, LogsWhatAnErrorSays)
{
    Log log{"Lobby"};
    Error error("no room");
    // Without a log nothing is written, so the expected output begins with the second call, whose
    // null message gives an empty line.
    ErrorUtils::logError(nullptr, "unheard", &error);
    ErrorUtils::logError(&log, nullptr);
    ErrorUtils::logError(&log, "Entering", &error);
    EXPECT_TRUE(keeper->lines.starts_with("ERROR Lobby: \nERROR Lobby: Entering\nMessage: no room\nStackTrace:\n"));

    aspects::signalOf("ErrorUtils.createNestedError", true)->add(popup, &Popup::hear);
    keeper->lines = "";
    EXPECT_STREQ(ErrorUtils::createNestedError("outer", error, false).cause()->what(), "no room");
    EXPECT_EQ(keeper->lines, "");
    EXPECT_EQ(popup->heard, 1);
}

TEST_F(Disposal, AListenerForOneEventIsCalledOnceOrTakenOff)
{
    auto clip = make<EventDispatcher>();
    EventListenerHelper::addOnce_(clip, "complete", {popup, &Popup::hear});
    make<EventListenerHelper>(clip, "complete", EventDispatcher::Listener{popup, &Popup::hearEvent})
        ->getReflectedProperty("addOnce")
        .to<Ref<Callable>>()
        ->call({});
    // Removed before any event, so two registrations of hear and two events add up to a single
    // call.
    EventListenerHelper::addOnce_(clip, "complete", {popup, &Popup::hear})->remove();
    for (int i = 0; i < 2; ++i)
        clip->dispatchEventWith("complete");
    EXPECT_EQ(popup->heard, 1);
    EXPECT_EQ(popup->last->type(), "complete");
}

TEST_F(Disposal, FunctionsAreBoundToTheirArguments)
{
    AnyFunction join = {popup, &Popup::join};
    auto call = [](Ref<Callable> function, Rest arguments) { return function->call(arguments).toText(); };
    // Bound arguments replace those of the call with create, but follow them with
    // createToReceiveParams: x and y come before a.
    EXPECT_EQ(call(FunctionCaller::create(join, {1, 2, 3}), {"ignored"}), "123");
    EXPECT_EQ(call(FunctionCaller::createToReceiveParams(join, {"a"}), {"x", "y"}), "xya");
    EXPECT_EQ(call(FunctionCaller::createToReceiveParams(join, {"a", "b", "c"}), {}), "abc");
    EXPECT_EQ(call(FunctionCaller::createWithCaller({popup, &Popup::count}), {"x"}), "5");
    EXPECT_EQ(FunctionCaller::callFunction(join, arrayOf(1, 2, 3, 4, 5, 6, 7, 8, 9)), Value("123"));
    // Nine arguments are accepted, with those beyond join's three dropped; with ten the result is
    // null.
    EXPECT_EQ(FunctionCaller::callFunction(join, arrayOf(1, 2, 3, 4, 5, 6, 7, 8, 9, 10)), Value(nullptr));
}

#include "tests/client/common/utils/DestroyUtilsTest.classes.h"
