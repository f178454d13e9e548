#pragma once

#include "common/tasks/AbstractTask.h"

class ApplicationLanguage;

// Changes the language of everything on the stage, after it has loaded the bitmap fonts for that language.
class LanguagePackChangeTask : public AbstractTask {
    CLASS()
public:
    explicit LanguagePackChangeTask(Ref<ApplicationLanguage> language) : _language(std::move(language)) {}

    void dispatchError(Text failureText = "") override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    // Loads the missing fonts, and is called again then. If none is missing, switches the language.
    void proceed();
    void switchLanguage();

    Ref<ApplicationLanguage> _language;
    Ref<List<Text>> _loadedFonts = make<List<Text>>();
};
