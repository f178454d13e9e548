#include "pm/scripts/ModulesPostInitTask.h"

#include "common/gui/dev/DebugMessagePopup.h"
#include "starpak/definition/starscript/SharedMap.h"

void ModulesPostInitTask::executeImpl(Ref<ExecutionContext>)
{
    try {
        auto task = SharedMap::invoke("ModulesPostInitTask.createModulesPostInitTask").as<ITask>();
        if (!task)
            throw Error("The modules have no task for \"ModulesPostInitTask.createModulesPostInitTask\"");
        task->getCompleteSignal()->addOnce(this, &ModulesPostInitTask::complete);
        task->getErrorSignal()->addOnce(this, &ModulesPostInitTask::onFailure);
        task->execute();
    } catch (const std::exception& caught) {
        // The error comes from a later step, which runs inside complete(), and not from the modules.
        if (_isComplete)
            throw;
        Error error = Error::from(caught);
        onFailure(error.message() + "\n" + error.stackText());
    }
}

void ModulesPostInitTask::onFailure(Text failure)
{
    DebugMessagePopup::showBigPopup(failure);
    complete();
}

void ModulesPostInitTask::complete()
{
    if (!std::exchange(_isComplete, true))
        dispatchComplete();
}
