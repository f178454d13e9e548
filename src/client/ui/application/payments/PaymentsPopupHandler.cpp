#include "ui/application/payments/PaymentsPopupHandler.h"

#include "GameSignals.h"
#include "com/kelvark/JsonLogger.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/SafeHooks.h"
#include "platform/log/Log.h"
#include "pm/shop/ShopPm.h"
#include "pm/vip/VipScoreUpdateTask.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "services/shop/PaymentType.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/ErrorPopup.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/shop/PostPurchasePopups.h"

static constinit Log logger(PaymentsPopupHandler::record);

// Whatever goes wrong in the task, the next step comes: the player has paid for it.
class PaidStep : public AbstractTask {
    CLASS()
public:
    explicit PaidStep(Ref<ITask> task) : _task(task) {}

    bool wantsToStart(Ref<ExecutionContext> context) override { return _task->wantsToStart(context); }
    void cancel() override { _task->cancel(); }
    Text description() override { return _task->description(); }

protected:
    void executeImpl(Ref<ExecutionContext> context) override
    {
        _task->getCompleteSignal()->addOnce({this, &PaidStep::end});
        _task->getErrorSignal()->addOnce({this, &PaidStep::endFailed});
        try {
            _task->execute(context);
        } catch (const std::exception& error) {
            endFailed(Error::from(error).stackText());
        }
    }

private:
    void endFailed(Text text)
    {
        logger.error("A step after a purchase failed: " + text);
        end();
    }
    void end()
    {
        if (!std::exchange(_hasEnded, true))
            dispatchComplete();
    }

    Ref<ITask> _task;
    bool _hasEnded = false;
};

template <class Creator> static void appendStep(const Ref<TaskSequence>& steps, Creator create)
{
    try {
        if (Ref<ITask> task = create())
            steps->appendTask(make<PaidStep>(task));
    } catch (const std::exception& error) {
        logger.error("A step after a purchase can't be made: " + Error::from(error).stackText());
    }
}

PaymentsPopupHandler::PaymentsPopupHandler()
{
    auto signals = GameSignals::instance;
    signals->paymentProcessing->add({this, &PaymentsPopupHandler::onPaymentProcessing});
    signals->paymentSuccess->add({this, &PaymentsPopupHandler::onPaymentSuccess});
    signals->paymentError->add({this, &PaymentsPopupHandler::onPaymentError});
    signals->paymentCanceled->add({this, &PaymentsPopupHandler::onPaymentCanceled});
}

void PaymentsPopupHandler::closeProcessingPopup()
{
    if (auto popup = std::exchange(_postPurchaseProcessingPopup, nullptr))
        popup->popupCloseRequest();
}

void PaymentsPopupHandler::onPaymentProcessing(Ref<Object> paymentType)
{
    closeProcessingPopup();
    _postPurchaseProcessingPopup = make<PostPurchaseProcessingPopup>(as<PaymentType>(paymentType));
    _postPurchaseProcessingPopup->show();
}

static void logSuccess(const Ref<PaymentSuccessMessage>& message)
{
    // An offer may have left the shop while the store was busy.
    auto shop = ShopPm::instance ? ShopPm::instance->shop : nullptr;
    auto offer = shop ? shop->getProductOffer(message->productOfferId) : nullptr;
    Text price = offer ? Text::of(offer->price()) : "unknown";
    logger.info(JsonLogger::formatEvent(
        Text("Purchase Success product offer ") + message->productOfferId + " (price: " + price + ")",
        message->duration));
}

void PaymentsPopupHandler::onPaymentSuccess(Ref<Object> payment)
{
    auto message = as<PaymentSuccessMessage>(payment);
    logSuccess(message);
    closeProcessingPopup();

    auto steps = make<TaskSequence>("PaymentsPopupHandler.onPaymentSuccess");
    appendStep(steps, [&] { return PostPurchaseSuccessPopup::getPostPurchasePopupOrTask(message); });
    for (auto miniGame : message->miniGameDatas)
        appendStep(steps, [&] { return MiniGameTaskFactory::createMiniGamePopupOrTask("Payment", miniGame); });
    appendStep(steps, [&] { return make<VipScoreUpdateTask>(message->vipScore); });
    appendStep(steps,
        [&] { return SharedMap::invoke("Challenge.createPaymentCompletedTasks", arrayOf(message)).as<ITask>(); });
    appendStep(steps, [&] { return MethodTask::create({message, &PaymentSuccessMessage::end}); });
    appendStep(steps,
        [&] { return MethodTask::create(GameSignals::instance->paymentFlowEnded->dispatcher(), arrayOf(message)); });
    if (!notifyAspectSafely<"PaymentsPopupHandler.executingMainTask">(this, steps))
        steps->execute();
}

void PaymentsPopupHandler::onPaymentError()
{
    closeProcessingPopup();
    ErrorPopup::showOnGeneralError("Payment Error");
}

void PaymentsPopupHandler::onPaymentCanceled() { closeProcessingPopup(); }

#include "ui/application/payments/PaymentsPopupHandler.classes.h"
