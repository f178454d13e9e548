#pragma once

class Container;
class DisplayObject;

// Fills the placeholders of a translated text, and fills them again each time the language changes. Ends when the text
// field is removed from the stage.
class LanguageChangeHelper : public Object {
    CLASS()
public:
    // Fills the placeholders of the text field with the values in `dictionary`. The values can contain placeholders
    // too, so this is done `iterations` times. Returns null if `textField` is null.
    static Ref<LanguageChangeHelper> updateTextField(
        Ref<Object> textField, Ref<MapBase> dictionary, int iterations = 2);
    // Updates all clips and texts in the container to the current language.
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
