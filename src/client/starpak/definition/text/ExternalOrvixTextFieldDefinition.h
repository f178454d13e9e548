#pragma once

#include "starpak/definition/IExternalRaraPakMediaDefinition.h"
#include "starpak/definition/MediaDefinition.h"
#include "starpak/definition/text/OrvixTextFieldDefinition.h"

class OrvixTextField;

// A text in a bitmap font of another package, which may be a different one for each language.
class ExternalOrvixTextFieldDefinition : public MediaDefinition, public virtual IExternalRaraPakMediaDefinition {
    CLASS()
public:
    static constexpr int MISSING_CHAR_SPACING = -1000;

    Text linkageName;
    // Of a shared bitmap font (SharedOrvixTextFields), or null.
    Text externalId;
    // What is recorded, for texts without such an id.
    Text recordedResourcePath;
    Text recordedLinkageName;
    // What the font's own record says holds where these say nothing.
    UNLISTED std::optional<Rectangle> bounds;
    int charSpacing = MISSING_CHAR_SPACING;
    Ref<Align> hAlign;
    Ref<Align> vAlign;

    void initModel(Ref<RaraPak> pak) override { _pak = pak; }
    PROPERTY Ref<RaraPak> pak() const { return _pak.get(); }

    // The package of the font for a language, the current one if none is given; null when none is known.
    Text createResourcePathString(Text language = nullptr) const;
    // Looked up once, until refreshData().
    Text getResourcePath() override;
    Text getExternalLinkageName() override;
    Ref<OrvixTextFieldDefinition> getDefinition();
    Ref<OrvixTextField> createOrvixTextField(Text localizationKey);
    // After the language has changed.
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
