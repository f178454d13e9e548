/*
 * Checks when objects are freed and how errors are reported. An object without references lives on
 * until the turn ends or freeUnheld() is called, while unused objects that refer to each other
 * stay until collectCycles() finds them. Nodes count their destruction through a pointer, so a
 * test can tell the two steps apart.
 */
#include "tests/Test.h"

class Node : public Object {
    CLASS()
public:
    explicit Node(int* gone = nullptr) : gone(gone) {}
    ~Node() override
    {
        if (gone)
            ++*gone;
    }
    void letGoOf(Ref<Node>& holder)
    {
        // This may drop the last reference to the object whose method is running.
        holder = nullptr;
        EXPECT_EQ(value, 7) << "the object must exist until the call has ended";
    }

    int value = 7;
    int* gone;
    Ref<Node> next;
    Ref<Array> others = make<Array>();
    Function<void()> callback;
};

TEST(Object, IsFreedAtTheEndOfTheTurnThatReleasedIt)
{
    int gone = 0;
    turn([&] {
        auto holder = make<Node>(&gone);
        holder->letGoOf(holder);
        EXPECT_EQ(gone, 0);
    });
}

TEST(Object, AnUnusedCycleIsCollectedAndAUsedOneIsKept)
{
    int dead = 0, kept = 0, captured = 0;
    // a refers to b, and b refers to a twice: in its list and as the owner of its callback.
    auto cycle = [](int* gone) {
        auto a = make<Node>(gone), b = make<Node>(gone);
        a->next = b;
        b->others->push(a);
        b->callback = {a, [] {}};
        return a;
    };
    cycle(&dead);
    // Holding b alone keeps both, as a can be reached from it.
    auto held = cycle(&kept)->next;
    {
        // This cycle contains an object that a lambda has captured.
        auto node = make<Node>(&captured);
        node->callback = {make<Node>(), [node] { (void)node; }};
    }
    Lives::freeUnheld();
    EXPECT_EQ(dead, 0);
    Lives::collectCycles();
    Lives::freeUnheld();
    EXPECT_EQ(dead, 2);
    EXPECT_EQ(kept, 0);
    EXPECT_EQ(captured, 1);
    EXPECT_EQ(held->others->size(), 1);
    // With both ways from b to a cut, nothing refers to a; freeing it lets go of b too, so no
    // collector is needed.
    held->others->clear();
    held->callback = nullptr;
    held = nullptr;
    Lives::freeUnheld();
    EXPECT_EQ(kept, 2);
}

TEST(Object, UsingANullReferenceIsAnErrorThatNamesTheClass)
{
    Ref<Node> none;
    try {
        none->value = 1;
        FAIL();
    } catch (const NullError& error) {
        EXPECT_TRUE(error.message().contains("Node")) << error.what();
        EXPECT_TRUE(error.stackText().contains("ObjectTest") || error.stackText().contains("Object_"))
            << error.stackText().chars();
    }
    EXPECT_THROW(Text().length(), NullError);
    EXPECT_THROW(Function<void()>()(), NullError);
}

TEST(Object, AWeakReferenceEndsWithItsObject)
{
    auto node = make<Node>();
    Weak<Node> weak = node;
    EXPECT_EQ(weak.get(), node);
    node = nullptr;
    // The weak reference is empty as soon as the last reference goes, before the memory is freed.
    EXPECT_FALSE(weak.get());
    Lives::freeUnheld();
    EXPECT_FALSE(weak.get());
}

TEST(Turn, AnErrorEndsItsCallbackAndIsReportedOnce)
{
    Text heard;
    auto hear =
        Function<void(Error)>(make<Node>(), [&heard](Error error) { heard = heard.orEmpty() + error.message(); });
    uncaughtErrors()->add(hear);
    turn([] { throw Error("first"); });
    // Standard exceptions are reported through the same signal.
    turn([] { throw std::out_of_range("second"); });
    uncaughtErrors()->remove(hear);
    EXPECT_EQ(heard, "firstsecond");
}

#include "tests/runtime/ObjectTest.classes.h"
