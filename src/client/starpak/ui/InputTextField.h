#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/Image.h"
#include "platform/display/InputField.h"
#include "starpak/definition/text/TextDefinitions.h"
#include "starpak/ui/ITextField.h"

// A text that the player writes. What stands in the clip is only a background; from install() on, a field of the
// native layer lies over it whenever it is on the stage.
class InputTextField : public Container, public virtual ITextField, public virtual Destroyable {
    CLASS()
public:
    // A keyboard of some Android devices that had to be woken.
    static inline bool AndroidKeyboardBugWorkaroundApplied = false;

    InputTextField(Ref<DynamicTextDefinition> definition, Ref<RaraPak> pak, Text localizationKey = nullptr);

    PROPERTY const Text& name() const override { return Container::name(); }
    PROPERTY Text text() const override;
    PROPERTY void setText(Text text) override;
    // Not told while the player writes: that is the native field's event "change".
    PROPERTY Ref<Signal<>> changed() override;
    // Empties the native field in any case.
    void clearText();

    void install();
    // Null before it was first shown.
    PROPERTY Ref<InputField> nativeTextField() const;
    // After the field, or what it stands in, was moved or scaled. A new size of the screen needs no call.
    void syncNativeTextField();
    void removeFromStage();
    // With the system's keyboard.
    void requestFocus();

    // Both hold from the next native field on.
    PROPERTY bool multiline() const;
    PROPERTY void setMultiline(bool multiline);
    PROPERTY bool wordWrap() const;
    PROPERTY void setWordWrap(bool wordWrap);
    // "default" or "number".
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
    bool isCovered();
    void hideWhenCovered();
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
