/*
 * Checks that a listener added for a display object hears a signal only while that object is on
 * the stage.
 */
#include "platform/display/OnStage.h"
#include "platform/display/Stage.h"
#include "tests/Test.h"

class StageEar : public Object {
    CLASS()
public:
    void hear(int value) { sum += value; }
    int sum = 0;
};

TEST(OnStage, AListenerIsOnlyCalledWhileItsObjectIsOnTheStage)
{
    auto stage = make<Stage>();
    auto panel = make<Container>();
    auto signal = make<Signal<int>>();
    auto ear = make<StageEar>();
    listenOnStage(panel, signal, {ear, &StageEar::hear});
    signal->dispatch(1);
    stage->addChild(panel);
    signal->dispatch(10);
    panel->removeFromParent();
    signal->dispatch(100);
    stage->addChild(panel);
    signal->dispatch(1000);
    // Each dispatch has its own digit: 10 and 1000 arrived, 1 and 100 did not.
    EXPECT_EQ(ear->sum, 1010);

    // The panel is on the stage already, so this listener must be connected at once.
    auto late = make<StageEar>();
    listenOnStage(panel, signal, {late, &StageEar::hear});
    signal->dispatch(1);
    EXPECT_EQ(late->sum, 1);
    panel->removeFromParent();
    EXPECT_EQ(signal->listenerCount(), 0);
}

#include "tests/platform/display/OnStageTest.classes.h"
