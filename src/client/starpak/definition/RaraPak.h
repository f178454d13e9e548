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

// An asset package: clips, pictures, sounds, texts and script classes, which can be found by id or by linkage name. It
// is read from the bytes of a file, named, initialised, and registered in RaraPakLibrary. Its pictures and sounds can
// be loaded and released while it is registered.
class RaraPak : public Object {
    CLASS()
public:
    RaraPak();

    // The number of the next upload to the GPU. It makes the upload's id unique.
    static inline int RunningId = 0;
    static inline bool AsyncReadSupported = false;

    // ---- Reading ----

    // Reads a package, or throws an error if the bytes are not a valid package. With a configuration, the clips,
    // pictures and texts are read over several frames, and the configuration's callbacks are called at the end.
    static Ref<RaraPak> readPak(
        Ref<Bytes> bytes, Ref<PakReadLevel> level, Ref<RaraPakAsyncReadConfig> config = nullptr);
    // Reads only the bytes of pictures, sounds and embedded packages.
    static Ref<List<Ref<IRaraPakMediaDefinition>>> readBinaryDefinitions(Ref<Bytes> bytes);
    static bool isRaraPak(Ref<Bytes> bytes);
    static void assertMagicNumber(Ref<RaraPakInputStream> stream);
    // Returns where the compressed bytes are, or null if the file is not a compressed package.
    static Ref<RaraPakCompressionData> checkCompressedPak(Ref<Bytes> bytes);
    // Returns the file name without its folders.
    static Text computeShortName(Text path);

    void readFromBytes(Ref<Bytes> bytes, Ref<PakReadLevel> level, Ref<RaraPakAsyncReadConfig> config = nullptr);
    // Builds the indexes in which items are found by id and by linkage name. Must be called after everything has been
    // read and the name of the package has been set.
    void init();
    // onRegister() starts the scripts of the package, and onRemovedFromLibrary() stops them. RaraPakLibrary calls both.
    void onRegister();
    void onRemovedFromLibrary();
    // Destroys the package with all its definitions.
    void kill();

    PROPERTY Ref<RaraPakVersion> version() const { return _version; }
    PROPERTY Ref<PakInformation> pakInformation() const { return _information; }
    PROPERTY Text name() const { return _name; }
    PROPERTY void setName(Text name);
    PROPERTY Text shortName() const { return _shortName; }
    // Values that the clips of the package share.
    PROPERTY Ref<HashMap> sharedMap() const { return _sharedMap; }

    // ---- Content ----

    PROPERTY Ref<List<Ref<IRaraPakMediaDefinition>>> definitions() const { return _definitions; }
    // Returns the item of the package with this id, or null if there is none. getLinkageItem() finds an item by its
    // linkage name instead.
    Ref<IRaraPakMediaDefinition> getDefinition(int id) const;
    PROPERTY Ref<Map<int, Ref<IRaraPakMediaDefinition>>> definitionsById() const { return _definitionsById; }
    Ref<LinkageItem> getLinkageItem(Text linkageName) const;
    bool containsLinkageItem(Text linkageName) const { return bool(getLinkageItem(linkageName)); }
    // The linkage names of all exported items. A name that is exported twice is in the list twice.
    PROPERTY Ref<List<Text>> allLinkageNames() const { return _allLinkageNames; }
    Ref<SvmClass> getClassByFQDN(Text linkageName) const;
    // Adds a class. RaraPakLibrary finds it by name only after rebuildLinkageMap().
    void registerNewClass(Ref<SvmClass> scriptClass);
    PROPERTY Ref<LocalizedStrings> localizedStrings() const { return _localizedStrings; }
    PROPERTY void setLocalizedStrings(Ref<LocalizedStrings> strings) { _localizedStrings = std::move(strings); }
    PROPERTY Ref<List<Ref<IExternalRaraPakMediaDefinition>>> externalDefinitions() const
    {
        return _externalDefinitions;
    }
    bool hasExternalMediaDefinitions() const { return !_externalDefinitions->isEmpty(); }
    // Returns the paths of the other packages whose items this package uses, without duplicates.
    Ref<List<Text>> getExternalDefinitionPaks() const;

    // Creates a clip from the item with this linkage name. Throws an error if the package has no such item, or if it
    // isn't a clip. createAnimatedBitmapInstance() does the same for animated bitmaps.
    Ref<RaraClip> createRaraClipInstance(Text linkageName);
    Ref<AnimatedBitmap2> createAnimatedBitmapInstance(Text linkageName);
    // Creates an object from the item with this linkage name: a clip, an animated bitmap, an image, or an object of a
    // script class.
    Ref<Object> createInstance(Text linkageName);

    // ---- Pictures ----

    PROPERTY Ref<RaraPakMediaState> mediaState() const { return _mediaState; }
    PROPERTY void setMediaState(Ref<RaraPakMediaState> state);
    PROPERTY Ref<Signal<Ref<RaraPak>>> mediaStateChanged() const { return _mediaStateChanged; }

    // Returns the texture of a picture, or null while it is not on the GPU. Throws an error if the id is not that of a
    // picture, or if the package's media are not loaded.
    Ref<Texture> getTexture(int bitmapId) const;
    Ref<Texture> getTextureByLinkage(Text linkageName) const;
    Text getTextureName(int bitmapId) const { return _textureNames->get(bitmapId); }
    static bool hasTextureName(Ref<IRaraPakMediaDefinition> definition);
    // Returns the large image that contains the picture.
    Ref<TextureAtlasData> getTextureAtlasData(int bitmapId) const;
    // The textures that are on the GPU, by name.
    PROPERTY Ref<Map<Text, Ref<Texture>>> textures() const { return _textures; }
    PROPERTY Ref<List<Ref<TextureAtlasDefinition>>> texturesAtlasDefinitions() const { return _atlases; }
    bool isInGpu() const;
    bool containsImageFormatMismatch() const;

    // synchedUploadToGPU() uploads the pictures of all texture atlases to the GPU, and synchedUploadTextureAtlas()
    // those of a single one. They return when the pictures are on the GPU.
    void synchedUploadToGPU(bool skipLazyDefinitions);
    void synchedUploadTextureAtlas(Text atlasName, bool skipLazyDefinitions = true);
    // Releases the pictures of one texture atlas from the GPU. The two functions below release those of all atlases,
    // from the GPU or from memory.
    void disposeTextureAtlas(Text atlasName);
    void disposeAllTexturesFromGPU();
    void disposeAllTexturesFromRAM();
    // Releases all pictures and sounds. Does nothing if they are not loaded.
    void disposeAllMediaFromGpuAndRam();
    // Restores the bytes of the pictures and sounds, which may have been cleared, after the package file was read
    // again.
    void copyBinaryDefinitionsData(Ref<List<Ref<IRaraPakMediaDefinition>>> binaryDefinitions);

    // ---- Sounds ----

    PROPERTY Ref<List<Ref<IRaraPakSound>>> sounds() const { return _sounds; }
    PROPERTY Ref<List<Ref<SoundPackageDefinition>>> soundPackages() const { return _soundPackages; }
    Ref<IRaraPakSound> getSoundByLinkage(Text linkageName) const;
    // Plays a sound of the package. Returns null if the sound can't be played. Never throws an error.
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
    // Releases the letters of bitmap fonts and the bitmaps of animations, which use parts of the textures.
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
