/*
 * Checks whom a signal calls when its listeners change, throw or dispatch again in the middle of a
 * dispatch. A listener appends its letter to a log shared with the test, so the final text shows
 * who was called, how often and in which order. The fixture gives a the signal and b to work on,
 * and a test chooses the method with which a listens. The last two tests look at the function
 * objects themselves: dropped parameters, conversion and equality.
 */
#include "tests/Test.h"

class Listener : public Object {
    CLASS()
public:
    explicit Listener(std::string* log, char name) : log(log), name(name) {}

    void hear(int) { *log += name; }
    void hearNothing() { *log += name; }
    void removeOther(int) { hear(0), signal->remove(other, &Listener::hear); }
    // Also gives up its own reference, so `signal` must be set again before this listener can use
    // it.
    void dropAll(int) { hear(0), signal->removeAll(), signal = nullptr; }
    void addOther(int) { hear(0), signal->add(other, &Listener::hear); }
    void dispatchAgain(int depth)
    {
        hear(0);
        if (depth > 0)
            signal->dispatch(depth - 1);
    }
    void fail(int) { throw Error("no"); }

    std::string* log;
    char name;
    Ref<Listener> other;
    Ref<Signal<int>> signal;
};

struct Signals : testing::Test {
    std::string log;
    Ref<Signal<int>> signal = make<Signal<int>>();
    Ref<Listener> a = make<Listener>(&log, 'a'), b = make<Listener>(&log, 'b');

    void SetUp() override
    {
        a->signal = signal;
        a->other = b;
    }
    // The signal can have a as a listener while a refers to the signal. This cuts the circle.
    void TearDown() override { a->signal = nullptr; }
};

// For removeOther, b still hears the dispatch in which a removes it ("ab"), but not the next one
// ("a").
TEST_F(Signals, ADispatchCallsTheListenersThatExistAtItsStart)
{
    struct {
        void (Listener::*first)(int);
        const char* now;
        const char* next;
    } cases[] = {
        {&Listener::hear, "ab", "ab"},
        {&Listener::removeOther, "ab", "a"},
        {&Listener::dropAll, "ab", ""},
    };
    for (auto& [first, now, next] : cases) {
        signal->removeAll();
        a->signal = signal;
        signal->add(a, first);
        signal->add(b, &Listener::hear);
        log = "";
        signal->dispatch(0);
        EXPECT_EQ(log, now);
        log = "";
        signal->dispatch(0);
        EXPECT_EQ(log, next);
    }
    // b is added after the first dispatch has started and misses it. The log isn't cleared in
    // between, so "a" and then "ab" make "aab".
    signal->removeAll();
    a->signal = signal;
    signal->add(a, &Listener::addOther);
    log = "";
    signal->dispatch(0);
    EXPECT_EQ(log, "a");
    signal->dispatch(0);
    EXPECT_EQ(log, "aab");
}

// A listener is identified by its object and method together: the second a/hear changes nothing,
// and removing b/hear, which was never added, does no harm.
TEST_F(Signals, TheSameListenerCountsOnce)
{
    signal->add(a, &Listener::hear);
    signal->add(a, &Listener::hear);
    signal->add(a, &Listener::hearNothing);
    signal->remove(b, &Listener::hear);
    EXPECT_EQ(signal->listenerCount(), 2);
    // Scripts find the function "hear" by its name. The signal must recognize it as the same listener.
    signal->remove(a->getReflectedProperty("hear").to<Ref<Callable>>());
    EXPECT_EQ(signal->listenerCount(), 1);
}

// a logs and dispatches again. The inner dispatch finds only b, then the outer one goes on to b:
// "a", "b", "b".
TEST_F(Signals, AOneTimeListenerIsRemovedBeforeItRuns)
{
    signal->addOnce(a, &Listener::dispatchAgain);
    signal->add(b, &Listener::hear);
    signal->dispatch(1);
    EXPECT_EQ(log, "abb");
}

