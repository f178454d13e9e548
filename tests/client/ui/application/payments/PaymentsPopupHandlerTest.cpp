// Tests what a player sees after a purchase.

#include "tests/client/Launched.h"

#include "GameSignals.h"
#include "common/ApplicationRestartSignal.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ScriptingUtils.h"
#include "pm/shop/PaymentAttempt.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "services/shop/PaymentsService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/payments/PaymentsPopupHandler.h"

// Dispatches payment signals and records in one string which follow-ups came and in what order.
// After paymentSuccess, PaymentsPopupHandler runs the task that the shared function
// "Challenge.createPaymentCompletedTasks" returns, then come the message's postPurchase and at
// last paymentFlowEnded. The tests delay, break or halt steps of this chain and check that its end
// is still reached. UndecidedTask serves as one such break: it throws as soon as it is asked
// whether it wants to start.
class UndecidedTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext>) override { throw Error("no luck"); }
};

struct PaymentsTest : Launched {
    std::string seen;
    Ref<PaymentSuccessMessage> message = make<PaymentSuccessMessage>(7., 1., 20., 500., nullptr, nullptr, 1500);

    // The new GameSignals has to be in place before the handler is made. The handler is not
    // stored, because the tests reach it just by dispatching on that instance.
    void SetUp() override
    {
        Launched::SetUp();
        GameSignals::instance = make<GameSignals>();
        make<PaymentsPopupHandler>();
        message->postPurchase->add(message, [this] { seen += "purchase "; });
        GameSignals::instance->paymentFlowEnded->add(message, [this] { seen += "flow "; });
    }
    // The tests themselves take back neither the hooks they subscribe nor the function they
    // register.
    void TearDown() override
    {
        GameSignals::instance = nullptr;
        ApplicationRestartSignal::signal()->dispatch();
        aspects::restart();
        Launched::TearDown();
    }
};

// No popup shows the purchase here, because the shop no longer contains the offer.
TEST_F(PaymentsTest, EndAfterEverythingThatFollowsThePurchase)
{
    Ref<Signal<>> challenge;
    // Keeping the end signal instead of dispatching it leaves the asynchronous task open until the
    // test ends it.
    auto keepEnd = [&](Ref<Signal<>> end) { challenge = end; };
    auto createTask = [&](Ref<Array> parameters) -> Ref<ITask> {
        seen += parameters[0] == Value(message) ? "challenge " : "nothing ";
        return MethodTask::createAsync({message, keepEnd}, arrayOf());
    };
    SharedMap::registerInvoke("Challenge.createPaymentCompletedTasks", {message, createTask});
    GameSignals::instance->paymentSuccess->dispatch(message);
    // The task has started but not ended, so neither "purchase" nor "flow" may be there yet.
    EXPECT_EQ(seen, "challenge ");
    challenge->dispatch();
    EXPECT_EQ(seen, "challenge purchase flow ");
}

TEST_F(PaymentsTest, EndWhateverFails)
{
    // This hook throws in every pass of the loop, in addition to the failure that the pass itself
    // causes.
    ScriptingUtils::subscribe("PaymentsPopupHandler.executingMainTask", [] { throw Error("no such clip"); });
    // Way 0 fails while the task is created, way 1 when it is asked to start and way 2 while it
    // runs. Emptying seen after each pass shows that both ends come exactly once per purchase.
    for (int way = 0; way < 3; ++way) {
        auto createTask = [&]() -> Ref<ITask> {
            if (way == 0)
                throw Error("no such challenge");
            if (way == 1)
                return make<UndecidedTask>();
            return MethodTask::create({message, [] { throw Error("the challenge has no art"); }});
        };
        SharedMap::registerInvoke("Challenge.createPaymentCompletedTasks", {message, createTask});
        GameSignals::instance->paymentSuccess->dispatch(message);
        EXPECT_EQ(std::exchange(seen, ""), "purchase flow ") << way;
    }
}

TEST_F(PaymentsTest, NotifyTheBuyerEvenIfAnotherListenerFails)
{
    auto attempt = make<PaymentAttempt>(nullptr, nullptr);
    attempt->paymentError->add(message, [this](Text code) { seen += code.str(); });
    // With the other listeners gone, the one that throws is sure to be called if the signal is
    // dispatched. Its error must not leave fail either, or the test would stop before the last
    // check.
    GameSignals::instance->paymentError->removeAll();
    GameSignals::instance->paymentError->add([] { throw Error("out of order"); });
    PaymentsService::fail(attempt, "refused");
    EXPECT_EQ(seen, "refused");
}

TEST_F(PaymentsTest, CanBeHandledByAListener)
{
    Ref<TaskSequence> steps;
    auto listen = [&](Ref<AspectJoinPoint> point) {
        // The second value in the data of the join point is the sequence that the handler is about
        // to run. Once execution is halted, the listener is responsible for it: nothing is
        // reported until the test executes the sequence.
        steps = point->data().as<Array>()->valueAt(1).as<TaskSequence>();
        point->setHaltExecution(true);
    };
    ScriptingUtils::subscribe("PaymentsPopupHandler.executingMainTask", {message, listen});
    GameSignals::instance->paymentSuccess->dispatch(message);
    EXPECT_EQ(seen, "");
    steps->execute();
    EXPECT_EQ(seen, "purchase flow ");
}

#include "tests/client/ui/application/payments/PaymentsPopupHandlerTest.classes.h"
