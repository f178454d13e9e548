#include "starpak/externalCommands/DynamicRaraClipCommandInjector.h"

#include "ApplicationRestartHelper.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"

Ref<DynamicRaraClipCommandInjector> DynamicRaraClipCommandInjector::instance()
{
    if (!_instance) {
        _instance = make<DynamicRaraClipCommandInjector>();
        ApplicationRestartHelper::onNextRestart([] { _instance = nullptr; });
    }
    return _instance;
}

void DynamicRaraClipCommandInjector::addPattern(Text prefix, Text suffix, Text contains, Callback callback)
{
    _handlers.push_back({prefix, suffix, contains, callback});
}

bool DynamicRaraClipCommandInjector::LabelPatternHandler::fits(const Text& label) const
{
    return (prefix.isNull() || label.startsWith(prefix.view())) && (suffix.isNull() || label.endsWith(suffix.view()))
        && (contains.isNull() || label.contains(contains));
}

void DynamicRaraClipCommandInjector::injectIfApplicable(
    Text label, Ref<RaraClipFrame> frame, Ref<RaraClipDefinition> definition)
{
    // A callback may add others, which are not for this label.
    for (size_t i = 0, count = _handlers.size(); i < count; ++i)
        if (_handlers[i].fits(label))
            Callback(_handlers[i].callback)(label, frame, definition);
}
