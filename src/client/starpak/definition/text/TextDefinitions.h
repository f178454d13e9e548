#pragma once

#include "starpak/definition/MediaDefinition.h"

class LocalizedStrings;
class RaraPak;

// The name of an outline font, as GpuFonts knows it.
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
    // Of that id; null when the package has none.
    Ref<FontDefinition> fontDefinition;
    Rectangle bounds;
    // 0xRRGGBB
    int textColor = 0;
    int fontSize = 12;

    void destroy() override;
};

// One that never changes.
class StaticTextDefinition : public OutlineTextDefinition {
    CLASS()
public:
    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// One that the program sets, or the player writes.
class DynamicTextDefinition : public OutlineTextDefinition {
    CLASS()
public:
    // "left", "right" or "center".
    Text align = "left";
    // The player writes in it.
    bool input = false;

    void initModel(Ref<RaraPak> pak);
    // Null when there is none.
    Text getTranslation(Text localizationKey) const;
    // The translation of the key if there is one, else the recorded text.
    Text getInitialText(Text localizationKey) const;

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override;

private:
    Ref<LocalizedStrings> _localizedStrings;
};
