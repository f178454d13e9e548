#pragma once

#include "starpak/definition/IExternalRaraPakMediaDefinition.h"
#include "starpak/definition/MediaDefinition.h"
#include "starpak/definition/starclip/RaraClipControlTags.h"

class RaraClip;
class RaraPak;

// Things that clips place beside pictures, texts and other clips.

// A clip of another package.
class ExternalRaraClipDefinition : public MediaDefinition, public virtual IExternalRaraPakMediaDefinition {
    CLASS()
public:
    Text linkageName;
    // "*" for any package that exports the clip; "embedded_pak://..." for one inside this package.
    Text resourcePath = "";
    Text externalLinkageName = "";

    void initModel(Ref<RaraPak> pak) override { _pak = pak; }
    PROPERTY Ref<RaraPak> pak() const { return _pak.get(); }
    Text getResourcePath() override { return resourcePath; }
    Text getExternalLinkageName() override { return externalLinkageName; }
    // The source is the package that is named when the clip can't be found.
    Ref<RaraClip> createRaraClip(bool performInit, Ref<RaraPak> sourcePak);

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;

private:
    Weak<RaraPak> _pak;
};

// A whole package in the bytes of another one.
class EmbeddedRaraPakDefinition : public MediaDefinition {
    CLASS()
public:
    // By which external definitions refer to it: "embedded_pak://...".
    Text name = "";
    int binaryDataDefinitionId = 0;

    void initModel(Ref<RaraPak>) {}

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// What a button shows in each of its states.
class SimpleButtonDefinition : public MediaDefinition {
    CLASS()
public:
    Ref<List<Ref<RaraClipPlaceObject>>> up = make<List<Ref<RaraClipPlaceObject>>>();
    Ref<List<Ref<RaraClipPlaceObject>>> over = make<List<Ref<RaraClipPlaceObject>>>();
    Ref<List<Ref<RaraClipPlaceObject>>> down = make<List<Ref<RaraClipPlaceObject>>>();
    // Never shown.
    Ref<List<Ref<RaraClipPlaceObject>>> hitTest = make<List<Ref<RaraClipPlaceObject>>>();

    // Unlike a clip it may show what comes after it in the file.
    void initModel(Ref<Map<int, Ref<IRaraPakMediaDefinition>>> definitionsById);

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override;
};

// An object that scrolls, as a rule a text.
class MarqueeElementDefinition : public MediaDefinition {
    CLASS()
public:
    int scrolledObjectDefinitionId = 0;
    // -1 when not given.
    int pixelsPerSecond = -1;
    // Of each pause; -1 when not given.
    int stopDurationMillis = -1;

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};
