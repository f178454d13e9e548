/*
 * Turns the bytes of a package file into items that refer to each other, creates objects from
 * them, and loads and releases their textures and sounds. The order of calls matters:
 * readFromBytes() fills _definitions, init() builds the indexes from that list, and only then can
 * items be found by id or linkage name. Textures take a further step: a picture's id leads to a
 * texture name, and listeners on the atlas parts keep the map from names to textures up to date.
 * _mediaState guards this path, since getTexture() throws and disposeAllMediaFromGpuAndRam() does
 * nothing unless it is InRAM.
 */
#include "starpak/definition/RaraPak.h"

#include "common/sound/SoundDefinition.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HashMap.h"
#include "gpu/PakGPULoadTask.h"
#include "platform/log/Log.h"
#include "starpak/LinkageItemNotFoundError.h"
#include "starpak/definition/PakConstantPool.h"
#include "starpak/definition/RaraPakAsyncReader.h"
#include "starpak/definition/RaraPakMediaType.h"
#include "starpak/definition/RecordLayouts.h"
#include "starpak/definition/starscript/vm/SvmClassInstance.h"
#include "starpak/ui/AnimatedBitmap2.h"
#include "starpak/ui/BitmapImage.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(RaraPak::record);

constexpr uint8_t kMagic[] = {10, 5, 5, 5, 10, 12, 0, 5};

// Empty indexes let lookups on a package that wasn't read yet find nothing, instead of meeting
// null pointers.
RaraPak::RaraPak() : _sharedMap(make<HashMap>()) { resetIndexes(); }

// ---- Reading ----

Ref<RaraPak> RaraPak::readPak(Ref<Bytes> bytes, Ref<PakReadLevel> level, Ref<RaraPakAsyncReadConfig> config)
{
    auto pak = make<RaraPak>();
    // With a config and the level Full, this can return before all items are there. The config's
    // callback tells when they are.
    pak->readFromBytes(bytes, level, config);
    return pak;
}

Ref<List<Ref<IRaraPakMediaDefinition>>> RaraPak::readBinaryDefinitions(Ref<Bytes> bytes)
{
    return readPak(bytes, PakReadLevel::BinaryDataDefinitions)->definitions();
}

bool RaraPak::isRaraPak(Ref<Bytes> bytes)
{
    auto& data = bytes->data;
    // The size is checked first, because std::equal would read past the end of shorter input.
    return data.size() >= sizeof kMagic && std::equal(std::begin(kMagic), std::end(kMagic), data.begin());
}

void RaraPak::assertMagicNumber(Ref<RaraPakInputStream> stream)
{
    for (uint8_t byte : kMagic)
        if (stream->bytesAvailable() == 0 || uint8_t(stream->readByte()) != byte)
            throw Error("RaraPak read failed - magic number violation");
}

static Ref<RaraPakVersion> readVersion(RaraPakInputStream& stream)
{
    // These reads happen from left to right. As arguments of make() they could run in any order
    // and mix up the parts of the version.
    int x = stream.readInt(), y = stream.readInt(), z = stream.readInt();
    auto version = make<RaraPakVersion>(x, y, z);
    if (x < 4)
        throw Error("PAK Version " + version->toString() + " is not supported (minimum is 4.0.0)");
    return version;
}

Ref<RaraPakCompressionData> RaraPak::checkCompressedPak(Ref<Bytes> bytes)
{
    // Null means that there is nothing to decompress, whether the bytes are another format or a
    // plain package. A package with a version below 4 still throws.
    if (!isRaraPak(bytes))
        return nullptr;
    auto stream = make<RaraPakInputStream>(bytes);
    assertMagicNumber(stream);
    stream->setVersion(readVersion(*stream));
    // Older packages are never compressed.
    auto information = stream->major() >= 7 ? stream->readRecord<PakInformation>() : nullptr;
    if (!information || !information->compressed)
        return nullptr;
    // The length stands right before the compressed bytes, so once it has been read, position() is
    // the offset of the first of them.
    int length = stream->readInt();
    return make<RaraPakCompressionData>(stream->position(), length, information->targetCompression);
}

Text RaraPak::computeShortName(Text path)
{
    std::string_view name = path.view();
    // If there is no separator, rfind() returns npos, and npos + 1 is 0, so nothing is cut off. In
    // "gfx/lobby/main.pak" the last slash is at 9, so 10 characters go and "main.pak" remains.
    name.remove_prefix(name.rfind('\\') + 1);
    name.remove_prefix(name.rfind('/') + 1);
    return name;
}

