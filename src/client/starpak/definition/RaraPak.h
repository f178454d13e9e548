#pragma once

#include "platform/display/Texture.h"
#include "starpak/definition/IExternalRaraPakMediaDefinition.h"
#include "starpak/definition/LinkageItem.h"
#include "starpak/definition/PakInformation.h"
#include "starpak/definition/PakReadLevel.h"
#include "starpak/definition/RaraPakMediaState.h"
#include "starpak/definition/RaraPakVersion.h"

class AnimatedBitmap2;
class AnimatedBitmapDefinition;
class BinaryDataDefinition;
class HashMap;
class IRaraPakSound;
class LocalizedStrings;
class OrvixTextFieldDefinition;
class RaraClip;
class RaraPakAsyncReadConfig;
class SoundDefinition;
class SoundPackageDefinition;
class SvmClass;
class TextureAtlasData;
class TextureAtlasDefinition;

// An asset package: clips, pictures, sounds, texts and script classes, by id and by the names under which it exports
// them. It is read from the bytes of a file, named, initialised, and registered in RaraPakLibrary; its pictures and
// sounds come and go while it stays there.
class RaraPak : public Object {
    CLASS()
public:
    RaraPak();

    // Numbers the uploads.
    static inline int RunningId = 0;
    static inline bool AsyncReadSupported = false;

    // ---- Reading ----

    // Any bytes end in a package or an error. With a configuration the clips, pictures and texts are read over several
    // frames, and it is told of the end.
    static Ref<RaraPak> readPak(
        Ref<Bytes> bytes, Ref<PakReadLevel> level, Ref<RaraPakAsyncReadConfig> config = nullptr);
    // Only the bytes of pictures, sounds and embedded packages.
    static Ref<List<Ref<IRaraPakMediaDefinition>>> readBinaryDefinitions(Ref<Bytes> bytes);
    static bool isRaraPak(Ref<Bytes> bytes);
    static void assertMagicNumber(Ref<RaraPakInputStream> stream);
    // Where the packed bytes of a compressed package are; null for any other file.
    static Ref<RaraPakCompressionData> checkCompressedPak(Ref<Bytes> bytes);
    // Without the folders.
    static Text computeShortName(Text path);

    void readFromBytes(Ref<Bytes> bytes, Ref<PakReadLevel> level, Ref<RaraPakAsyncReadConfig> config = nullptr);
    // Builds the indexes, once everything is read and the name is set.
    void init();
    // Called by the library: they start and stop the package's scripts.
    void onRegister();
    void onRemovedFromLibrary();
    // The end of the package and of all its definitions.
    void kill();

    PROPERTY Ref<RaraPakVersion> version() const { return _version; }
    PROPERTY Ref<PakInformation> pakInformation() const { return _information; }
    PROPERTY Text name() const { return _name; }
    PROPERTY void setName(Text name);
    PROPERTY Text shortName() const { return _shortName; }
    // Values that the package's clips share.
    PROPERTY Ref<HashMap> sharedMap() const { return _sharedMap; }

    // ---- What is in it ----

    PROPERTY Ref<List<Ref<IRaraPakMediaDefinition>>> definitions() const { return _definitions; }
    // Null for what the package does not have, here and below.
    Ref<IRaraPakMediaDefinition> getDefinition(int id) const;
    PROPERTY Ref<Map<int, Ref<IRaraPakMediaDefinition>>> definitionsById() const { return _definitionsById; }
    Ref<LinkageItem> getLinkageItem(Text linkageName) const;
    bool containsLinkageItem(Text linkageName) const { return bool(getLinkageItem(linkageName)); }
    // A name that is exported twice is in here twice.
    PROPERTY Ref<List<Text>> allLinkageNames() const { return _allLinkageNames; }
    Ref<SvmClass> getClassByFQDN(Text linkageName) const;
    // Its name can be looked up in the library after RaraPakLibrary::rebuildLinkageMap().
    void registerNewClass(Ref<SvmClass> scriptClass);
    PROPERTY Ref<LocalizedStrings> localizedStrings() const { return _localizedStrings; }
    PROPERTY void setLocalizedStrings(Ref<LocalizedStrings> strings) { _localizedStrings = std::move(strings); }
    PROPERTY Ref<List<Ref<IExternalRaraPakMediaDefinition>>> externalDefinitions() const
    {
        return _externalDefinitions;
    }
    bool hasExternalMediaDefinitions() const { return !_externalDefinitions->isEmpty(); }
    // The packages that they are in, each once.
    Ref<List<Text>> getExternalDefinitionPaks() const;

