/*
 * Resolves a text to the bitmap font of another package and creates its text field. The externalId
 * and the current language form the key of a shared font, and the recorded path and linkage name
 * serve when there is none. The result is kept until refreshData(), because the key depends on the
 * language.
 */
#include "starpak/definition/text/ExternalOrvixTextFieldDefinition.h"

#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/definition/text/SharedOrvixTextFields.h"
#include "starpak/ui/OrvixTextField.h"
#include "starpak/utils/RaraPakUtils.h"

static constinit Log logger(ExternalOrvixTextFieldDefinition::record);

Text ExternalOrvixTextFieldDefinition::fontKey(Text language) const { return externalId + "." + language; }

static Ref<SharedOrvixTextField> sharedFont(Text key)
{
    auto registry = SharedOrvixTextFields::instance();
    return registry ? registry->getDefinition(key) : nullptr;
}

Text ExternalOrvixTextFieldDefinition::createResourcePathString(Text language) const
{
    if (language.isNull())
        language = RaraPakLanguage::CURRENT_LANGUAGE;
    Text path = recordedResourcePath;
    // A shared font takes precedence over the recorded path. If there is none for the language,
    // the recorded path stays in place, and an error is logged here only if that is null as well.
    if (!externalId.isNull()) {
        if (auto font = sharedFont(fontKey(language)))
            path = font->resourcePath;
        if (path.isNull())
            logger.error("#### Could not find TextField for External ID={0} ###", fontKey(language));
    }
    if (path.isNull())
        logger.error("Null external path for external Id={0} (resourcePath={1}), language={2}    pak={3}", externalId,
            recordedResourcePath, language, pak()->name());
    return RaraPakUtils::joinPaths(pak()->name(), path);
}

void ExternalOrvixTextFieldDefinition::ensureInitialized()
{
    if (_initialized)
        return;
    // The fields are set only after the check, so an error leaves _initialized false and the next
    // call tries again.
    Text path = createResourcePathString();
    if (path.isNull())
        throw Error(
            "Resource path is null for _resourcePath$=" + recordedResourcePath + " and externalId=" + externalId);
    // This is the key that createResourcePathString() has just used, so the path and the linkage
    // name belong to the same font.
    auto font = externalId.isNull() ? nullptr : sharedFont(fontKey(RaraPakLanguage::CURRENT_LANGUAGE));
    _externalLinkageName = font ? font->externalLinkageName : recordedLinkageName;
    _resourcePath = path;
    _initialized = true;
}

Text ExternalOrvixTextFieldDefinition::getResourcePath()
{
    ensureInitialized();
    return _resourcePath;
}

Text ExternalOrvixTextFieldDefinition::getExternalLinkageName()
{
    ensureInitialized();
    return _externalLinkageName;
}

Ref<OrvixTextFieldDefinition> ExternalOrvixTextFieldDefinition::getDefinition()
{
    ensureInitialized();
    auto package = RaraPakLibrary::getLibrary(_resourcePath);
    return package ? as<OrvixTextFieldDefinition>(package->getLinkageItem(_externalLinkageName)) : nullptr;
}

Ref<OrvixTextField> ExternalOrvixTextFieldDefinition::createOrvixTextField(Text localizationKey)
{
    // This also fills in the linkage name and the path that the error below shows.
    auto definition = getDefinition();
    if (!definition)
        throw Error("There is no bitmap font '" + _externalLinkageName + "' in pak: " + _resourcePath);
    auto field = make<OrvixTextField>(definition, localizationKey);
    field->externalOrvixTextFieldDefinition = this;
    if (hAlign)
        field->setHAlign(hAlign);
    if (vAlign)
        field->setVAlign(vAlign);
    // A spacing of 0 is passed on like any other; only -1000 leaves the font's own.
    if (charSpacing != MISSING_CHAR_SPACING)
        field->setCharSpacing(charSpacing);
    if (bounds)
        field->setBounds(*bounds);
    return field;
}

void ExternalOrvixTextFieldDefinition::refreshData()
{
    _initialized = false;
    ensureInitialized();
}
