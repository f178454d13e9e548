#include "ui/topbar/LanguagePackChangeTask.h"

#include "common/gui/StageHelper.h"
#include "common/tasks/TaskRace.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/LocalizationPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/text/ExternalOrvixTextFieldDefinition.h"
#include "ui/topbar/LanguageChangeHelper.h"

static constinit Log logger(LanguagePackChangeTask::record);

constexpr int kDownloadsAtOnce = 4;

// Returns those texts of the package whose bitmap font depends on the language.
static std::vector<Ref<ExternalOrvixTextFieldDefinition>> textsWithFonts(const RaraPak& pak)
{
    std::vector<Ref<ExternalOrvixTextFieldDefinition>> texts;
    for (auto external : pak.externalDefinitions())
        if (auto text = as<ExternalOrvixTextFieldDefinition>(external); text && !text->externalId.isNull())
            texts.push_back(text);
    return texts;
}

// Returns the fonts for this language that the packages in memory need. The other packages load them later, together
// with their pictures.
static Ref<List<Text>> fontsFor(const Text& language)
{
    auto fonts = make<List<Text>>();
    for (auto pak : RaraPakLibrary::allPaks())
        if (pak->mediaState() == RaraPakMediaState::InRAM)
            for (auto& text : textsWithFonts(*pak))
                if (Text font = text->createResourcePathString(language); font && !fonts->contains(font))
                    fonts->push(font);
    return fonts;
}

// Returns the packages to which others refer, such as those with the current fonts.
static Ref<List<Text>> neededPaks()
{
    auto needed = make<List<Text>>();
    for (auto pak : RaraPakLibrary::allPaks())
        needed->append(*pak->getExternalDefinitionPaks());
    return needed;
}

void LanguagePackChangeTask::executeImpl(Ref<ExecutionContext>) { proceed(); }

void LanguagePackChangeTask::proceed()
{
    Ref<List<Text>> missing;
    try {
        missing = fontsFor(_language->name);
        std::erase_if(missing->items(), [this](const Text& font) { return _loadedFonts->contains(font); });
        logger.info("Loading {0} fonts: {1}", missing->size(), missing);
        if (missing->isEmpty())
            switchLanguage();
    } catch (const std::exception& error) {
        return dispatchError(Error::from(error).stackText());
    }
    if (missing->isEmpty())
        return dispatchComplete();

    _loadedFonts->append(*missing);
    auto downloads = RaraPakAvailabilityTask::getTaskRace(missing, AvailabilityLevel::GPU, kDownloadsAtOnce);
    downloads->setName("Download_Application_Fonts");
    // Packages that are loaded in the meantime may need further fonts.
    downloads->getCompleteSignal()->addOnce(this, &LanguagePackChangeTask::proceed);
    downloads->forwardErrorTo(this);
    downloads->execute();
}

void LanguagePackChangeTask::switchLanguage()
{
    auto before = neededPaks();
    LocalizationPm::instance->setPreferredLanguage(_language, "Manual");
    for (auto pak : RaraPakLibrary::allPaks())
        for (auto& text : textsWithFonts(*pak))
            // If there is no font for this language, the text keeps its own.
            if (text->createResourcePathString())
                text->refreshData();
    // Before the signal: texts return to their templates, and then its listeners fill in the placeholders.
    LanguageChangeHelper::updateStageLocalizedComponents(StageHelper::stage());
    auto after = neededPaks();
    for (Text font : before)
        if (!after->contains(font))
            RaraPakLibrary::unregisterLibrary(font);
    LocalizationPm::instance->languageChanged()->dispatch();
}

void LanguagePackChangeTask::dispatchError(Text failureText)
{
    logger.error("Error detected {0}", failureText);
    AbstractTask::dispatchError(failureText);
}
