#include "services/retry/RetryQuestion.h"

#include "OrvantaCommons.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/TimeoutHelper.h"
#include "services/retry/RetryPopup.h"

void RetryQuestion::install()
{
    RetryPopup::view = [](bool withCancel) { make<RetryQuestion>(withCancel)->show(); };
}

RetryQuestion::RetryQuestion(bool withCancel) : _withCancel(withCancel), _retries(!withCancel)
{
    _closePopupOnBackButton = true;
    // This popup asks the player whether to retry, so it must not belong to a retry session itself.
    setRetryType(nullptr);
    getCompleteSignal()->addOnce(this, &RetryQuestion::onGone);
    RetryPopup::withdrawn()->addOnce(this, &RetryQuestion::onWithdrawn);
}

void RetryQuestion::showImpl()
{
    initOnRaraPakInGpu("gpu/core/application/retry-popup.starpak", {this, &RetryQuestion::init}, false, -1,
        OrvantaCommons::preFetched_raraPakAvailabilityHelper);
}

void RetryQuestion::init()
{
    popup = GuiUtils::createClip("com.orvanta.application.RetryPopup");
    _wasAsked = true;
    popup->fishSmartButton("retryButton", {this, &RetryQuestion::onRetryClicked});
    popup->fishSmartButton("cancelButton", {this, [this] { closePopup(); }})->setVisible(_withCancel);
}

void RetryQuestion::onRetryClicked()
{
    _retries = true;
    closePopup();
}

void RetryQuestion::onWithdrawn()
{
    // There may already be another question, which this popup must not answer.
    getCompleteSignal()->remove(this, &RetryQuestion::onGone);
    TimeoutHelper::clearTimeoutById(_answering);
    closePopup();
}

void RetryQuestion::onGone()
{
    // If the popup could not be shown, the next attempt waits a moment. Otherwise the application would try again
    // continuously without a network.
    int delay = _wasAsked ? 0 : 1000;
    auto response = _retries ? RetryResponse::createRetry() : RetryResponse::createCancel();
    _answering =
        TimeoutHelper::invokeLater([](Ref<RetryResponse> answer) { RetryPopup::answer(answer); }, delay, {response});
}
