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
    // An error in a single label or its script must not prevent the package from loading.
    for (auto injector : _injectors)
        turn([&] { injector->injectIfApplicable(label, frame, definition); });
}
