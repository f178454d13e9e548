/*
 * Builds the registry of shared bitmap fonts from a configuration and answers lookups by id and
 * language. init() replaces the whole registry and expands language groups into one key per
 * language, so that a lookup needs no knowledge of groups.
 */
#include "starpak/definition/text/SharedOrvixTextFields.h"

#include "common/utils/AspectHooks.h"
#include "platform/log/Log.h"

static constinit Log logger(SharedOrvixTextFields::record);

static Ref<MapBase> member(Ref<MapBase> configuration, const char* name)
{
    auto member = configuration ? configuration->valueOf(name).as<MapBase>() : nullptr;
    // The empty record lets init() treat a missing member like one without entries.
    return member ? member : Ref<MapBase>(make<Record>());
}

void SharedOrvixTextFields::init(Ref<MapBase> configuration)
{
    _instance = make<SharedOrvixTextFields>();
    auto fonts = member(configuration, "fonts");
    auto groups = member(configuration, "languageGroups");
    for (Value name : fonts->keyValues()) {
        Text key = name.toText();
        Text path = fonts->valueOf(name).to<Text>();
        int dot = key.indexOf(".");
        Text id = key.substring(0, dot), group = key.substring(dot + 1);
        // "title.latin" becomes "title.English" and "title.German" if the group "latin" lists
        // these two. A key without such a group, such as "title.French", is registered as it is.
        if (auto languages = groups->valueOf(group).as<ListBase>())
            for (int i = 0; i < languages->size(); ++i)
                _instance->registerFont(id + "." + languages->valueAt(i), path);
        else
            _instance->registerFont(key, path);
    }
    notifyAspect<"ExternalOrvixTextField_KnownDefinitions.init">(_instance);
}

void SharedOrvixTextFields::registerFont(Text fontKey, Text resourcePath)
{
    logger.info("Registering Bitmap Font {0} - {1}", fontKey, resourcePath);
    _fonts->set(fontKey, make<SharedOrvixTextField>(resourcePath));
}

Ref<SharedOrvixTextField> SharedOrvixTextFields::getDefinition(Text fontKey) const
{
    // An aspect's answer takes precedence over the registered font.
    if (auto replaced =
            notifyAspect<"ExternalOrvixTextField_KnownDefinitions.getDefinition", Ref<SharedOrvixTextField>>(fontKey))
        return *replaced;
    return _fonts->get(fontKey);
}
