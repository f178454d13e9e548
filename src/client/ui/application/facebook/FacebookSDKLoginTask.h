#pragma once

#include "common/tasks/AbstractTask.h"

// Has the player log in to the social network, unless that is so already. It fails when the player cancels.
class FacebookSDKLoginTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<List<Text>> permissions();
    void onLoggedIn();
    void onCancelled();
    void onFailed(int number, Text text);
    void fail(Text text);
    void stopListening();
};
