// Tests that callbacks end with their owner, and that the collector finds every cycle.

#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/clock/Timers.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Stage.h"
#include "platform/loop/Loop.h"
#include "platform/tween/Tween.h"
#include "runtime/Retire.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "tests/Test.h"
#include "tests/client/starpak/SamplePackage.h"

#include <deque>
#include <random>

class TestMessage : public Object {
    CLASS()
};

class MissingBean : public Object {
    CLASS()
};

// Adds callbacks everywhere, and never removes them.
class CallbackOwner : public Object {
    CLASS()
public:
    // Each callback names this object as its owner, and that is what ends it later. The delays of
    // 150, and the tween of 0.15 seconds, are longer than one pass() of 100, so they are still
    // pending when a test destroys the context and would come due in the next pass.
    void subscribe(Ref<Signal<>> bell, Ref<Stage> stage)
    {
        bell->add(this, &CallbackOwner::hear);
        bell->addOnce(this, [this] { hear(); });
        stage->addEventListener("enterFrame", {this, &CallbackOwner::hear});
        Timers::the().setInterval({this, &CallbackOwner::hear}, 30);
        TimeoutHelper::invokeLater({this, &CallbackOwner::hear}, 150);
        Loop::the().add(Loop::FrameEnd, {this, &CallbackOwner::hear});
        Tween::to(this, 1000, {{"x", 1e6}});
        Tween::to(stage, 0.15, {{"alpha", 1}})->completed->add(this, &CallbackOwner::hear);
        auto steps = make<TaskSequence>();
        steps->appendDelay(150);
        steps->appendMethod({this, &CallbackOwner::hear});
        steps->execute();
    }
    void hear() { ++heard; }
    HANDLES virtual void onTestMessage(Ref<TestMessage>) { hear(); }

    // The contexts here hold no such bean; being optional, the field stays null and build()
    // succeeds.
    INJECT_OPTIONAL Ref<MissingBean> missing;
    INJECT_OPTIONAL Ref<TestMessage> message;
    Ref<RaraClip> clip;
    double x = 0;
    int heard = 0;
};

class ContextDestroyer : public CallbackOwner {
    CLASS()
public:
    // Destroys the context while it is still sending the message, so that handlers later in the
    // order are ended before their turn.
    void onTestMessage(Ref<TestMessage>) override { context->destroy(); }

    INJECT Ref<Context> context;
};

class BaseStart : public Object {
    CLASS()
public:
    virtual void open() {}
};

class OverriddenStart : public BaseStart {
    CLASS()
public:
    ON_INIT void open() override { ++opened; }
    int opened = 0;
};

struct Owners : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();
    Ref<Signal<>> bell = make<Signal<>>();
    Ref<Stage> stage = make<Stage>();

    // Rings the bell, enters a frame and lets a time of 100 go by, in which an interval of 30
    // falls due three times.
    void pass()
    {
        bell->dispatch();
        stage->enterFrame();
        clock->advance(100);
    }
};

TEST_F(Owners, ADestroyedContextFreesAllItsObjects)
{
    PackageWriter writer;
    writer.add(clipOf({showFrame(), showFrame()}, "Lamp"));
    auto pak = readWhole(writer, "lamp.starpak");
    RaraPakLibrary::registerLibrary(pak);
    int afterThird = 0;
    // Each visit builds up a context and takes it down again. The first ones may create objects
    // that last, so the count after the third is the measure; if one object per visit were left
    // over, it would be 97 higher at the end.
    for (int visit = 1; visit <= 100; ++visit) {
        {
            auto owner = make<CallbackOwner>();
            auto context = make<Context>();
            context->add(owner);
            context->build();
            owner->subscribe(bell, stage);
            owner->clip = RaraPakLibrary::createRaraClip("Lamp");
            owner->clip->addEventListener("enterFrame", {owner, &CallbackOwner::hear});
            stage->addChild(owner->clip);
            pass();
            // Shows that the callbacks did arrive; otherwise the unchanged count below would prove
            // nothing.
            ASSERT_GT(owner->heard, 5);

            owner->clip->removeFromParent();
            context->destroy();
            // The number heard covers the callbacks, and x covers the tween that would run for
            // 1000 seconds.
            auto before = std::pair(owner->heard, owner->x);
            pass();
            ASSERT_EQ(std::pair(owner->heard, owner->x), before);
        }
        turn([] { Lives::collectSoon(); });
        if (visit == 3)
            afterThird = Lives::count();
    }
    EXPECT_EQ(Lives::count(), afterThird);
}

