#include "starpak/externalCommands/DynamicRaraClipCommandInjector.h"

#include "common/ApplicationRestartSignal.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"

Ref<DynamicRaraClipCommandInjector> DynamicRaraClipCommandInjector::instance()
{
    if (!_instance) {
        _instance = make<DynamicRaraClipCommandInjector>();
        ApplicationRestartSignal::signal()->addOnce([] { _instance = nullptr; });
    }
    return _instance;
}

void DynamicRaraClipCommandInjector::addPattern(Text prefix, Text suffix, Text contains, Callback callback)
{
    _handlers.push_back({prefix, suffix, contains, callback});
}

// Texts that are null fit every label.
bool DynamicRaraClipCommandInjector::LabelPatternHandler::fits(std::string_view label) const
{
    return label.starts_with(prefix.orEmpty()) && label.ends_with(suffix.orEmpty())
        && label.find(contains.orEmpty()) != std::string_view::npos;
}

void DynamicRaraClipCommandInjector::injectIfApplicable(
    Text label, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> definition)
{
    // A callback can add further handlers, which must not handle this label.
    for (size_t i = 0, count = _handlers.size(); i < count; ++i)
        if (_handlers[i].fits(label.view()))
            // An error in one of the callbacks must not prevent the package from loading.
            turn([&] { Callback(_handlers[i].callback)(label, frame, definition); });
}
