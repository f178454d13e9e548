#pragma once

#include "platform/display/Container.h"
#include "starpak/definition/starclip/PlacedDefinitions.h"
#include "starpak/ui/ITextField.h"

class DynamicTextField;
class OrvixTextField;

// Gives a marquee, which is a scrolling text, access to a text field with any kind of font.
class MarqueeText : public Interface {
    INTERFACE()
    virtual Ref<ITextField> textField() = 0;
    // Returns the area of the letters in the field's coordinates.
    virtual Rectangle textBounds() = 0;
};

class TextFieldMarqueeProxy : public Object, public virtual MarqueeText {
    CLASS()
public:
    explicit TextFieldMarqueeProxy(Ref<DynamicTextField> field);
    Ref<ITextField> textField() override;
    Rectangle textBounds() override;

private:
    Ref<DynamicTextField> _field;
};

class OrvixTextFieldMarqueeProxy : public Object, public virtual MarqueeText {
    CLASS()
public:
    explicit OrvixTextFieldMarqueeProxy(Ref<OrvixTextField> field);
    Ref<ITextField> textField() override;
    Rectangle textBounds() override;

private:
    Ref<OrvixTextField> _field;
};

// Shows a text in its box. A text that is too wide scrolls to its end, waits, and begins again.
class MarqueeDynamicTextField : public Container, public virtual ITextField, public virtual ITemplateText {
    CLASS()
public:
    MarqueeDynamicTextField(Ref<MarqueeElementDefinition> definition, Ref<MarqueeText> marqueeText, Rectangle box);

    PROPERTY const Text& name() const override { return Container::name(); }
    PROPERTY Text text() const override { return _marqueeText->textField()->text(); }
    PROPERTY void setText(Text text) override { _marqueeText->textField()->setText(text); }
    PROPERTY Ref<Signal<>> changed() override { return _marqueeText->textField()->changed(); }
    void setTemplateText(Text templateText) override;

private:
    void restart();
    void onEnterFrame();

    Ref<MarqueeText> _marqueeText;
    Ref<DisplayObject> _field;
    // The text that is scrolling now.
    Text _shown;
    Rectangle _box;
    double _pixelsPerSecond;
    double _stopMs;
    // The time at which the text began to scroll, its x position at that time, and how many pixels it has to scroll.
    double _started = 0, _start = 0, _way = 0;
};

// Creates the display object for a marquee of a package.
class MarqueeElementHelper : public Object {
    CLASS()
public:
    // Creates the object that the marquee shows. Only texts scroll. Any other object is returned as it is.
    static Ref<DisplayObject> create(Ref<RaraPak> pak, Ref<MarqueeElementDefinition> marquee);
};
