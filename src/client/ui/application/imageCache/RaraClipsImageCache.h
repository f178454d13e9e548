#pragma once

#include "ui/application/imageCache/CachedImageData.h"

class RaraClip;

// Loads pictures from the web, such as those of players. Each is loaded once for all clips that show it.
class RaraClipsImageCache : public Object, public virtual Destroyable {
    CLASS()
public:
    // Creates a cache with these limits. Too many textures only cause a warning. If too many bitmaps are kept without a
    // texture, the oldest ones are released.
    RaraClipsImageCache(Text name, int maxAllowedTexturesInGPU, int maxAllowedBitmapDatasInRAM);

    // Shows the picture in the clip, and loads it first if necessary. The signal is dispatched when the picture is
    // visible or can't be loaded.
    void setOrLoad(Ref<RaraClip> imageHolder, Text imageUrl, Ref<Signal<>> completeSignal = nullptr);
    // Loads the picture before a clip needs it.
    void downloadImage(Text imageUrl);
    void unloadImageHolder(Ref<RaraClip> imageHolder);

    int countTexturesInGPU();
    PROPERTY const Text& name() const { return _name; }
    PROPERTY void setMaxAllowedTexturesInGPU(int most) { _maxTextures = most; }
    PROPERTY void setMaxAllowedBitmapDatasInRAM(int most) { _maxBitmaps = most; }

    // Called by a picture when it was shown, and when its texture was released.
    void onImageUsed(Ref<CachedImageData> /*image*/) { checkCache(); }
    void onTextureDisposedFromGPU(Ref<CachedImageData> /*image*/) { checkCache(); }

    // Releases all pictures. They are loaded again when they are needed.
    void dispose();
    void destroy() override;
    bool isDestroyed() const { return !_images; }

private:
    // Warns of too many textures, and releases old bitmaps. Called every five seconds, and whenever a picture was shown
    // or removed.
    void checkCache();
    void warnOfTooManyTextures();
    void releaseOldBitmaps();
    Ref<CachedImageData> find(Text imageUrl) const;
    Ref<CachedImageData> findOrAdd(Text imageUrl);

    Text _name;
    int _maxTextures, _maxBitmaps;
    Ref<List<Ref<CachedImageData>>> _images = make<List<Ref<CachedImageData>>>();
    int _lastWarning = 0;
    unsigned _checkTimeout = 0;
};
