#pragma once

#include "common/tasks/AbstractTask.h"

// Writes a message to the log, at the level DEBUG.
class LogMessageTask : public AbstractTask {
    CLASS()
public:
    // If `category` is null, the message is logged in the category of this class.
    explicit LogMessageTask(Text message, Text category = nullptr)
        : _message(std::move(message)), _category(std::move(category))
    {
    }

    Text description() override { return "Log Message " + _message; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Text _message;
    Text _category;
};
