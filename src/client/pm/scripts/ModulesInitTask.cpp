#include "pm/scripts/ModulesInitTask.h"

#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "data/app/ApplicationBootLogin.h"
#include "starpak/definition/starscript/SharedMap.h"

void ModulesInitTask::executeImpl(Ref<ExecutionContext>)
{
    auto response = ApplicationBootLoginResponse::Response;
    bool isNamed = response && response->moduleLibrary;
    GameSignals::instance->loadPhase->dispatch(
        Text("Modules Disabled - ") + (isNamed ? "they can't be loaded yet" : "Server response was null"));
    OrvantaCommons::moduleNativeMode()->dispatch();
    dispatchComplete();
}

void ModulesPostInitTask::executeImpl(Ref<ExecutionContext>)
{
    try {
        if (auto task = SharedMap::invoke("ModulesPostInitTask.createModulesPostInitTask").as<ITask>()) {
            task->getCompleteSignal()->addOnce({this, &ModulesPostInitTask::dispatchComplete});
            task->execute();
            return;
        }
    } catch (const std::exception& error) {
        DebugMessagePopup::showBigPopup(Error::from(error).stackText());
    }
    dispatchComplete();
}
