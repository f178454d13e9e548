#pragma once

#include "common/gui/Destroyable.h"

class Bitmap;
class GenericImageLoader;

// Fetches the pictures of players, which then wait in line for the score bar. None is downloaded twice in a row.
class RaraJackpotProfilePicturesHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    RaraJackpotProfilePicturesHelper();
    void loadImage(Text url);
    int loadedImagesCount() const;
    bool hasLoadedImages() const { return loadedImagesCount() > 0; }
    // Null when none waits.
    Ref<Bitmap> popFirstImage();
    void destroy() override;

private:
    void lineUp(Ref<GenericImageLoader> loader);

    const Ref<List<Ref<GenericImageLoader>>> _loaders = make<List<Ref<GenericImageLoader>>>();
    const Ref<List<Ref<Bitmap>>> _waiting = make<List<Ref<Bitmap>>>();
};
