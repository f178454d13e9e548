#pragma once

#include "platform/display/TextField.h"
#include "starpak/definition/text/TextDefinitions.h"
#include "starpak/ui/ITextField.h"

class RaraPakFilter;

// Draws the glows and shadows that a package gives to a text.
class RaraPakTrueTypeCompositor : public TextCompositor {
    CLASS()
public:
    explicit RaraPakTrueTypeCompositor(Ref<List<Ref<TextEffect>>> nativeFilters) : _nativeFilters(nativeFilters) {}
    Ref<List<Ref<TextEffect>>> effects() override { return _nativeFilters; }

private:
    Ref<List<Ref<TextEffect>>> _nativeFilters;
};

// The base of a package's text fields in outline fonts. They have a texture only while they are on the stage, so that
// hidden screens don't use memory.
class OutlineTextField : public TextField, public virtual ITextField {
    CLASS()
public:
    // Notifies developers if the font is missing. The text is then shown in another font.
    static void checkFont(Ref<FontDefinition> font, Ref<RaraPak> pak, int definitionId);
    UNLISTED static TextFormat formatOf(const Ref<FontDefinition>& font, int size, int color);

    PROPERTY const Text& name() const override { return TextField::name(); }
    PROPERTY Text text() const override { return TextField::text(); }
    PROPERTY void setText(Text text) override { TextField::setText(text); }
    PROPERTY Ref<Signal<>> changed() override { return textChanged(); }

    PROPERTY bool texturePersistent() const { return _texturePersistent; }
    PROPERTY void setTexturePersistent(bool persistent);
    void dispose() override;

protected:
    OutlineTextField(double width, double height, Text text, TextFormat format, TextOptions options,
        Ref<List<Ref<RaraPakFilter>>> filters);

private:
    void listenToStage(bool listen);
    void onStageChanged();
    void updateTexture();

    bool _texturePersistent = false;
};
