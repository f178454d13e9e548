/*
 * Takes one picture from its address to a bitmap in memory, to a texture on the GPU, and into the
 * clips that show it. downloadImage() leads to onDownloaded(), which asks for show() once the GPU
 * may be used, and show() places the texture in each clip. Stage events drive the way back:
 * without a clip on the stage the texture is released, and it is made again from the bitmap or a
 * new download. Since show() can run long after it was requested, it checks the state afresh.
 */
#include "ui/application/imageCache/CachedImageData.h"

#include "common/infrastructure/resources/TextureManager.h"
#include "common/loaders/GenericImageLoader.h"
#include "gpu/GpuAccessState.h"
#include "platform/clock/Clock.h"
#include "platform/display/Image.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"

static constinit Log logger(CachedImageData::record);

static constexpr double kSecondsToLoad = 10;

CachedImageData::CachedImageData(Text imageUrl, Ref<RaraClipsImageCache> cache)
    : _imageUrl(std::move(imageUrl)), _cache(std::move(cache))
{
}

// ---- Loading and showing ----

void CachedImageData::downloadImage()
{
    if (_loader || _bitmapData)
        return;
    _loader = make<GenericImageLoader>(_imageUrl, nullptr, kSecondsToLoad);
    _loader->getCompleteSignal()->addOnce(this, &CachedImageData::onDownloaded);
    _loader->execute();
}

void CachedImageData::onDownloaded()
{
    // Taking the loader out lets downloadImage() start again later, which is needed after a
    // failure or once the bitmap is released.
    _bitmapData = std::exchange(_loader, nullptr)->bitmapData();
    _lastTimeUsed = Clock::the().milliseconds();
    if (!_bitmapData) {
        logger.error("There is no picture at {0}", _imageUrl);
        // Clips that wait for a picture that can't be loaded are told as well, or their callers
        // would wait forever.
        notifyHolders();
    } else if (!_holders.empty()) {
        GpuAccessState::invokeWhenAllowed({this, &CachedImageData::show});
    }
}

void CachedImageData::show()
{
    // The screen may have closed while the picture was loading. The picture is shown when a clip returns to the stage.
    if (!hasHolderOnStage())
        return notifyHolders();
    // The cache may have released the picture before the GPU became available.
    if (!_texture && !_bitmapData)
        return downloadImage();
    if (!_texture)
        _texture = TextureManager::fromBitmapData(_bitmapData, false);
    for (auto& holder : _holders)
        if (auto clip = holder.clip.get())
            place(holder, clip);
    _lastTimeUsed = Clock::the().milliseconds();
    _cache->onImageUsed(this);
    notifyHolders();
}

// Returns the middle part of the picture, with the proportions of the box.
static Ref<Texture> cut(const Ref<Texture>& picture, const Rectangle& box)
{
    // The smaller ratio gives the largest part that fits inside the picture. For a picture of 200
    // x 100 and a box of 50 x 50, the scale is min(4, 2) = 2, so the part is 100 x 100 and starts
    // at x = 50, y = 0.
    double scale = std::min(picture->width() / box.width, picture->height() / box.height);
    double width = box.width * scale, height = box.height * scale;
    return Texture::region(picture, {(picture->width() - width) / 2, (picture->height() - height) / 2, width, height});
}

void CachedImageData::place(Holder& holder, const Ref<RaraClip>& clip)
{
    // A clip that has its image keeps it. Only the texture is renewed if it was disposed of while
    // the clip was off the stage.
    if (auto image = holder.image.get()) {
        if (image->texture()->isDisposed())
            image->setTexture(cut(_texture, image->getBounds()));
        return;
    }
    auto inner = as<Container>(clip->fish("imageHolder"));
    auto target = inner ? inner : clip;
    Rectangle box = target->getBounds();
    // An empty clip has no size to fill, so the picture is shown whole: with a box of its own
    // size, the scale in cut() is 1.
    if (box.isEmpty())
        box = {0, 0, _texture->width(), _texture->height()};
    auto image = make<Image>(cut(_texture, box));
    image->setX(box.x);
    image->setY(box.y);
    image->setWidth(box.width);
    image->setHeight(box.height);
    target->addChild(image);
    holder.image = image;
    clip->gotoAndPlay("#Replace");
}