void RaraPak::readFromBytes(Ref<Bytes> bytes, Ref<PakReadLevel> level, Ref<RaraPakAsyncReadConfig> config)
{
    // The levels below Full end in this call before readFromBytes() returns. Only a full read with
    // a config reports from the reader's thread.
    auto complete = [&] {
        if (config)
            config->onAsyncReadCompleted(this);
    };
    auto stream = make<RaraPakInputStream>(bytes);
    assertMagicNumber(stream);
    _version = readVersion(*stream);
    stream->setVersion(_version);
    if (level == PakReadLevel::Version)
        return complete();
    bool informationFirst = stream->major() >= 5;
    if (informationFirst)
        _information = stream->readRecord<PakInformation>();
    // In a new package of version 4, _information is still null here, because the file has it
    // after the binary data. Reading then goes on until it has been found, and stops at the check
    // for Full.
    if (level == PakReadLevel::PakInformation && _information)
        return complete();
    if (stream->major() >= 12) {
        // The pool is attached to the stream before it is filled, so that its records can look up
        // texts in it while they are being read.
        stream->setConstantPool(make<PakConstantPool>());
        stream->constantPool()->readConstantPool(stream);
    }
    _definitions = make<List<Ref<IRaraPakMediaDefinition>>>();
    for (auto data : stream->readRecords<BinaryDataDefinition>())
        _definitions->push(data);
    if (!informationFirst)
        _information = stream->readRecord<PakInformation>();
    if (level != PakReadLevel::Full)
        return complete();
    if (!config)
        return completeDefinitions(*stream->readRecords<IRaraPakMediaDefinition>());
    GreenThreadManager::instance()->addThread(make<RaraPakAsyncReader>(config, stream,
        Function<void(Ref<List<Ref<IRaraPakMediaDefinition>>>)>(
            this, [this, told = config->onAsyncReadCompleted](Ref<List<Ref<IRaraPakMediaDefinition>>> media) {
                // Must come first, so that the callback finds the complete list. The callback
                // itself was copied into the lambda, which therefore doesn't need the config
                // later.
                completeDefinitions(*media);
                told(this);
            })));
}

void RaraPak::completeDefinitions(const List<Ref<IRaraPakMediaDefinition>>& media)
{
    _definitions->append(media);
    // The sounds inside a sound package become items of their own, so they can be found by id and
    // linkage name. The loop walks over a copy, because push() can move the list's elements and
    // make iterators invalid.
    for (auto& definition : std::vector(_definitions->items()))
        if (auto package = as<SoundPackageDefinition>(definition))
            for (auto sound : package->soundDefinitions)
                _definitions->push(sound);
}

// ---- Indexes ----

void RaraPak::resetIndexes()
{
    // Makes new objects instead of clearing the old ones. Listeners from an earlier addAtlas()
    // hold the old texture map and so can't write into the new one.
    _linkageItems = make<Map<Text, Ref<LinkageItem>>>();
    _allLinkageNames = make<List<Text>>();
    _definitionsById = make<Map<int, Ref<IRaraPakMediaDefinition>>>();
    _textureNames = make<Map<int, Text>>();
    _textures = make<Map<Text, Ref<Texture>>>();
    _atlases = make<List<Ref<TextureAtlasDefinition>>>();
    _bitmapFonts = make<List<Ref<OrvixTextFieldDefinition>>>();
    _films = make<List<Ref<AnimatedBitmapDefinition>>>();
    _sounds = make<List<Ref<IRaraPakSound>>>();
    _soundsById = make<Map<int, Ref<IRaraPakSound>>>();
    _soundPackages = make<List<Ref<SoundPackageDefinition>>>();
    _externalDefinitions = make<List<Ref<IExternalRaraPakMediaDefinition>>>();
}

void RaraPak::init()
{
    if (notifyAspect<"RaraPak.init">(this))
        return;
    resetIndexes();
    for (auto definition : _definitions)
        addToIndexes(definition);
    // Clips need the names of the atlases, which can come later in the file.
    for (auto definition : _definitions)
        if (auto atlas = as<TextureAtlasDefinition>(definition))
            addAtlas(atlas);
    // Needs the complete id index, because an item can refer to one that comes later in the file,
    // such as a text to its font.
    for (auto definition : _definitions)
        bind(definition);
}

