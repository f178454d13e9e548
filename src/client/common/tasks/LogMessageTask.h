#pragma once

#include "common/tasks/AbstractTask.h"

// Writes a debug line when its turn comes.
class LogMessageTask : public AbstractTask {
    CLASS()
public:
    // In the category of another logger, or its own.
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
