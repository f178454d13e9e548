/*
 * Checks the tree of display objects: the order of children, the events on entering, leaving and
 * each frame, and the mathematics of positions and sizes. The fixture's named containers write
 * their events to a shared log. `heard` returns and empties that log, so an expectation covers
 * what happened since the last call, and tests call it once after their set-up to drop the first
 * events.
 */
#include "platform/display/Image.h"
#include "platform/display/Stage.h"
#include "tests/Test.h"

// A stage with objects that log their events, each as "name:event".
struct DisplayTree : testing::Test {
    Ref<Stage> stage = make<Stage>();
    Ref<List<Text>> log = make<List<Text>>();

    void listen(Ref<DisplayObject> object, std::initializer_list<const char*> types)
    {
        for (const char* type : types)
            object->addEventListener(
                type, {log, [log = log](Ref<Event> event) {
                           log->push(as<DisplayObject>(event->currentTarget())->name() + ":" + event->type());
                       }});
    }
    Ref<Container> container(Text name, Ref<Container> parent = nullptr)
    {
        auto container = make<Container>();
        container->setName(name);
        // The listeners are added before the container gets its parent, so that the events of
        // joining the stage are logged too.
        listen(container, {"addedToStage", "removedFromStage", "enterFrame"});
        if (parent)
            parent->addChild(container);
        return container;
    }
    Text heard()
    {
        Text all = "";
        for (auto entry : log)
            all += (all.isEmpty() ? "" : " ") + entry;
        log->clear();
        return all;
    }
};

static Text namesIn(const Ref<Container>& container)
{
    Text names = "";
    for (auto& child : container->children())
        names += child->name();
    return names;
}

TEST_F(DisplayTree, AnIndexRefersToTheOrderBeforeTheMove)
{
    // Indexes count with the child still in its old place. Moving a to 1 means below b, where it
    // already is, and moving d to 1 puts it between a and b. Indexes outside of the list are taken
    // as its nearest end.
    struct {
        const char* child;
        int index;
        Text order;
    } cases[] = {
        {"a", 2, "bacd"}, // The object at index 2 is c, so a moves to the place below c.
        {"a", 0, "abcd"},
        {"a", 1, "abcd"},
        {"d", 1, "adbc"},
        {"b", 4, "acdb"},
        {"b", 99, "acdb"},
        {"c", -1, "cabd"},
    };
    for (auto& [child, index, order] : cases) {
        // Each case starts from abcd again, so moves don't add up.
        auto parent = make<Container>();
        for (const char* name : {"a", "b", "c", "d"})
            container(name, parent);
        parent->addChildAt(parent->getChildByName(child), index);
        EXPECT_EQ(namesIn(parent), order) << child << " to " << index;
    }
    auto a = container("a"), b = container("b", a);
    // b is already inside of a, so this would make a circle.
    EXPECT_THROW(b->addChild(a), Error);
    EXPECT_THROW(a->getChildAt(1), RangeError);
}

TEST_F(DisplayTree, ObjectsAreNotifiedOnceWhenTheyEnterOrLeaveTheStage)
{
    auto left = container("left", stage), right = container("right", stage);
    auto outer = container("outer"), inner = container("inner", outer);
    heard();
    left->addChild(outer);
    EXPECT_EQ(heard(), "outer:addedToStage inner:addedToStage");
    right->addChild(outer);
    EXPECT_EQ(heard(), "") << "a move within the stage";
    stage->removeChild(right);
    EXPECT_EQ(heard(), "right:removedFromStage outer:removedFromStage inner:removedFromStage");
    EXPECT_EQ(inner->stage(), nullptr);

    // A listener removes another object while the objects are being notified.
    outer->addEventListener("addedToStage", {outer, [&](Ref<Event>) { outer->removeChild(inner); }});
    // `outer` is notified first and its listener takes `inner` out, so `inner` gets neither an
    // added nor a removed event.
    stage->addChild(outer);
    EXPECT_EQ(heard(), "outer:addedToStage");
    // The error of a listener is reported, and the others are still notified.
    int reported = 0;
    uncaughtErrors()->addOnce(log, [&](Error) { ++reported; });
    // Made without the helper, so the log just shows whether `inner` was reached after the error.
    auto failing = make<Container>();
    failing->addEventListener("addedToStage", {log, [](Ref<Event>) { throw Error("no texture"); }});
    failing->addChild(inner);
    stage->addChild(failing);
    EXPECT_EQ(heard(), "inner:addedToStage");
    EXPECT_EQ(reported, 1);
}