void RaraPak::addToIndexes(Ref<IRaraPakMediaDefinition> definition)
{
    _definitionsById->set(definition->definitionId(), definition);
    if (auto item = as<LinkageItem>(definition))
        exportItem(item);
    // A picture only has the name of its texture. getTexture() goes from the id to this name, and
    // from there to the texture.
    auto kind = definition->mediaType();
    if (kind == RaraPakMediaType::BitmapData)
        _textureNames->set(definition->definitionId(), as<BitmapDataDefinition>(definition)->textureName());
    else if (kind == RaraPakMediaType::VectorShapeBitmap)
        _textureNames->set(definition->definitionId(), as<VectorShapeBitmapDefinition>(definition)->textureName());
    else if (kind == RaraPakMediaType::LocalizedStrings)
        _localizedStrings = as<LocalizedStrings>(definition);
    else if (auto external = as<IExternalRaraPakMediaDefinition>(definition)) {
        external->initModel(this);
        _externalDefinitions->push(external);
    }
}

void RaraPak::exportItem(Ref<LinkageItem> item)
{
    Text name = item->linkageName();
    if (name.isNull())
        return;
    // If two items have the same name, the last one is found by it, but the list of names contains
    // it twice.
    _linkageItems->set(name, item);
    _allLinkageNames->push(name);
}

// Connects the definition with the other ones to which it refers.
void RaraPak::bind(Ref<IRaraPakMediaDefinition> definition)
{
    auto kind = definition->mediaType();
    // The class is tested here, not the media type, so dynamic texts take this branch as well as
    // plain ones.
    if (auto text = as<OutlineTextDefinition>(definition)) {
        text->fontDefinition = as<FontDefinition>(getDefinition(text->fontId));
        if (auto dynamic = as<DynamicTextDefinition>(text))
            dynamic->initModel(this);
    } else if (kind == RaraPakMediaType::Sound) {
        auto sound = as<RaraPakSoundDefinition>(definition);
        sound->binaryDefinition = as<BinaryDataDefinition>(getDefinition(sound->binaryDefinitionId));
        addSound(sound);
    } else if (kind == RaraPakMediaType::SoundPackage) {
        auto package = as<SoundPackageDefinition>(definition);
        package->initModel(this);
        _soundPackages->push(package);
        for (auto sound : package->soundDefinitions)
            addSound(sound);
    } else if (kind == RaraPakMediaType::RaraClip) {
        as<RaraClipDefinition>(definition)->initModel(this);
    } else if (kind == RaraPakMediaType::ImageSprite) {
        as<ImageSpriteDefinition>(definition)->initModel(this);
    } else if (kind == RaraPakMediaType::SimpleButton) {
        as<SimpleButtonDefinition>(definition)->initModel(_definitionsById);
    } else if (kind == RaraPakMediaType::OrvixTextField) {
        auto font = as<OrvixTextFieldDefinition>(definition);
        font->initModel(this);
        _bitmapFonts->push(font);
    } else if (kind == RaraPakMediaType::AnimatedBitmap) {
        auto film = as<AnimatedBitmapDefinition>(definition);
        film->setPak(this);
        _films->push(film);
    } else if (kind == RaraPakMediaType::SvmClass) {
        auto script = as<SvmClass>(definition);
        script->setPak(this);
        if (!_classes)
            _classes = make<Map<Text, Ref<SvmClass>>>();
        _classes->set(script->linkageName(), script);
    }
}

void RaraPak::addAtlas(Ref<TextureAtlasDefinition> atlas)
{
    _atlases->push(atlas);
    atlas->initByPak(this);
    // Each picture keeps the same texture, so that objects on the screen show it again when it is reloaded.
    auto lasting = make<Map<Text, Ref<Texture>>>();
    // The map owns the listeners. If the package did, it would contain a reference to itself and never be deleted.
    using Listener = Function<void(Ref<TextureAtlasData>)>;
    // On the first upload, a picture's texture is stored in `lasting`. On a later one, the stored
    // texture takes over the new content, so objects that hold it needn't be told.
    Listener addTextures(_textures, [textures = _textures, lasting](Ref<TextureAtlasData> part) {
        for (Text name : part->textureAtlas->getNames()) {
            auto texture = part->textureAtlas->getTexture(name);
            if (auto known = lasting->get(name))
                known->replaceBy(texture);
            else
                lasting->set(name, texture);
            textures->set(name, lasting->get(name));
        }
    });
    // `lasting` keeps the textures. While the atlas is away, getTexture() finds none, and the next
    // upload puts the same objects back.
    Listener removeTextures(_textures, [textures = _textures](Ref<TextureAtlasData> part) {
        for (Text name : part->textureAtlas->getNames())
            textures->remove(name);
    });
    for (auto part : atlas->textureAtlasDatas) {
        part->uploadedToGpu()->add(addTextures);
        part->disposingFromGpu()->add(removeTextures);
    }
}

