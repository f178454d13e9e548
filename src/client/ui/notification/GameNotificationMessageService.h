#pragma once

#include "runtime/Runtime.h"

class GameNotificationMessage;
class ITopBarView;

// Shows notifications at the top bar, one after the other. One that waits for the player holds back the rest; one that
// can't be shown is left out.
class GameNotificationMessageService : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<GameNotificationMessageService> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    void addGameNotificationMessage(Ref<GameNotificationMessage> message);
    // Nothing for one whose turn has come.
    void removeGameNotificationMessage(Ref<GameNotificationMessage> message);

private:
    void showNextMessage();
    void onMessageEnded();

    INJECT Ref<ITopBarView> topBarView;
    std::vector<Ref<GameNotificationMessage>> messageQueue;
    bool isCurrentlyShowingMessage = false;
};