void CachedImageData::notifyHolders()
{
    // The signals are collected first, because a listener may add or remove clips and so change
    // _holders during the loop. Taking them out of the holders keeps them from being dispatched
    // twice.
    std::vector<Ref<Signal<>>> waiting;
    for (auto& holder : _holders)
        if (holder.completeSignal)
            waiting.push_back(std::exchange(holder.completeSignal, nullptr));
    for (auto& signal : waiting)
        signal->dispatch();
}

// ---- The clips ----

void CachedImageData::addImageHolder(Ref<RaraClip> holder, Ref<Signal<>> completeSignal)
{
    _holders.push_back({holder, {}, completeSignal});
    holder->addEventListener("addedToStage", {this, &CachedImageData::onAddedToStage});
    holder->addEventListener("removedFromStage", {this, &CachedImageData::onRemovedFromStage});
    if (_texture || _bitmapData) {
        GpuAccessState::invokeWhenAllowed({this, &CachedImageData::show});
        return;
    }
    holder->gotoAndStop("#Loading");
    downloadImage();
}

bool CachedImageData::containsRaraClip(Ref<RaraClip> holder) const
{
    return std::ranges::any_of(_holders, [&](auto& one) { return one.clip.get() == holder; });
}

void CachedImageData::disposeImageHolder(Ref<RaraClip> holder, bool removeImage)
{
    auto at = std::ranges::find_if(_holders, [&](auto& one) { return one.clip.get() == holder; });
    if (at == _holders.end())
        return;
    Holder left = std::move(*at);
    // The clip has to leave the list before onRemovedFromStage() runs below, or it would still
    // count as a reason to keep the texture.
    _holders.erase(at);
    leave(left, removeImage);
    onRemovedFromStage();
}

void CachedImageData::leave(const Holder& holder, bool removeImage)
{
    if (auto clip = holder.clip.get()) {
        clip->removeEventListener("addedToStage", {this, &CachedImageData::onAddedToStage});
        clip->removeEventListener("removedFromStage", {this, &CachedImageData::onRemovedFromStage});
    }
    if (auto image = holder.image.get(); image && removeImage)
        image->removeFromParent();
}

void CachedImageData::onAddedToStage()
{
    if (_texture)
        return;
    if (_bitmapData)
        GpuAccessState::invokeWhenAllowed({this, &CachedImageData::show});
    else
        downloadImage();
}

void CachedImageData::onRemovedFromStage()
{
    // The references are weak, so entries of clips that no longer exist are dropped here.
    std::erase_if(_holders, [](auto& holder) { return !holder.clip.get(); });
    if (!hasHolderOnStage())
        disposeTexture();
}

bool CachedImageData::hasHolderOnStage() const
{
    return std::ranges::any_of(_holders, [](auto& holder) {
        auto clip = holder.clip.get();
        return clip && clip->stage();
    });
}

// ---- Releasing the picture ----

void CachedImageData::disposeTexture()
{
    if (!_texture)
        return;
    // _texture is already null when the cache is told, so a count of textures at that moment
    // leaves this one out.
    TextureManager::disposeTexture(std::exchange(_texture, nullptr));
    _cache->onTextureDisposedFromGPU(this);
}

void CachedImageData::disposeBitmapData() { _bitmapData = nullptr; }

void CachedImageData::dispose()
{
    disposeBitmapData();
    disposeTexture();
}

void CachedImageData::destroy()
{
    if (_loader)
        std::exchange(_loader, nullptr)->cancel();
    // The images leave their clips before the texture is released, so no clip is left with a
    // disposed texture.
    for (auto& holder : std::exchange(_holders, {}))
        leave(holder, true);
    dispose();
}
