#pragma once

#include "common/tasks/AbstractTask.h"

class ApplicationLanguage;
class Container;
class DisplayObject;
class OrvixTextField;

// Keeps the places of a translated text filled when the language changes, until its field leaves the stage.
class LanguageChangeHelper : public Object {
    CLASS()
public:
    // Any kind of text field, as the searches give it; null for null.
    static Ref<LanguageChangeHelper> updateTextField(
        Ref<Object> textField, Ref<MapBase> dictionary, int iterations = 2);
    // Every clip and text in it that differs by language shows the present one.
    static void updateStageLocalizedComponents(Ref<Container> container);

    LanguageChangeHelper(Ref<Object> textField, Ref<MapBase> dictionary, int iterations = 2);
    void listen();

private:
    void fill();
    void onRemovedFromStage();

    Ref<DisplayObject> _textField;
    Ref<MapBase> _dictionary;
    int _iterations;
};

// Shows all that is on the stage in another language. Nothing changes before its bitmap fonts are there.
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
