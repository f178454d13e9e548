#pragma once

#include "common/tasks/AbstractTask.h"
#include "services/facebook/FacebookService.h"

// Sends a request to Facebook friends. On the emulator, all recipients count as reached.
class SendFacebookMobileGameRequestTask : public AbstractTask {
    CLASS()
public:
    SendFacebookMobileGameRequestTask(
        Ref<List<Text>> recipients, Text message, Text title, Ref<Signal<Ref<FacebookRecipientsResult>>> ended)
        : _recipients(recipients), _message(message), _title(title), _ended(ended)
    {
    }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void end(Ref<List<Text>> reached);

    const Ref<List<Text>> _recipients;
    const Text _message, _title;
    Ref<Signal<Ref<FacebookRecipientsResult>>> _ended;
};
