#pragma once

#include "common/gui/Destroyable.h"

class Bitmap;
class GenericImageLoader;

// Downloads the pictures of players, and queues them for the score bar. Recently downloaded pictures are reused.
class RaraJackpotProfilePicturesHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    RaraJackpotProfilePicturesHelper();
    void loadImage(Text url);
    int loadedImagesCount() const;
    bool hasLoadedImages() const { return loadedImagesCount() > 0; }
    // Removes the first picture from the queue and returns it. Returns null if the queue is empty.
    Ref<Bitmap> popFirstImage();
    void destroy() override;

private:
    void lineUp(Ref<GenericImageLoader> loader);

    const Ref<List<Ref<GenericImageLoader>>> _loaders = make<List<Ref<GenericImageLoader>>>();
    const Ref<List<Ref<Bitmap>>> _waiting = make<List<Ref<Bitmap>>>();
};
