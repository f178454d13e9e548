/*
 * Shows pictures from URLs in holder clips, with one shared texture for each URL. setOrLoad()
 * notes the wanted URL in a HeldPicture on the holder, then shows the cached texture or starts a
 * download that ends in onLoaded(). With `manageReferenceCountOnStage`, an
 * ImageTextureMemoryDisposer counts an image while it is on the stage. When the last one leaves,
 * the entry's signal lets the cache release the texture, and bringBack() restores the picture if
 * its holder returns. After destroy(), `_textures` is null and nothing more is loaded or shown.
 */
#include "pm/ProfilePicturesCache.h"

#include "com/kelvark/CoreUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/infrastructure/resources/TextureManager.h"
#include "common/loaders/GenericImageLoader.h"
#include "common/utils/TimeoutHelper.h"
#include "gpu/GpuAccessState.h"
#include "platform/display/Image.h"
#include "platform/display/Texture.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(ProfilePicturesCache::record);

// The client property in which a holder keeps its HeldPicture.
static constexpr const char* kPicture = "___ProfilePicturesCache___picture";
// The client property that tells scripts and art which URL a holder shows. It is empty after clear().
static constexpr const char* kCurrentUrl = "___ProfilePicturesCache___currentUrl";

static constexpr double kShorterSide = 128;
static constexpr double kDownloadSeconds = 10;
static constexpr int kBetweenWarningsMs = 5000;

static Ref<HeldPicture> pictureOf(const Ref<RaraClip>& holder)
{
    return holder->getClientProperty(kPicture).as<HeldPicture>();
}

ProfilePicturesCache::ProfilePicturesCache(int maxSize, Text name) : maxSize(std::max(maxSize, 1)), _name(name) {}

// Returns a loader only if a download was started. Null means that the picture is already shown,
// that the cache was asked instead, or that there is no URL or no cache any more.
Ref<GenericImageLoader> ProfilePicturesCache::setOrLoad(Ref<RaraClip> holder, Text url)
{
    if (!url || !_textures)
        return nullptr;
    // The URL alone isn't enough: it stays on the holder when the image leaves the stage, while
    // `isShown` becomes false.
    if (auto picture = pictureOf(holder);
        picture && picture->isShown && holder->getClientProperty(kCurrentUrl) == Value(url))
        return nullptr;
    logger.debug("ProfilePicturesCache {0}: setOrLoad url={1}", _name, url);
    // A new HeldPicture replaces the old one, so a running download for another URL no longer
    // matches in onLoaded() and can't cover this picture.
    holder->putClientProperty(kPicture, make<HeldPicture>(url));
    if (auto entry = _textures->get(url)) {
        show(entry, holder);
        warnIfTooMany();
        return nullptr;
    }
    holder->gotoAndStopIfExists("#Loading");
    return load(holder, url);
}

void ProfilePicturesCache::clear(Ref<RaraClip> holder)
{
    // Without a HeldPicture, a download that is still running fills the cache but isn't shown in
    // this holder.
    holder->removeClientProperty(kPicture);
    holder->putClientProperty(kCurrentUrl, "");
    holder->gotoAndStopIfExists("#Init");
}

Ref<GenericImageLoader> ProfilePicturesCache::load(Ref<RaraClip> holder, Text url)
{
    auto loader = make<GenericImageLoader>(url, holder, kDownloadSeconds);
    // Making a texture needs the GPU, which can be unavailable when the download ends, so the rest
    // waits until it may be used.
    loader->getCompleteSignal()->addOnce(
        this, [this, loader] { GpuAccessState::invokeWhenAllowed({this, &ProfilePicturesCache::onLoaded, loader}); });
    loader->execute();
    return loader;
}

void ProfilePicturesCache::onLoaded(Ref<GenericImageLoader> loader)
{
    if (!_textures)
        return;
    // Another download of the same URL can have finished first. Its entry is then used and this
    // bitmap is ignored, so no second texture is made.
    auto entry = _textures->get(loader->url);
    if (!entry && loader->success() && loader->bitmapData())
        entry = createEntry(loader);
    if (!entry)
        return logger.error("ProfilePicturesCache {0}: Image Downloaded without a bitmap. url={1}", _name, loader->url);

    auto holder = loader->data().as<RaraClip>();
    // The holder can have been cleared or given another URL in the meantime. The texture then
    // stays in the cache without being shown.
    if (auto picture = holder ? pictureOf(holder) : nullptr; picture && picture->url == loader->url)
        show(entry, holder);
    warnIfTooMany();
}