TEST_F(Owners, CanAddCallbacksAgainAndKeepLastingOnes)
{
    auto owner = make<CallbackOwner>();
    // lasting() exempts this callback from endCallbacks(), so the timer still fires after the
    // dispatch.
    Timers::the().setTimeout({lasting(owner.get()), &CallbackOwner::hear}, 50);
    // This listener comes before the owner's and ends it, so the owner isn't called in the same
    // dispatch.
    bell->add(bell, [owner] { endCallbacks(owner.get()); });
    bell->add(owner, &CallbackOwner::hear);
    bell->dispatch();
    EXPECT_EQ(owner->heard, 0) << "it ended within the dispatch";
    clock->advance(100);
    EXPECT_EQ(owner->heard, 1);

    // The ending listener has to go, or it would end the new callback as well. The owner itself
    // can be used again.
    bell->removeAll();
    bell->add(owner, &CallbackOwner::hear);
    bell->dispatch();
    EXPECT_EQ(owner->heard, 2);
}

TEST_F(Owners, AContextInjectsObjectsStartsThemAndEndsTheirCallbacks)
{
    auto context = make<Context>();
    auto owner = make<CallbackOwner>();
    auto start = make<OverriddenStart>();
    auto message = make<TestMessage>();
    // The destroyer comes first so that its handler gets the message before the owner's, which
    // then must not be called.
    for (Ref<Object> bean : std::vector<Ref<Object>>{make<ContextDestroyer>(), owner, start, message})
        context->add(bean);
    context->build();
    EXPECT_FALSE(owner->missing);
    EXPECT_EQ(owner->message, message);
    EXPECT_EQ(start->opened, 1);
    context->send(message);
    EXPECT_EQ(owner->heard, 0);
}

// Has a field for each kind of place in which the collector must find a reference.
class ReferenceHolder : public Object {
    CLASS()
public:
    struct Shelf {
        int number;
        Ref<Object> thing;
    };
    void keep(Ref<Object>) {}

    Function<void()> callback;
    Shelf shelf;
    std::deque<Ref<Object>> queue;
    std::map<int, std::vector<Shelf>> shelves;
    std::unordered_map<Ref<Object>, int> byThing;
};

TEST_F(Owners, ACycleIsFoundInEveryKindOfField)
{
    // Each function hides a reference to the holder in one of its own fields. Where a callback
    // needs an owner, it gets a new object, so the cycle closes through the capture or argument
    // being tested.
    std::pair<const char*, void (*)(Ref<ReferenceHolder>)> places[] = {
        {"a lambda", [](Ref<ReferenceHolder> it) { it->callback = {make<TestMessage>(), [it] {}}; }},
        {"a function in a lambda",
            [](Ref<ReferenceHolder> it) {
                Function<void(Ref<Object>)> inner{it, &ReferenceHolder::keep};
                it->callback = {make<TestMessage>(), [inner] {}};
            }},
        {"a bound argument",
            [](Ref<ReferenceHolder> it) { it->callback = {make<ReferenceHolder>(), &ReferenceHolder::keep, it}; }},
        {"a struct", [](Ref<ReferenceHolder> it) { it->shelf = {1, it}; }},
        {"a deque", [](Ref<ReferenceHolder> it) { it->queue.push_back(it); }},
        {"structs in lists in a map", [](Ref<ReferenceHolder> it) { it->shelves[1].push_back({1, it}); }},
        {"a key",
            [](Ref<ReferenceHolder> it) {
                // The cycle takes a detour: the map holds the key, and the key's shelf holds the
                // map's owner.
                auto key = make<ReferenceHolder>();
                key->shelf.thing = it;
                it->byThing[key] = 1;
            }},
    };
    for (auto [place, hide] : places) {
        auto held = make<ReferenceHolder>();
        Weak<ReferenceHolder> known = held;
        hide(held);
        // While held still refers to the holder, a collection must leave its fields filled.
        turn([] { Lives::collectSoon(); });
        EXPECT_TRUE(
            held->callback || held->shelf.thing || held->queue.size() + held->shelves.size() + held->byThing.size())
            << "an object that is still used was freed: " << place;
        // Now the cycle alone keeps the holder. The weak reference tells whether it is gone
        // without keeping it.
        held = nullptr;
        turn([] { Lives::collectSoon(); });
        EXPECT_FALSE(known.get()) << place;
    }
}

