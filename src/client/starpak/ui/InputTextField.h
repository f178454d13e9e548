#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/Image.h"
#include "platform/display/InputField.h"
#include "starpak/definition/text/TextDefinitions.h"
#include "starpak/ui/ITextField.h"

// A text field that the player can edit. The clip only shows its background. After install(), the system's own input
// field (the native field) lies above it while it is on the stage.
class InputTextField : public Container, public virtual ITextField, public virtual Destroyable {
    CLASS()
public:
    // Whether the application has woken up the keyboard of an Android device, which some of them need once.
    static inline bool AndroidKeyboardBugWorkaroundApplied = false;

    InputTextField(Ref<DynamicTextDefinition> definition, Ref<RaraPak> pak, Text localizationKey = nullptr);

    PROPERTY const Text& name() const override { return Container::name(); }
    PROPERTY Text text() const override;
    PROPERTY void setText(Text text) override;
    // Dispatched when code changes the text. While the player types, the native field dispatches "change" instead.
    PROPERTY Ref<Signal<>> changed() override;
    // Clears this field and the native one, even if their texts are different.
    void clearText();

    void install();
    // The system's own input field. Null until this field is shown for the first time.
    PROPERTY Ref<InputField> nativeTextField() const;
    // Moves the native field above this one. Call it after this field or one of its parents has been moved or scaled.
    // When the screen changes its size, it is called automatically.
    void syncNativeTextField();
    void removeFromStage();
    // Gives the field the focus and opens the system's keyboard.
    void requestFocus();

    // Whether the player can enter several lines. Changes of this setting and of those below take effect when the field
    // is next added to the stage.
    PROPERTY bool multiline() const;
    PROPERTY void setMultiline(bool multiline);
    PROPERTY bool wordWrap() const;
    PROPERTY void setWordWrap(bool wordWrap);
    // The kind of keyboard: "default" or "number".
    PROPERTY Text softKeyboardType() const { return _softKeyboardType; }
    PROPERTY void setSoftKeyboardType(Text type);

    PROPERTY Ref<Canvas> backgroundCanvas() const { return _backgroundCanvas; }
    PROPERTY int background() const { return _background; }
    PROPERTY void setBackgroundColor(int color);
    PROPERTY Ref<DynamicTextDefinition> definition() const { return _definition; }

    void destroy() override;

private:
    void onAddedToStage(Ref<Event> event);
    void onRemovedFromStage(Ref<Event> event);
    void onChangeEvent();
    void disposeNativeTextField();
    bool isHidden();
    void showOrHide();
    void hackKeyboardForGalaxy();

    Ref<InputField> _nativeTextField;
    Ref<DynamicTextDefinition> _definition;
    mutable Text _text;
    bool _multiline = false, _wordWrap = false;
    Ref<Canvas> _backgroundCanvas = make<Canvas>();
    int _background = 0;
    Ref<Signal<>> _changed;
    Text _softKeyboardType = "default";
};