Ref<TextureReferenceEntry> ProfilePicturesCache::createEntry(Ref<GenericImageLoader> loader)
{
    auto bitmap = loader->bitmapData();
    // The shorter side decides. A bitmap of 512 x 256 gives 256 / 128 = 2, while one of 100 x 80
    // gives 0.625, which is raised to 1 so that small pictures aren't enlarged.
    double scaleDown = std::max(std::min(bitmap->width(), bitmap->height()) / kShorterSide, 1.);
    auto entry = make<TextureReferenceEntry>(loader->url, TextureManager::fromBitmapData(bitmap, false, scaleDown));
    entry->disposeTexture()->addOnce(this, &ProfilePicturesCache::onDisposeTexture);
    _textures->set(loader->url, entry);
    logger.debug("ProfilePicturesCache {0}: {1} textures", _name, _textures->size());
    return entry;
}

// The holder must have a HeldPicture, which setOrLoad() puts there and onLoaded() checks.
void ProfilePicturesCache::show(Ref<TextureReferenceEntry> entry, Ref<RaraClip> holder)
{
    Text url = entry->url();
    auto picture = pictureOf(holder);
    // This happens when two downloads of the same URL for this holder both finish.
    if (picture->isShown)
        return logger.debug(
            "ProfilePicturesCache {0}: Url already replaced on Holder url, not adding again={1}", _name, url);
    auto imageHolder = as<Container>(holder->fish("imageHolder"));
    if (!imageHolder)
        return logger.error("ProfilePicturesCache {0}: RaraClip don't have imageHolder. url={1}", _name, url);

    auto image = make<Image>(entry->texture());
    if (manageReferenceCountOnStage) {
        // The disposer must listen before the image reaches the stage, or its arrival wouldn't be
        // counted.
        make<ImageTextureMemoryDisposer>(_name, image, entry, picture);
        picture->entry = entry;
        holder->addEventListener("addedToStage", {this, &ProfilePicturesCache::onHolderAddedToStage});
    }
    // The area must be measured before the content is replaced. The image is stretched to fill it:
    // an area of 64 x 64 and a texture of 128 x 160 give the scales 0.5 and 0.4.
    Rectangle area = imageHolder->getBounds();
    GuiUtils::setLocationXY(image, area.x, area.y);
    image->setScaleX(area.width / entry->texture()->width());
    image->setScaleY(area.height / entry->texture()->height());

    // The old image can be the last one that uses this texture, so the new one must be counted first.
    entry->incReferenceCount();
    GuiUtils::removeAllAndSet(imageHolder, image);
    // This takes back only the temporary count. For a new entry with a managed image on the stage,
    // the count goes from 1 to 2 and back to 1. Reaching 0 here releases nothing, because only the
    // disposer dispatches the signal.
    entry->decReferenceCount();
    holder->gotoAndPlayIfExists("#Replace");
    holder->putClientProperty(kCurrentUrl, url);
    picture->isShown = true;
}

// This is delayed because the stage is still notifying the holder's children.
void ProfilePicturesCache::onHolderAddedToStage(Ref<Event> event)
{
    TimeoutHelper::invokeLater({this, &ProfilePicturesCache::bringBack, as<RaraClip>(event->target())}, 0);
}

// While the holder was not on the stage, its image was not counted, so the texture can have been released.
void ProfilePicturesCache::bringBack(Ref<RaraClip> holder)
{
    auto picture = pictureOf(holder);
    // The holder can have been cleared or have left the stage again during the delay. If its image
    // is still shown with a live texture, there is nothing to restore.
    if (!picture || !picture->entry || !holder->stage() || (picture->isShown && picture->entry->texture()))
        return;
    // Otherwise setOrLoad() could take the picture for shown and return early, although its
    // texture is gone.
    picture->isShown = false;
    setOrLoad(holder, picture->url);
}