class CountingHolder : public ReferenceHolder {
    CLASS()
public:
    explicit CountingHolder(Ref<Object> secret) : _secret(std::move(secret)) {}
    void count() { ++counted; }

    const Ref<Signal<>> signal = make<Signal<>>();
    int counted = 0;

private:
    Ref<Object> _secret;
};

TEST_F(Owners, ARetiredObjectHasNoCallbacksAndReleasesItsFields)
{
    std::vector<Weak<TestMessage>> objects;
    auto newObject = [&] {
        auto made = make<TestMessage>();
        objects.emplace_back(made);
        return made;
    };
    Ref<CountingHolder> holder;
    turn([&] {
        holder = make<CountingHolder>(newObject());
        holder->callback = {newObject(), [kept = newObject()] {}};
        holder->shelf.thing = newObject();
        holder->queue.push_back(newObject());
        holder->shelves[1].push_back({1, newObject()});
        bell->add(holder, &CountingHolder::count);
    });
    auto isAlive = [](auto& one) { return bool(one.get()); };
    EXPECT_TRUE(std::ranges::all_of(objects, isAlive));

    // An object may be destroyed twice.
    for (int times = 0; times < 2; ++times)
        turn([&] { retire(holder.get()); });
    bell->dispatch();
    EXPECT_EQ(holder->counted, 0);
    // The test still holds the holder, so its fields were emptied by retire() and not by its
    // destructor.
    EXPECT_TRUE(std::ranges::none_of(objects, isAlive));
    EXPECT_TRUE(holder->signal) << "others may still unsubscribe";
}

class FailingConstructor : public Object {
    CLASS()
public:
    // Hands out this before it throws. C++ runs no destructor for a class whose constructor
    // failed, so the holder, the signal and the timer would be left with references to freed
    // memory.
    FailingConstructor(Ref<ReferenceHolder> holder, Ref<Signal<>> bell)
    {
        holder->shelf.thing = this;
        bell->add(this, &FailingConstructor::ring);
        Timers::the().setTimeout({this, &FailingConstructor::ring}, 10);
        throw Error("the art is wrong");
    }
    void ring() { ADD_FAILURE() << "an object whose constructor has failed is called"; }
};

TEST_F(Owners, AFailingConstructorLeavesNoReferencesToFreedMemory)
{
    auto holder = make<ReferenceHolder>();
    turn([&] { EXPECT_THROW(make<FailingConstructor>(holder, bell), Error); });
    pass();
    EXPECT_FALSE(holder->shelf.thing);
}

// ---- Rows of a table ----

struct CabinetRow {
    const char* key;
    int reels;
};

class Cabinet : public Object {
    CLASS()
public:
    // The hook's name comes from the row: the key Plum gives CabinetPlum.spin, so rows of one C++
    // class have hooks of their own.
    UNLISTED explicit Cabinet(const CabinetRow& row) : reels(row.reels), _spinHook(Text("Cabinet") + row.key + ".spin")
    {
    }
    // notifyAspect() returns true when a listener halts the action. The data is passed as a
    // function so that it is built just when someone listens.
    bool spin(const std::function<Value()>& data) { return !notifyAspect(_spinHook, data); }

    int reels;

private:
    UNSEEN AspectHook _spinHook;
};

constexpr CabinetRow kCabinets[] = {{"Plum", 3}, {"Pear", 5}};

TEST(RowOfATable, HasAClassAndHooksWithItsOwnName)
{
    auto& plum = Class::ofRow<Cabinet>("com.orvanta.test", "CabinetPlum", kCabinets[0]);
    // The last argument makes the class of the first row the parent, though both share one C++
    // class.
    Class::ofRow<Cabinet>("com.orvanta.test", "CabinetPear", kCabinets[1], &plum);
    auto pear = as<Cabinet>(Class::named("com.orvanta.test::CabinetPear").newInstance());
    EXPECT_EQ(pear->getReflectedProperty("reels"), 5);
    EXPECT_EQ(pear->classOf().simpleName(), "CabinetPear");
    EXPECT_TRUE(pear->classOf().isA(plum) && plum.isA(Cabinet::record()) && !plum.isA(pear->classOf()));

    int built = 0;
    auto data = [&] { return Value(++built); };
    EXPECT_TRUE(pear->spin(data));
    EXPECT_EQ(built, 0) << "there is no listener";
    aspects::signalOf("CabinetPear.spin", true)->add(pear, [](Value point) {
        point.as<AspectJoinPoint>()->setHaltExecution(true);
    });
    EXPECT_FALSE(pear->spin(data));
    // The listener is on the Pear hook, so a Plum spins freely and builds no data.
    EXPECT_TRUE(as<Cabinet>(plum.newInstance())->spin(data));
    aspects::restart();
    EXPECT_TRUE(pear->spin(data));
    EXPECT_EQ(built, 1);
}

