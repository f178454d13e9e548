#include "starpak/definition/starclip/RaraClipCommandInjectionManager.h"

#include "common/ApplicationRestartSignal.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"

Ref<RaraClipCommandInjectionManager> RaraClipCommandInjectionManager::instance()
{
    if (!_instance) {
        _instance = make<RaraClipCommandInjectionManager>();
        ApplicationRestartSignal::signal()->addOnce([] { _instance = nullptr; });
    }
    return _instance;
}

void RaraClipCommandInjectionManager::injectCommandByFrameLabel(
    Ref<RaraClipDefinition> definition, Ref<RaraClipFrame> frame, Text label)
{
    for (auto injector : _injectors)
        injector->injectIfApplicable(label, frame, definition);
}