TEST_F(DisplayTree, FramesReachParentsBeforeTheirChildren)
{
    auto a = container("a", stage), b = container("b", a), c = container("c", stage);
    auto offStage = container("off");
    // Hidden objects still get their frames.
    a->setVisible(false);
    heard();
    stage->enterFrame();
    EXPECT_EQ(heard(), "a:enterFrame b:enterFrame c:enterFrame");

    // An object that is removed misses this frame. An object that is added gets its first frame afterwards.
    auto swap = Function<void(Ref<Event>)>(a, [&](Ref<Event>) {
        a->removeChild(b);
        stage->addChild(offStage);
    });
    a->addEventListener("enterFrame", swap);
    stage->enterFrame();
    EXPECT_EQ(heard(), "a:enterFrame b:removedFromStage off:addedToStage c:enterFrame");
    // Otherwise, the next frame would repeat the swap.
    a->removeEventListener("enterFrame", swap);
    stage->enterFrame();
    EXPECT_EQ(heard(), "a:enterFrame c:enterFrame off:enterFrame");
}

TEST_F(DisplayTree, TheMatrixCanBeSplitIntoPartsAndBuiltAgain)
{
    auto object = make<Container>();
    // Among these are a mirrored, a skewed and an all-zero matrix, which has no inverse. The last
    // is a pure rotation, as 0.6² + 0.8² = 1.
    for (Matrix matrix : {Matrix{2, 0, 0, 0.5, 10, -3}, {-1, 0, 0, 1, 0, 0}, {1, 0, 0.3, 1.2, 5, 5},
             {0, -1, 1, 0, 0, 768}, {0, 0, 0, 0, 7, 8}, {0.6, 0.8, -0.8, 0.6, 1, 2}}) {
        object->setTransformationMatrix(matrix);
        // The matrix itself comes back exactly, while one that is built from the parts may differ
        // by rounding.
        EXPECT_EQ(object->transformationMatrix(), matrix);
        EXPECT_EQ(object->x(), matrix.tx);
        EXPECT_EQ(object->y(), matrix.ty);
        // Set the parts on another object, and compare its matrix.
        auto copy = make<Container>();
        for (const char* part : {"x", "y", "scaleX", "scaleY", "skewX", "skewY", "rotation"})
            copy->setReflectedProperty(part, object->getReflectedProperty(part));
        Matrix built = copy->transformationMatrix();
        for (auto part : {&Matrix::a, &Matrix::b, &Matrix::c, &Matrix::d, &Matrix::tx, &Matrix::ty})
            EXPECT_NEAR(built.*part, matrix.*part, 1e-12);
    }
    // The same matrix could also be a half turn with negative scales. The parts have to be the
    // simple ones.
    object->setTransformationMatrix({2, 0, 0, 0.5, 10, -3});
    EXPECT_EQ(object->scaleX(), 2);
    EXPECT_EQ(object->scaleY(), 0.5);
}

TEST_F(DisplayTree, MeasuresHiddenThingsAndConvertsPoints)
{
    auto outer = container("outer", stage), inner = container("inner", outer);
    auto box = make<Canvas>();
    box->drawRectangle(10, 0, 20, 10);
    inner->addChild(box);
    inner->setVisible(false);
    inner->setX(100);
    outer->setScaleX(2);
    // The box starts at 10, `inner` adds 100, and `outer` doubles the sum to 220 and the width of
    // 20 to 40.
    EXPECT_EQ(outer->getBounds(stage), (Rectangle{220, 0, 40, 10}));
    EXPECT_EQ(outer->width(), 40);
    outer->setWidth(60);
    // The width grows from 40 to 60, so the scale grows from 2 to 2 * 60 / 40 = 3. The point below
    // is then at (10 + 100) * 3 = 330.
    EXPECT_EQ(outer->scaleX(), 3);
    EXPECT_EQ(box->localToGlobal({10, 5}), (Point{330, 5}));
    EXPECT_EQ(box->globalToLocal({330, 5}), (Point{10, 5}));
    EXPECT_EQ(stage->getBounds(inner), (Rectangle{10, 0, 20, 10}));

    // Some animations start with a scale of 0.
    outer->setScaleX(0);
    // A scale of 0 can't be inverted, so the point falls back to the origin.
    EXPECT_EQ(box->globalToLocal({330, 5}), (Point{0, 0}));
    outer->setWidth(20);
    // The current width of 0 gives no ratio to scale by, so the new scale has to come from the
    // unscaled width of 20.
    EXPECT_EQ(outer->scaleX(), 1);
}
