#include "ui/topbar/LanguagePackChangeTask.h"

#include "common/gui/StageHelper.h"
#include "common/tasks/TaskRace.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/LocalizationPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/text/ExternalOrvixTextFieldDefinition.h"
#include "starpak/ui/OrvixTextField.h"
#include "ui/topbar/LanguageChangeHelper.h"

static constinit Log logger(LanguagePackChangeTask::record);

constexpr int kDownloadsAtOnce = 4;

static void collectFields(const Container& container, List<Ref<OrvixTextField>>& fields)
{
    for (auto& child : container.children()) {
        if (auto field = as<OrvixTextField>(child)) {
            if (field->hasExternalFontId())
                fields.push(field);
        } else if (auto inner = as<Container>(child)) {
            collectFields(*inner, fields);
        }
    }
}

Ref<LanguagePackChangeTask::Fields> LanguagePackChangeTask::findFields()
{
    auto fields = make<Fields>();
    collectFields(*StageHelper::stage(), *fields);
    return fields;
}

Ref<List<Text>> LanguagePackChangeTask::fontsOf(Ref<Fields> fields, Text language)
{
    auto fonts = make<List<Text>>();
    for (auto field : fields) {
        Text font = field->externalOrvixTextFieldDefinition->createResourcePathString(language);
        if (font && !fonts->contains(font))
            fonts->push(font);
    }
    return fonts;
}

void LanguagePackChangeTask::executeImpl(Ref<ExecutionContext>)
{
    try {
        _newFonts = fontsOf(findFields(), _language->name);
    } catch (const std::exception& error) {
        return dispatchError(Error::from(error).stackText());
    }
    loadFonts();
}

void LanguagePackChangeTask::loadFonts()
{
    logger.info("Loading {0} fonts: {1}", _newFonts->size(), _newFonts);
    auto downloads = RaraPakAvailabilityTask::getTaskRace(_newFonts, AvailabilityLevel::GPU, kDownloadsAtOnce);
    downloads->setName("Download_Application_Fonts");
    downloads->getCompleteSignal()->addOnce(this, &LanguagePackChangeTask::onFontsLoaded);
    downloads->forwardErrorTo(this);
    downloads->execute();
}

void LanguagePackChangeTask::onFontsLoaded()
{
    try {
        // Texts that were added to the stage in the meantime may need further fonts.
        auto needed = fontsOf(findFields(), _language->name);
        std::erase_if(needed->items(), [this](const Text& font) { return _newFonts->contains(font); });
        if (!needed->isEmpty()) {
            _newFonts->append(*needed);
            return loadFonts();
        }
        switchLanguage();
    } catch (const std::exception& error) {
        return dispatchError(Error::from(error).stackText());
    }
    dispatchComplete();
}

void LanguagePackChangeTask::switchLanguage()
{
    auto fields = findFields();
    auto oldFonts = fontsOf(fields, nullptr);
    LocalizationPm::instance->setPreferredLanguage(_language, "Manual");
    for (auto pak : RaraPakLibrary::allPaks())
        for (auto external : pak->externalDefinitions())
            if (auto text = as<ExternalOrvixTextFieldDefinition>(external); text && text->createResourcePathString())
                text->refreshData();
    for (auto field : fields)
        // If there is no font for this language, the text keeps its own.
        if (auto external = field->externalOrvixTextFieldDefinition; external->createResourcePathString())
            field->setDefinition(external->getDefinition());
        else
            _newFonts->push(field->definition()->pak()->name());
    for (Text font : oldFonts)
        if (!_newFonts->contains(font))
            RaraPakLibrary::unregisterLibrary(font);
    // Before the signal: texts return to their templates, and then its listeners fill in the placeholders.
    LanguageChangeHelper::updateStageLocalizedComponents(StageHelper::stage());
    LocalizationPm::instance->languageChanged()->dispatch();
}

void LanguagePackChangeTask::dispatchError(Text failureText)
{
    logger.error("Error detected {0}", failureText);
    AbstractTask::dispatchError(failureText);
}
