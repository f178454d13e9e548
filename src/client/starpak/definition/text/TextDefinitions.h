#pragma once

#include "starpak/definition/MediaDefinition.h"

class LocalizedStrings;
class RaraPak;

// The name of an outline font, under which GpuFonts can find it.
class FontDefinition : public MediaDefinition {
    CLASS()
public:
    Text name = "";

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// A text in an outline font.
class OutlineTextDefinition : public MediaDefinition {
    CLASS()
public:
    Text initialText = "";
    int fontId = 0;
    // The font of the text, or null if the package doesn't have it.
    Ref<FontDefinition> fontDefinition;
    Rectangle bounds;
    // The colour, in the form 0xRRGGBB.
    int textColor = 0;
    int fontSize = 12;

    void destroy() override;
};

// A text that never changes.
class StaticTextDefinition : public OutlineTextDefinition {
    CLASS()
public:
    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// A text that is set by the application or typed by the player.
class DynamicTextDefinition : public OutlineTextDefinition {
    CLASS()
public:
    // The alignment of the text: "left", "right" or "center".
    Text align = "left";
    // Whether the player can type in the field.
    bool input = false;

    void initModel(Ref<RaraPak> pak);
    // Returns the translation for this key, or null if there is none.
    Text getTranslation(Text localizationKey) const;
    // Returns the translation for this key or, if there is none, the text in the package.
    Text getInitialText(Text localizationKey) const;

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override;

private:
    Ref<LocalizedStrings> _localizedStrings;
};