TEST_F(Signals, NestedDispatchesRunToTheirEndFirst)
{
    signal->add(a, &Listener::dispatchAgain);
    signal->addOnce(b, &Listener::hear);
    // Depths 2, 1 and 0 each log "a" before b gets its turn. The outer dispatches then skip b,
    // because it has already run.
    signal->dispatch(2);
    EXPECT_EQ(log, "aaab") << "the one-time listener only runs in the innermost dispatch";

    signal->removeAll();
    log = "";
    signal->addOnce(a, &Listener::dispatchAgain);
    signal->dispatch(2);
    EXPECT_EQ(log, "a") << "the same holds for a single listener";
}

TEST_F(Signals, AnErrorEndsTheDispatchAndReachesTheCaller)
{
    signal->add(a, &Listener::fail);
    signal->add(b, &Listener::hear);
    EXPECT_THROW(signal->dispatch(0), Error);
    EXPECT_EQ(log, "");
    signal->remove(a, &Listener::fail);
    signal->dispatch(0);
    EXPECT_EQ(log, "b");
}

// Here an error goes to uncaughtErrors() instead of the caller, and the next listener still runs.
TEST_F(Signals, InTurnsOneFailingListenerDoesNotStopTheOthers)
{
    int reported = 0;
    Function<void()> count{a, [&] { ++reported; }};
    uncaughtErrors()->add(count);
    signal->add(a, &Listener::fail);
    signal->addOnce(b, &Listener::fail);
    signal->add(b, &Listener::hear);
    signal->dispatchInTurns(0);
    EXPECT_EQ(log, "b");
    EXPECT_EQ(reported, 2);

    signal->removeAll();
    signal->add(b, &Listener::fail);
    signal->dispatchInTurns(0);
    EXPECT_EQ(reported, 3) << "the error of a single listener is reported, too";

    signal->removeAll();
    // The log still holds "b" from above. Removing all listeners doesn't keep b from this
    // dispatch, which adds "ab".
    signal->add(a, &Listener::dropAll);
    signal->add(b, &Listener::hear);
    signal->dispatchInTurns(0);
    EXPECT_EQ(log, "bab");
    // The function refers to the local `reported`, so it must not stay registered after this test.
    uncaughtErrors()->remove(count);
}

TEST_F(Signals, OneSignalListensToAnother)
{
    auto further = make<Signal<int>>();
    further->add(b, &Listener::hear);
    signal->add(further, &Signal<int>::dispatch);
    signal->dispatch(3);
    EXPECT_EQ(log, "b");
}

// The lambda takes one of the two parameters, so the 4 is dropped. A call through Value also
// converts "5" to 5.
TEST(Function, PassesOnlyTheParametersThatAreDeclared)
{
    auto sum = Function<int(int, int)>([](int x) { return x; });
    EXPECT_EQ(sum.parameterCount(), 1);
    EXPECT_EQ(sum(3, 4), 3);
    auto value = Value(sum);
    const Value arguments[] = {"5", 1};
    EXPECT_EQ(value.as<Callable>()->call(arguments).toInt(), 5);
    EXPECT_EQ((value.to<Function<int(int, int)>>()), sum);
}

TEST_F(Signals, RemoveAListenerThatIsGivenInAnotherForm)
{
    AnyFunction hear = {a, &Listener::hearNothing};
    signal->add(Ref<Callable>(hear));
    signal->add(b, &Listener::hear);
    // A newly made function equals the added one, because both name the same object and method.
    signal->remove(AnyFunction(a, &Listener::hearNothing));
    signal->dispatch(0);
    EXPECT_EQ(log, "b");
    const Value tooMany[] = {1, 2, 3};
    hear(tooMany);
    EXPECT_EQ(log, "ba");
    EXPECT_THROW(AnyFunction()(), NullError);
}

#include "tests/runtime/SignalTest.classes.h"
