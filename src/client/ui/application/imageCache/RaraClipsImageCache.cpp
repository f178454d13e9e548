/*
 * Shares pictures between clips, with one CachedImageData for each address. setOrLoad() finds or
 * adds the entry and hands the clip over to it, and the entry then loads and shows the picture by
 * itself. A timer runs checkCache() again and again, which warns of too many textures and releases
 * the bitmaps that have been unused the longest. Entries stay in _images until destroy(), even
 * without a bitmap, so a later request finds them and loads again.
 */
#include "ui/application/imageCache/RaraClipsImageCache.h"

#include "common/gui/dev/DebugMessagePopup.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/clock/Clock.h"
#include "starpak/ui/RaraClip.h"

static constexpr int kCheckIntervalMs = 5000, kWarningIntervalMs = 5000;

RaraClipsImageCache::RaraClipsImageCache(Text name, int maxAllowedTexturesInGPU, int maxAllowedBitmapDatasInRAM)
    : _name(std::move(name)), _maxTextures(maxAllowedTexturesInGPU), _maxBitmaps(maxAllowedBitmapDatasInRAM)
{
    _checkTimeout = TimeoutHelper::invokeLater({this, &RaraClipsImageCache::checkCache}, kCheckIntervalMs);
    notifyAspect<"RaraClipsImageCache.create">(this, _name, _maxTextures, _maxBitmaps);
}

void RaraClipsImageCache::setOrLoad(Ref<RaraClip> imageHolder, Text imageUrl, Ref<Signal<>> completeSignal)
{
    // A hook that answers takes over the whole request.
    if (notifyAspect<"RaraClipsImageCache.setOrLoad">(this, imageHolder, imageUrl))
        return;
    if (!imageHolder || !imageUrl || isDestroyed())
        return;
    auto image = findOrAdd(imageUrl);
    // Without this check, repeating a request would remove the picture from the clip and place it
    // again.
    if (image->containsRaraClip(imageHolder))
        return;
    // A clip belongs to one picture at a time. If it stayed with the old one, a late download
    // could still put that picture into it.
    unloadImageHolder(imageHolder);
    image->addImageHolder(imageHolder, completeSignal);
}

void RaraClipsImageCache::downloadImage(Text imageUrl)
{
    if (notifyAspect<"RaraClipsImageCache.downloadImage">(this, imageUrl))
        return;
    // No clip is registered here, so the picture only gets as far as a bitmap in memory and uses
    // no texture.
    if (imageUrl && !isDestroyed() && !find(imageUrl))
        findOrAdd(imageUrl)->downloadImage();
}

Ref<CachedImageData> RaraClipsImageCache::find(Text imageUrl) const
{
    for (Ref<CachedImageData> image : _images)
        if (image->imageUrl() == imageUrl)
            return image;
    return nullptr;
}

Ref<CachedImageData> RaraClipsImageCache::findOrAdd(Text imageUrl)
{
    auto image = find(imageUrl);
    if (!image) {
        image = make<CachedImageData>(imageUrl, this);
        _images->push(image);
    }
    return image;
}

void RaraClipsImageCache::unloadImageHolder(Ref<RaraClip> imageHolder)
{
    if (!imageHolder || isDestroyed())
        return;
    // Works on a copy, so that changes to _images during the disposal can't disturb the loop.
    for (Ref<CachedImageData> image : _images->copy())
        if (image->containsRaraClip(imageHolder))
            image->disposeImageHolder(imageHolder, true);
}

int RaraClipsImageCache::countTexturesInGPU()
{
    return int(std::ranges::count_if(_images->items(), [](auto& image) { return bool(image->texture()); }));
}

void RaraClipsImageCache::checkCache()
{
    if (notifyAspect<"RaraClipsImageCache.checkCache">(this) || isDestroyed())
        return;
    // Clearing the old timer keeps a single one running even if this is called before the interval
    // is over. After destroy() the method returns above, and the timer isn't renewed.
    TimeoutHelper::clearTimeoutById(_checkTimeout);
    warnOfTooManyTextures();
    releaseOldBitmaps();
    _checkTimeout = TimeoutHelper::invokeLater({this, &RaraClipsImageCache::checkCache}, kCheckIntervalMs);
}

void RaraClipsImageCache::warnOfTooManyTextures()
{
    int count = countTexturesInGPU();
    int now = Clock::the().milliseconds();
    // This only warns and releases nothing. With a maximum of 10, the 11th texture brings up the
    // popup, unless the last one appeared 5000 ms ago or less.
    if (count <= _maxTextures || now - _lastWarning <= kWarningIntervalMs)
        return;
    _lastWarning = now;
    DebugMessagePopup::showSmallPopup(
        "ImageCache " + _name + ": Has " + count + " textures, allowed maximum is: " + _maxTextures);
}

void RaraClipsImageCache::releaseOldBitmaps()
{
    // The most recently used pictures come first, so the limit below hits the oldest.
    _images->sort([](auto& a, auto& b) { return a->lastTimeUsed() > b->lastTimeUsed(); });
    int kept = 0;
    for (auto& image : _images->items())
        if (image->bitmapData() && !image->texture() && ++kept > _maxBitmaps)
            image->disposeBitmapData();
}

void RaraClipsImageCache::dispose()
{
    for (Ref<CachedImageData> image : _images->copy())
        image->dispose();
}

void RaraClipsImageCache::destroy()
{
    // Taking the list out first makes a second call return early.
    auto images = std::exchange(_images, nullptr);
    if (!images)
        return;
    _name = nullptr;
    for (Ref<CachedImageData> image : images)
        image->destroy();
}