void RaraPak::addSound(Ref<IRaraPakSound> sound)
{
    _sounds->push(sound);
    _soundsById->set(sound->definitionId(), sound);
}

void RaraPak::onRegister()
{
    for (auto definition : _definitions)
        if (definition->mediaType() == RaraPakMediaType::SvmClass)
            as<SvmClass>(definition)->onRegister();
}

void RaraPak::onRemovedFromLibrary()
{
    for (auto definition : _definitions)
        if (definition->mediaType() == RaraPakMediaType::SvmClass)
            as<SvmClass>(definition)->onUnregister();
}

// The package must have left the library before, because unregisterLibrary() still needs its list
// of names and its definitions.
void RaraPak::kill()
{
    if (_definitions)
        for (auto definition : _definitions)
            definition->destroy();
    _mediaStateChanged->removeAll();
    _definitions = nullptr;
    _classes = nullptr;
    _information = nullptr;
    setName("");
    resetIndexes();
}

// Changes only the package itself. For a registered package, use RaraPakLibrary::renameLibrary(),
// which also files it under the new name.
void RaraPak::setName(Text name)
{
    _name = name;
    _shortName = computeShortName(name);
}

// ---- What is in it ----

Ref<IRaraPakMediaDefinition> RaraPak::getDefinition(int id) const { return _definitionsById->get(id); }
Ref<LinkageItem> RaraPak::getLinkageItem(Text linkageName) const { return _linkageItems->get(linkageName); }
Ref<SvmClass> RaraPak::getClassByFQDN(Text name) const { return _classes ? _classes->get(name) : nullptr; }

void RaraPak::registerNewClass(Ref<SvmClass> scriptClass)
{
    _definitions->push(scriptClass);
    if (!_classes)
        _classes = make<Map<Text, Ref<SvmClass>>>();
    _classes->set(scriptClass->linkageName(), scriptClass);
    exportItem(scriptClass);
}

static Text pathOf(IExternalRaraPakMediaDefinition& external)
{
    try {
        return external.getResourcePath();
    } catch (const std::exception&) {
        // The font was not found. This was already logged and only affects its texts, not the whole package.
        return nullptr;
    }
}

Ref<List<Text>> RaraPak::getExternalDefinitionPaks() const
{
    auto paths = make<List<Text>>();
    // Null and "*" name no certain package, and a path is listed only once: "a.pak", "*", "b.pak",
    // "a.pak" gives "a.pak", "b.pak".
    for (auto external : _externalDefinitions)
        if (Text path = pathOf(*external); !path.isNull() && path != "*" && !paths->contains(path))
            paths->push(path);
    return paths;
}

Ref<RaraClip> RaraPak::createRaraClipInstance(Text linkageName)
{
    auto item = getLinkageItem(linkageName);
    if (!item)
        throw Error("Linkage Item not found '" + linkageName + "', in pak: " + _name);
    if (item->mediaType() != RaraPakMediaType::RaraClip)
        throw Error("Linkage Item is not a RaraClip - '" + linkageName + "', in pak: " + _name);
    auto clip = make<RaraClip>();
    clip->constructRaraClip(this, as<RaraClipDefinition>(item), true);
    return clip;
}

Ref<AnimatedBitmap2> RaraPak::createAnimatedBitmapInstance(Text linkageName)
{
    auto item = getLinkageItem(linkageName);
    if (!item)
        throw Error("Linkage Item not found '" + linkageName + "', in pak: " + _name);
    if (item->mediaType() != RaraPakMediaType::AnimatedBitmap)
        throw Error("Linkage Item is not a AnimatedBitmap - '" + linkageName + "'");
    return make<AnimatedBitmap2>(as<AnimatedBitmapDefinition>(item));
}

