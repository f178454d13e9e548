#pragma once

#include "common/tasks/AbstractTask.h"

// Lets the player log in to Facebook, unless they are logged in already. Fails if the player cancels.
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