// The maximum is only a limit for this warning, and no texture is released when it is exceeded.
// Exactly `maxSize` textures are still within it.
void ProfilePicturesCache::warnIfTooMany()
{
    int now = CoreUtils::getTimer2();
    if (!_textures || _textures->size() <= maxSize || now - _lastWarningTime <= kBetweenWarningsMs)
        return;
    _lastWarningTime = now;
    DebugMessagePopup::showSmallPopup(
        "ProfilePicturesCache " + _name + ": Has " + _textures->size() + " textures while the maximum is " + maxSize);
}

void ProfilePicturesCache::onDisposeTexture(Ref<TextureReferenceEntry> entry)
{
    // The entry must leave the map before destroy(), which clears the URL that is the key.
    _textures->remove(entry->url());
    logger.debug("ProfilePicturesCache {0}: {1} textures", _name, _textures->size());
    entry->destroy();
}

void ProfilePicturesCache::destroy()
{
    // The member is emptied first, so a second destroy() does nothing and late downloads find the
    // cache closed.
    auto textures = std::exchange(_textures, nullptr);
    if (!textures)
        return;
    logger.debug("ProfilePicturesCache {0}: destroyed with {1} textures", _name, textures->size());
    // This also drops the entry's signal, so images that leave the stage later don't reach
    // onDisposeTexture(), which needs `_textures`.
    for (auto entry : textures->values())
        entry->destroy();
}

// ---- TextureReferenceEntry ----

TextureReferenceEntry::TextureReferenceEntry(Text url, Ref<Texture> texture)
    : _url(std::move(url)), _texture(std::move(texture)), _lastUpdateTime(CoreUtils::getTimer2())
{
}

void TextureReferenceEntry::count(int change)
{
    _referenceCount += change;
    _lastUpdateTime = CoreUtils::getTimer2();
}

void TextureReferenceEntry::destroy()
{
    if (auto signal = std::exchange(_disposeTexture, nullptr))
        signal->removeAll();
    if (auto texture = std::exchange(_texture, nullptr))
        TextureManager::disposeTexture(texture);
    _url = nullptr;
}

// ---- ImageTextureMemoryDisposer ----

ImageTextureMemoryDisposer::ImageTextureMemoryDisposer(
    Text cacheName, Ref<Image> image, Ref<TextureReferenceEntry> entry, Ref<HeldPicture> picture)
    : _cacheName(std::move(cacheName)), _image(std::move(image)), _entry(std::move(entry)), _picture(std::move(picture))
{
    // A disposer serves one image for one stay on the stage: the arrival adds one to the count,
    // and the departure takes it away and lets go of everything.
    _image->addEventListener("addedToStage", {this, &ImageTextureMemoryDisposer::onAddedToStage});
    _image->addEventListener("removedFromStage", {this, &ImageTextureMemoryDisposer::onRemovedFromStage});
}

void ImageTextureMemoryDisposer::onAddedToStage()
{
    _image->removeEventListener("addedToStage", {this, &ImageTextureMemoryDisposer::onAddedToStage});
    _entry->incReferenceCount();
    logger.debug("ProfilePicturesCache {0}: Image Added to stage. Url: {1}, reference count= {2}", _cacheName,
        _entry->url(), _entry->referenceCount());
}

void ImageTextureMemoryDisposer::onRemovedFromStage()
{
    std::exchange(_image, nullptr)
        ->removeEventListener("removedFromStage", {this, &ImageTextureMemoryDisposer::onRemovedFromStage});
    auto entry = std::exchange(_entry, nullptr);
    // This is the HeldPicture that belongs to this image. The holder can have a newer one by now,
    // whose state must not change.
    if (auto picture = std::exchange(_picture, nullptr))
        picture->isShown = false;
    entry->decReferenceCount();
    logger.debug("ProfilePicturesCache {0}: Image removed from stage. Url: {1}, reference count= {2}", _cacheName,
        entry->url(), entry->referenceCount());
    // While other counted images use the texture, the count stays above 0 and the entry stays
    // cached. The signal is null if the entry was already destroyed.
    if (entry->referenceCount() <= 0 && entry->disposeTexture())
        entry->disposeTexture()->dispatch(entry);
}