Ref<Object> RaraPak::createInstance(Text linkageName)
{
    auto item = getLinkageItem(linkageName);
    if (!item)
        throw Error("Item not found '" + linkageName + "' in pak: " + _name);
    // Clips, films, bitmaps and scripts can be created by name. Other kinds, such as sounds, end
    // in the error below.
    auto kind = item->mediaType();
    if (kind == RaraPakMediaType::AnimatedBitmap)
        return createAnimatedBitmapInstance(linkageName);
    if (kind == RaraPakMediaType::RaraClip)
        return createRaraClipInstance(linkageName);
    if (kind == RaraPakMediaType::BitmapData)
        return make<BitmapImage>(this, item->definitionId());
    if (kind == RaraPakMediaType::SvmClass)
        return as<SvmClass>(item)->newInstance();
    throw Error("Linkage Item unknown - '" + linkageName + "' (" + kind->name() + ")");
}

// ---- Pictures ----

void RaraPak::setMediaState(Ref<RaraPakMediaState> state)
{
    if (state == _mediaState)
        return;
    logger.debug("Setting MediaState to: {0} pak:{1} #MediaState", state->name(), _name);
    // Set before the dispatch, so listeners that ask the package see the new state.
    _mediaState = state;
    _mediaStateChanged->dispatchInTurns(this);
}

Ref<Texture> RaraPak::getTexture(int bitmapId) const
{
    const Text* name = std::as_const(*_textureNames).find(bitmapId);
    // An id without a texture name is an error, and so is a package whose media aren't in RAM. If
    // they are, but the atlas isn't on the GPU, nothing is thrown and no texture is found.
    if (!name)
        throw Error(Text("Cannot get texture for definitionId ") + bitmapId);
    if (_mediaState != RaraPakMediaState::InRAM)
        throw Error("Pak not initialized: " + _name);
    return _textures->get(*name);
}

// Describes an item that has the wrong type, for error messages.
static Text shown(const Ref<LinkageItem>& item)
{
    return item.object()->toString() + "' (" + item->mediaType()->name() + ")";
}

Ref<Texture> RaraPak::getTextureByLinkage(Text linkageName) const
{
    auto item = getLinkageItem(linkageName);
    if (!item)
        throw LinkageItemNotFoundError("Texture not found - '" + linkageName + "'");
    // A vector picture is refused too, although it has a texture name as well.
    if (item->mediaType() != RaraPakMediaType::BitmapData)
        throw LinkageItemNotFoundError("Not a BitmapDataDefinition - '" + shown(item));
    return getTexture(item->definitionId());
}

bool RaraPak::hasTextureName(Ref<IRaraPakMediaDefinition> definition)
{
    auto kind = definition->mediaType();
    return kind == RaraPakMediaType::BitmapData || kind == RaraPakMediaType::VectorShapeBitmap;
}

Ref<TextureAtlasData> RaraPak::getTextureAtlasData(int bitmapId) const
{
    Text name = getTextureName(bitmapId);
    if (!name.isNull())
        for (auto atlas : _atlases)
            for (auto part : atlas->textureAtlasDatas)
                if (part->containsTextureName(name))
                    return part;
    return nullptr;
}

bool RaraPak::isInGpu() const
{
    auto& all = _atlases->items();
    // One atlas on the GPU is enough. Without atlases the result is false.
    return std::any_of(all.begin(), all.end(), [](auto& atlas) { return atlas->isUploadedInGpu(); });
}

bool RaraPak::containsImageFormatMismatch() const
{
    // init() must have run before registerLibrary() asks this, because the list of atlases is
    // empty until then and no mismatch would be found.
    auto& all = _atlases->items();
    return std::any_of(
        all.begin(), all.end(), [](auto& atlas) { return atlas->expectedImageFormat != atlas->imageFormat; });
}

void RaraPak::upload(Text idPrefix, bool skipLazyDefinitions, Text atlasName)
{
    make<PakGPULoadTask>(idPrefix + RunningId++, _name, skipLazyDefinitions, false, atlasName)->execute();
}

void RaraPak::synchedUploadToGPU(bool skipLazyDefinitions)
{
    upload("sync_pak_gpu_upload", skipLazyDefinitions, nullptr);
}

