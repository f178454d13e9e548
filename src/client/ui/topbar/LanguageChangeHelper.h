#pragma once

class Container;
class DisplayObject;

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
