#pragma once

#include "common/tasks/AbstractTask.h"

class ApplicationLanguage;
class OrvixTextField;

// Changes the language of everything on the stage, after it has loaded the bitmap fonts for that language.
class LanguagePackChangeTask : public AbstractTask {
    CLASS()
public:
    explicit LanguagePackChangeTask(Ref<ApplicationLanguage> language) : _language(std::move(language)) {}

    void dispatchError(Text failureText = "") override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    using Fields = List<Ref<OrvixTextField>>;
    static Ref<Fields> findFields();
    static Ref<List<Text>> fontsOf(Ref<Fields> fields, Text language);

    void loadFonts();
    void onFontsLoaded();
    void switchLanguage();

    Ref<ApplicationLanguage> _language;
    Ref<List<Text>> _newFonts;
};
