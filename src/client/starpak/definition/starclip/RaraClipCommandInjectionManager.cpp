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
    // A label that can't be used, or a script that fails at it, must not keep the whole package away.
    for (auto injector : _injectors)
        turn([&] { injector->injectIfApplicable(label, frame, definition); });
}
