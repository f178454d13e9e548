#pragma once

#include "runtime/Runtime.h"

class GameNotificationMessage;
class ITopBarView;

// Shows notifications at the top bar, one after the other. While one waits for the player's answer, the others have to
// wait too. One that can't be loaded is skipped.
class GameNotificationMessageService : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<GameNotificationMessageService> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    void addGameNotificationMessage(Ref<GameNotificationMessage> message);
    // Removes a message that is waiting for its turn. Does nothing if it has already been shown.
    void removeGameNotificationMessage(Ref<GameNotificationMessage> message);

private:
    void showNextMessage();
    void onMessageEnded();

    INJECT Ref<ITopBarView> topBarView;
    std::vector<Ref<GameNotificationMessage>> messageQueue;
    bool isCurrentlyShowingMessage = false;
};
