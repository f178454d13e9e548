/*
 * Keeps a queue of ready player pictures, fed by at most 32 remembered loaders: loadImage() reuses
 * the loader of a known URL or starts a new one, and both ways end in lineUp().
 */
#include "v00/ui/slot/starjackpot/RaraJackpotProfilePicturesHelper.h"

#include "common/loaders/GenericImageLoader.h"
#include "common/utils/ListSearch.h"
#include "platform/display/Bitmap.h"

RaraJackpotProfilePicturesHelper::RaraJackpotProfilePicturesHelper() = default;

int RaraJackpotProfilePicturesHelper::loadedImagesCount() const { return _waiting->size(); }

Ref<Bitmap> RaraJackpotProfilePicturesHelper::popFirstImage()
{
    return hasLoadedImages() ? _waiting->shift() : nullptr;
}

void RaraJackpotProfilePicturesHelper::loadImage(Text url)
{
    constexpr int kRemembered = 32;
    if (!url)
        return;
    if (auto known = firstIn(_loaders, [&](auto& loader) { return loader.url == url; }))
        return lineUp(known);
    // The 33rd URL pushes out the oldest loader, so that picture needs a new download if it is
    // asked for again.
    if (_loaders->size() == kRemembered)
        _loaders->shift()->cancel();
    auto loader = make<GenericImageLoader>(url);
    _loaders->push(loader);
    loader->getCompleteSignal()->addOnce(this, &RaraJackpotProfilePicturesHelper::lineUp, loader);
    loader->execute();
}

void RaraJackpotProfilePicturesHelper::lineUp(Ref<GenericImageLoader> loader)
{
    // A loader that has no bitmap yet adds nothing, and a picture that is already waiting isn't
    // queued twice.
    if (auto picture = loader->bitmapData(); picture && !_waiting->contains(picture))
        _waiting->push(picture);
}

void RaraJackpotProfilePicturesHelper::destroy()
{
    for (auto loader : _loaders)
        loader->destroy();
    _loaders->clear();
    _waiting->clear();
}
