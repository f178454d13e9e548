#pragma once

#include "starpak/definition/IExternalRaraPakMediaDefinition.h"
#include "starpak/definition/MediaDefinition.h"
#include "starpak/definition/text/OrvixTextFieldDefinition.h"

class OrvixTextField;

// A text in a bitmap font of another package. Each language can have a different font.
class ExternalOrvixTextFieldDefinition : public MediaDefinition, public virtual IExternalRaraPakMediaDefinition {
    CLASS()
public:
    static constexpr int MISSING_CHAR_SPACING = -1000;

    Text linkageName;
    // The id of a shared bitmap font (SharedOrvixTextFields), or null.
    Text externalId;
    // The package and the linkage name of the font, for texts without an externalId.
    Text recordedResourcePath;
    Text recordedLinkageName;
    // The box, letter spacing and alignment of the text. If one of them isn't set, the value in the font's own
    // definition is used.
    UNLISTED std::optional<Rectangle> bounds;
    int charSpacing = MISSING_CHAR_SPACING;
    Ref<Align> hAlign;
    Ref<Align> vAlign;

    void initModel(Ref<RaraPak> pak) override { _pak = pak; }
    PROPERTY Ref<RaraPak> pak() const { return _pak.get(); }

    // Returns the path of the package with the font for this language, or for the current language if none is given.
    // Returns null if there is no such font.
    Text createResourcePathString(Text language = nullptr) const;
    // Returns the path of the package with the font. This function and those below look up the font on first use, and
    // again after refreshData().
    Text getResourcePath() override;
    Text getExternalLinkageName() override;
    Ref<OrvixTextFieldDefinition> getDefinition();
    Ref<OrvixTextField> createOrvixTextField(Text localizationKey);
    // Looks up the font again. Must be called after the language has changed.
    void refreshData();

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;

private:
    void ensureInitialized();
    Text fontKey(Text language) const;

    Weak<RaraPak> _pak;
    Text _resourcePath;
    Text _externalLinkageName;
    bool _initialized = false;
};
