#pragma once

#include "starpak/definition/IExternalRaraPakMediaDefinition.h"
#include "starpak/definition/MediaDefinition.h"
#include "starpak/definition/starclip/RaraClipControlTags.h"

class RaraClip;
class RaraPak;

// Things that clips can contain, apart from pictures, texts and clips of the same package.

// A clip of another package.
class ExternalRaraClipDefinition : public MediaDefinition, public virtual IExternalRaraPakMediaDefinition {
    CLASS()
public:
    Text linkageName;
    // The path of the other package. "*" stands for any package that exports the clip, and "embedded_pak://..." for a
    // package that is embedded in this one.
    Text resourcePath = "";
    Text externalLinkageName = "";

    void initModel(Ref<RaraPak> pak) override { _pak = pak; }
    PROPERTY Ref<RaraPak> pak() const { return _pak.get(); }
    // The name of the other package in the library, or "*".
    Text getResourcePath() override;
    Text getExternalLinkageName() override { return externalLinkageName; }
    // Creates the clip. sourcePak is only named in the error if the clip can't be found.
    Ref<RaraClip> createRaraClip(bool performInit, Ref<RaraPak> sourcePak);

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;

private:
    Weak<RaraPak> _pak;
};

// A package whose bytes are part of another package.
class EmbeddedRaraPakDefinition : public MediaDefinition {
    CLASS()
public:
    static constexpr const char* kPrefix = "embedded_pak://";
    // Returns the name in the library of a package to which `outerPak` refers by this path. The name of an embedded
    // package begins with that of the outer one, because other packages can contain one with the same path. Any other
    // path is returned unchanged.
    static Text registeredName(Text outerPak, Text path);

    // The name by which clips of the outer package refer to this one: "embedded_pak://...".
    Text name = "";
    int binaryDataDefinitionId = 0;

    void initModel(Ref<RaraPak>) {}

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};

// What a button shows in each state.
class SimpleButtonDefinition : public MediaDefinition {
    CLASS()
public:
    Ref<List<Ref<RaraClipPlaceObject>>> up = make<List<Ref<RaraClipPlaceObject>>>();
    Ref<List<Ref<RaraClipPlaceObject>>> over = make<List<Ref<RaraClipPlaceObject>>>();
    Ref<List<Ref<RaraClipPlaceObject>>> down = make<List<Ref<RaraClipPlaceObject>>>();
    // The area that reacts to touches. It is stored in packages, but never used.
    Ref<List<Ref<RaraClipPlaceObject>>> hitTest = make<List<Ref<RaraClipPlaceObject>>>();

    // Looks up the pictures and other items that the button shows. This can't be done earlier, because they may come
    // after the button in the package file.
    void initModel(Ref<Map<int, Ref<IRaraPakMediaDefinition>>> definitionsById);

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void destroy() override;
};

// An object that scrolls, usually a text.
class MarqueeElementDefinition : public MediaDefinition {
    CLASS()
public:
    int scrolledObjectDefinitionId = 0;
    // How fast the object scrolls; -1 if it isn't specified.
    int pixelsPerSecond = -1;
    // How long the object stands still at each end. -1 if it isn't specified.
    int stopDurationMillis = -1;

    PROPERTY Ref<RaraPakMediaType> mediaType() const override;
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
};