    // What is exported under a name, as a new object; an error when it is missing or of another kind.
    Ref<RaraClip> createRaraClipInstance(Text linkageName);
    Ref<AnimatedBitmap2> createAnimatedBitmapInstance(Text linkageName);
    // A clip, an animated bitmap, an image, or an object of a script class.
    Ref<Object> createInstance(Text linkageName);

    // ---- Pictures ----

    PROPERTY Ref<RaraPakMediaState> mediaState() const { return _mediaState; }
    PROPERTY void setMediaState(Ref<RaraPakMediaState> state);
    PROPERTY Ref<Signal<Ref<RaraPak>>> mediaStateChanged() const { return _mediaStateChanged; }

    // Null while its atlas is not on the GPU. An error for an id that is no bitmap, and for a package not in memory.
    Ref<Texture> getTexture(int bitmapId) const;
    Ref<Texture> getTextureByLinkage(Text linkageName) const;
    Text getTextureName(int bitmapId) const { return _textureNames->get(bitmapId); }
    static bool hasTextureName(Ref<IRaraPakMediaDefinition> definition);
    // The large image in which the bitmap is.
    Ref<TextureAtlasData> getTextureAtlasData(int bitmapId) const;
    // By name, as far as they are on the GPU.
    PROPERTY Ref<Map<Text, Ref<Texture>>> textures() const { return _textures; }
    PROPERTY Ref<List<Ref<TextureAtlasDefinition>>> texturesAtlasDefinitions() const { return _atlases; }
    bool isInGpu() const;
    bool containsImageFormatMismatch() const;

    // Within the call.
    void synchedUploadToGPU(bool skipLazyDefinitions);
    void synchedUploadTextureAtlas(Text atlasName, bool skipLazyDefinitions = true);
    void disposeTextureAtlas(Text atlasName);
    void disposeAllTexturesFromGPU();
    void disposeAllTexturesFromRAM();
    // Only of a package in memory, which then is not there any more.
    void disposeAllMediaFromGpuAndRam();
    // Takes over the bytes of a file that was read again.
    void copyBinaryDefinitionsData(Ref<List<Ref<IRaraPakMediaDefinition>>> binaryDefinitions);

    // ---- Sounds ----

    PROPERTY Ref<List<Ref<IRaraPakSound>>> sounds() const { return _sounds; }
    PROPERTY Ref<List<Ref<SoundPackageDefinition>>> soundPackages() const { return _soundPackages; }
    Ref<IRaraPakSound> getSoundByLinkage(Text linkageName) const;
    // Null when it can't be played; never an error.
    Ref<SoundDefinition> playSound(Text linkageName);
    Function<void()> playSoundFunction(Text linkageName);

private:
    void completeDefinitions(const List<Ref<IRaraPakMediaDefinition>>& media);
    void resetIndexes();
    void addToIndexes(Ref<IRaraPakMediaDefinition> definition);
    void bind(Ref<IRaraPakMediaDefinition> definition);
    void exportItem(Ref<LinkageItem> item);
    void addAtlas(Ref<TextureAtlasDefinition> atlas);
    void addSound(Ref<IRaraPakSound> sound);
    // Pictures that definitions have cut out of others.
    void disposeDerivedTextures();
    void upload(Text idPrefix, bool skipLazyDefinitions, Text atlasName);

    Ref<RaraPakVersion> _version = make<RaraPakVersion>();
    Ref<PakInformation> _information;
    Text _name, _shortName;
    Ref<HashMap> _sharedMap;
    Ref<List<Ref<IRaraPakMediaDefinition>>> _definitions;
    Ref<Map<int, Ref<IRaraPakMediaDefinition>>> _definitionsById;
    Ref<Map<Text, Ref<LinkageItem>>> _linkageItems;
    Ref<List<Text>> _allLinkageNames;
    Ref<Map<Text, Ref<SvmClass>>> _classes;
    Ref<LocalizedStrings> _localizedStrings;
    Ref<List<Ref<IExternalRaraPakMediaDefinition>>> _externalDefinitions;
    Ref<RaraPakMediaState> _mediaState = RaraPakMediaState::DownloadingToMobileDisk;
    Ref<Signal<Ref<RaraPak>>> _mediaStateChanged = make<Signal<Ref<RaraPak>>>();
    Ref<Map<int, Text>> _textureNames;
    Ref<Map<Text, Ref<Texture>>> _textures;
    Ref<List<Ref<TextureAtlasDefinition>>> _atlases;
    Ref<List<Ref<OrvixTextFieldDefinition>>> _bitmapFonts;
    Ref<List<Ref<AnimatedBitmapDefinition>>> _films;
    Ref<List<Ref<IRaraPakSound>>> _sounds;
    Ref<Map<int, Ref<IRaraPakSound>>> _soundsById;
    Ref<List<Ref<SoundPackageDefinition>>> _soundPackages;
};