TEST(Hook, NamedEntriesKeepTemporaryTexts)
{
    // The function is called after this statement has ended, when the temporary Text is gone, so
    // it must keep the text itself.
    auto entries = named("text", Text("a temporary of some length ") + 1, "number", 2 + 3);
    [[maybe_unused]] Text other = Text("which may take its memory ") + 2;
    EXPECT_EQ(entries().as<Record>()->get("text"), "a temporary of some length 1");
    EXPECT_EQ(entries().as<Record>()->get("number"), 5);
}

TEST(List, SortsStablyAndAcceptsAnyComparator)
{
    auto mixed = [] {
        // 37 and 100 have no common factor, so i * 37 % 100 gives each number from 0 to 99 once,
        // out of order.
        auto list = make<List<int>>();
        for (int i = 0; i < 100; ++i)
            list->push(i * 37 % 100);
        return list;
    };
    auto items = [](const Ref<List<int>>& list) {
        std::vector<int> all;
        for (int item : list)
            all.push_back(item);
        return all;
    };
    auto byTens = items(mixed()), sorted = byTens;
    std::ranges::stable_sort(byTens, {}, [](int item) { return item / 10; });
    std::ranges::sort(sorted);

    auto list = mixed();
    // A number orders by its sign, while the bool of a < b further down says that a comes first.
    // Equal tens must keep their order, as in the stable sort above.
    list->sort([](int a, int b) { return a / 10 - b / 10; });
    EXPECT_EQ(items(list), byTens);

    std::mt19937 chance;
    // Random answers contradict each other, which std::sort doesn't allow; list->sort() must still
    // end with the same elements.
    for (int trial = 0; trial < 50; ++trial)
        list->sort([&](int, int) { return chance() % 3 != 0; });
    list->sort([](int a, int b) { return a < b; });
    EXPECT_EQ(items(list), sorted) << "a contradictory comparator loses no elements";

    list = mixed();
    int asked = 0;
    // The comparator throws at its 200th call, and the list must then be as it was before sorting.
    EXPECT_THROW(list->sort([&](int a, int b) { return ++asked < 200 ? a < b : throw Error("no"); }), Error);
    EXPECT_EQ(items(list), items(mixed()));
}

// ---- What scripts can override ----

class IRinger : public Interface {
    INTERFACE()
    virtual Text ring(Text) { return "ring"; }
};

class Bellhop : public Object, public virtual IRinger {
    CLASS(scriptable)
public:
    // Abstract here; the proxy class implements it by asking the script, which is why an object
    // can be made at all.
    virtual int carry(int, const Text&) = 0;
    virtual Text greet(Text name, bool loudly = true, int times = -1) { return name + (loudly ? "!" : ".") + times; }
};

class EagerScript : public Object, public virtual ScriptObject {
    CLASS()
public:
    Value invokeOverridingFunction(const Text& name, Values arguments) override
    {
        return name == "carry" ? arguments[0] : name == "ring" ? Value("dong") : Value::unknownMember();
    }
    Value invokeOverridingGetter(const Text&) override { return Value::unknownMember(); }
    bool invokeOverridingSetter(const Text&, const Value&) override { return false; }
    void setNativeBridge(Ref<ISvmNativeSuperClass>) override {}
};

static const Class& proxyOfBellhop();

TEST(NativePartOfAScript, OverridesWhatIsAbstractOrInheritedAndKeepsDefaultArguments)
{
    auto part = as<Bellhop>(proxyOfBellhop().newInstance());
    as<ISvmNativeSuperClass>(part)->___$_setNativeSuperClassInstance(make<EagerScript>());
    EXPECT_EQ(part->carry(7, "bags"), 7);
    EXPECT_EQ(part->ring(""), "dong");
    Value name = "Robin";
    // One argument leaves loudly at true and times at -1, so the native greet() appends an
    // exclamation mark and the number.
    EXPECT_EQ(part->callReflected("__svm_super_proxy__greet", {&name, 1}), "Robin!-1");
}

#include "tests/runtime/OwnersTest.classes.h"

const Class& proxyOfBellhop() { return Bellhop_SvmSuperClassProxy::record(); }
