/*
 * Queues notifications and takes each through loading, upload to the GPU, display and disposal
 * before the next one starts. Success and failure both end in onMessageEnded(), which clears the
 * busy flag and looks at the queue again.
 */
#include "ui/notification/GameNotificationMessageService.h"

#include "common/tasks/TaskSequence.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/display/Container.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "ui/notification/GameNotificationMessage.h"
#include "ui/topbar/ITopBarView.h"

static constinit Log logger(GameNotificationMessageService::record);

void GameNotificationMessageService::addGameNotificationMessage(Ref<GameNotificationMessage> message)
{
    messageQueue.push_back(message);
    showNextMessage();
}

void GameNotificationMessageService::removeGameNotificationMessage(Ref<GameNotificationMessage> message)
{
    std::erase(messageQueue, message);
}

void GameNotificationMessageService::showNextMessage()
{
    // Each message added before the top bar exists starts its own chain of retries. This check
    // turns the surplus calls into no-ops once a message is showing or the queue is empty.
    if (messageQueue.empty() || isCurrentlyShowingMessage)
        return;
    // A push message can arrive before the top bar has been created.
    if (!topBarView->view()) {
        TimeoutHelper::invokeLater({this, &GameNotificationMessageService::showNextMessage}, 1000);
        return;
    }
    auto message = messageQueue.front();
    messageQueue.erase(messageQueue.begin());

    auto steps = make<TaskSequence>();
    steps->appendTask(message->getLoadTask());
    steps->appendMethod({message, &GameNotificationMessage::loadToGpu});
    steps->appendAsyncMethod({this, [this, message](Ref<Signal<>> left) { message->show(left, topBarView->view()); }});
    steps->appendMethod({message, &GameNotificationMessage::dispose});
    steps->getCompleteSignal()->addOnce(this, &GameNotificationMessageService::onMessageEnded);
    steps->getErrorSignal()->addOnce(this, [this](Text failure) {
        logger.error("Skipping a notification that can't be shown: {0}", failure);
        onMessageEnded();
    });
    // Must be set before execute(). If the sequence ended immediately, onMessageEnded() would
    // clear the flag first, and setting it afterwards would block the queue.
    isCurrentlyShowingMessage = true;
    steps->execute();
}

void GameNotificationMessageService::onMessageEnded()
{
    isCurrentlyShowingMessage = false;
    showNextMessage();
}