void RaraPak::synchedUploadTextureAtlas(Text atlasName, bool skipLazyDefinitions)
{
    upload("sync_pak_atlas_upload", skipLazyDefinitions, atlasName);
}

void RaraPak::disposeTextureAtlas(Text atlasName)
{
    for (auto atlas : _atlases) {
        if (atlas->name != atlasName)
            continue;
        if (!atlas->isUploadedInGpu())
            return;
        // Fonts that take their pictures from this atlas must let go of them before it is disposed
        // of. Fonts from other atlases stay.
        for (auto font : _bitmapFonts)
            if (atlas->containsTexture(getTextureName(font->bitmapId)))
                font->dispose();
        // Films that didn't use this atlas are cleared too, but they find their textures again quickly.
        for (auto film : _films)
            film->clearTextures();
        // Ends the search, so only the first atlas with this name is released.
        return atlas->disposeFromGPU();
    }
}

void RaraPak::disposeDerivedTextures()
{
    // Fonts and films hold textures that come from the atlases, so both disposal methods below
    // call this before they release the atlases.
    for (auto font : _bitmapFonts)
        font->dispose();
    for (auto film : _films)
        film->clearTextures();
}

void RaraPak::disposeAllTexturesFromGPU()
{
    disposeDerivedTextures();
    logger.debug("Disposing Textures from GPU, RaraPak: {0}", _name);
    for (auto atlas : _atlases)
        atlas->disposeFromGPU();
    // If the media were already released, they must stay in that state.
    if (_mediaState != RaraPakMediaState::AvailableToRAM && _mediaState != RaraPakMediaState::LoadingToRAM)
        setMediaState(RaraPakMediaState::InRAM);
}

void RaraPak::disposeAllTexturesFromRAM()
{
    disposeDerivedTextures();
    logger.debug("Disposing Textures from RAM, RaraPak: {0}", _name);
    for (auto atlas : _atlases)
        atlas->disposeFromRAM();
}

void RaraPak::disposeAllMediaFromGpuAndRam()
{
    // A package that is still loading, or whose media were released before, is left as it is, so a
    // second call changes nothing.
    if (_mediaState != RaraPakMediaState::InRAM) {
        logger.debug("Ignoring RaraPak Media dispose request (state={0}): {1}", _mediaState->name(), _name);
        return;
    }
    logger.debug("Disposing RaraPak Media: {0}", _name);
    // The state is InRAM here and stays so, which means that listeners hear nothing yet. They are
    // told once, by the last line, when the sounds are gone too.
    disposeAllTexturesFromGPU();
    disposeAllTexturesFromRAM();
    for (auto sound : _sounds)
        sound->disposeSound();
    setMediaState(RaraPakMediaState::AvailableToRAM);
}

void RaraPak::copyBinaryDefinitionsData(Ref<List<Ref<IRaraPakMediaDefinition>>> binaryDefinitions)
{
    // The fresh bytes are matched by id with the package's own items, so init() must have run. Ids
    // that the package doesn't know are skipped.
    for (auto definition : binaryDefinitions)
        if (auto own = as<BinaryDataDefinition>(getDefinition(definition->definitionId())))
            own->copyFrom(as<BinaryDataDefinition>(definition));
}

// ---- Sounds ----

Ref<IRaraPakSound> RaraPak::getSoundByLinkage(Text linkageName) const
{
    auto item = getLinkageItem(linkageName);
    if (!item)
        throw LinkageItemNotFoundError("Sound not found - '" + linkageName + "'");
    if (!is<IRaraPakSound>(item))
        throw LinkageItemNotFoundError("Not a SoundDefinition - '" + shown(item));
    return _soundsById->get(item->definitionId());
}

Ref<SoundDefinition> RaraPak::playSound(Text linkageName)
{
    // A missing name is an ordinary case and isn't logged, unlike errors from the sound itself.
    if (!containsLinkageItem(linkageName))
        return nullptr;
    try {
        return getSoundByLinkage(linkageName)->play();
    } catch (const std::exception& error) {
        logger.error("Could not play sound {0} {1}", linkageName, Error::from(error).stackText());
        return nullptr;
    }
}

Function<void()> RaraPak::playSoundFunction(Text linkageName)
{
    // The name is looked up at each call, not here, so an unknown one gives a function that plays
    // nothing.
    return {this, [this, linkageName] { playSound(linkageName); }};
}
