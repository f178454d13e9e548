/*
 * Turns the four payment signals of GameSignals into popups and tasks. The processing signal opens
 * a progress popup, held in the one field of the class, and each of the other signals closes it.
 * After a success, a TaskSequence is built that shows the purchase, plays its mini-games, updates
 * the VIP score and the challenges, and at last ends the message and reports that the payment flow
 * is over.
 */
#include "ui/application/payments/PaymentsPopupHandler.h"

#include "GameSignals.h"
#include "com/kelvark/JsonLogger.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "platform/log/Log.h"
#include "pm/shop/ShopPm.h"
#include "pm/vip/VipScoreUpdateTask.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "services/shop/PaymentType.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/ErrorPopup.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/shop/PostPurchaseProcessingPopup.h"
#include "ui/shop/PostPurchaseSuccessPopup.h"

static constinit Log logger(PaymentsPopupHandler::record);

// Creates a step at once, while the sequence is still being built, and appends it unless it is
// null. The sequence can skip a step that fails when it runs, but an exception thrown during
// creation would leave onPaymentSuccess and lose the remaining steps, so it is caught and logged
// here.
template <class Creator> static void appendStep(const Ref<TaskSequence>& steps, Creator create)
{
    try {
        if (Ref<ITask> task = create())
            steps->appendTask(task);
    } catch (const std::exception& error) {
        logger.error("Can't create a step that follows a purchase: {0}", Error::from(error).stackText());
    }
}

PaymentsPopupHandler::PaymentsPopupHandler()
{
    // GameSignals::instance must exist before a handler is constructed.
    auto signals = GameSignals::instance;
    signals->paymentProcessing->add(this, &PaymentsPopupHandler::onPaymentProcessing);
    signals->paymentSuccess->add(this, &PaymentsPopupHandler::onPaymentSuccess);
    signals->paymentError->add(this, &PaymentsPopupHandler::onPaymentError);
    signals->paymentCanceled->add(this, &PaymentsPopupHandler::onPaymentCanceled);
}

void PaymentsPopupHandler::closeProcessingPopup()
{
    // The field is emptied before the popup is asked to close, so a nested call finds null and
    // does nothing.
    if (auto popup = std::exchange(_postPurchaseProcessingPopup, nullptr))
        popup->popupCloseRequest();
}

void PaymentsPopupHandler::onPaymentProcessing(Ref<Object> paymentType)
{
    // A second processing signal replaces the popup. Without this call the first one would stay
    // open with no reference left to close it.
    closeProcessingPopup();
    _postPurchaseProcessingPopup = make<PostPurchaseProcessingPopup>(as<PaymentType>(paymentType));
    _postPurchaseProcessingPopup->show();
}

static void logSuccess(const Ref<PaymentSuccessMessage>& message)
{
    // An offer may have left the shop while the store was busy.
    auto shop = ShopPm::instance ? ShopPm::instance->shop : nullptr;
    auto offer = shop ? shop->getProductOffer(message->productOfferId) : nullptr;
    // The price is just for the log, so a missing shop or offer yields "unknown" and doesn't
    // disturb the purchase.
    Text price = offer ? Text::of(offer->price()) : "unknown";
    logger.info("{0}",
        JsonLogger::formatEvent(
            Text("Purchase Success product offer ") + message->productOfferId + " (price: " + price + ")",
            message->duration));
}

void PaymentsPopupHandler::onPaymentSuccess(Ref<Object> payment)
{
    auto message = as<PaymentSuccessMessage>(payment);
    logSuccess(message);
    closeProcessingPopup();

    auto steps = make<TaskSequence>("PaymentsPopupHandler.onPaymentSuccess");
    // The player has paid for each of these steps, so one that fails must not stop the others.
    steps->setSkipsFailures(true);
    appendStep(steps, [&] { return PostPurchaseSuccessPopup::getPostPurchasePopupOrTask(message); });
    // Each mini-game is a step of its own, so one that can't be created doesn't take the others
    // with it.
    for (auto miniGame : message->miniGameDatas)
        appendStep(steps, [&] { return MiniGameTaskFactory::createMiniGamePopupOrTask("Payment", miniGame); });
    appendStep(steps, [&] { return make<VipScoreUpdateTask>(message->vipScore); });
    appendStep(steps,
        [&] { return SharedMap::invoke("Challenge.createPaymentCompletedTasks", arrayOf(message)).as<ITask>(); });
    // The message is ended, and the end of the flow announced, by tasks instead of direct calls,
    // so that both wait for their turn behind the popups and updates above.
    appendStep(steps, [&] { return MethodTask::create({message, &PaymentSuccessMessage::end}); });
    appendStep(steps,
        [&] { return MethodTask::create(GameSignals::instance->paymentFlowEnded->dispatcher(), arrayOf(message)); });
    // An aspect that returns true takes over the sequence, which is then not started here.
    if (!notifyAspect<"PaymentsPopupHandler.executingMainTask">(this, steps))
        steps->execute();
}

void PaymentsPopupHandler::onPaymentError()
{
    closeProcessingPopup();
    ErrorPopup::showOnGeneralError("Payment Error");
}

void PaymentsPopupHandler::onPaymentCanceled() { closeProcessingPopup(); }
