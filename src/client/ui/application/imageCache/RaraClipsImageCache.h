#pragma once

#include "ui/application/imageCache/CachedImageData.h"

class RaraClip;

// Pictures from the web, such as those of the players: each is loaded once for all clips of a feature that show it.
class RaraClipsImageCache : public Object, public virtual Destroyable {
    CLASS()
public:
    // More textures than allowed are only reported; of the pictures without one, no more are kept in memory than that.
    RaraClipsImageCache(Text name, int maxAllowedTexturesInGPU, int maxAllowedBitmapDatasInRAM);

    // Shows the picture in the clip, loading it when needed. The signal is told when it stands there.
    void setOrLoad(Ref<RaraClip> imageHolder, Text imageUrl, Ref<Signal<>> completeSignal = nullptr);
    // Ahead of the first clip.
    void downloadImage(Text imageUrl);
    void unloadImageHolder(Ref<RaraClip> imageHolder);

    int countTexturesInGPU();
    PROPERTY const Text& name() const { return _name; }
    PROPERTY void setMaxAllowedTexturesInGPU(int most) { _maxTextures = most; }
    PROPERTY void setMaxAllowedBitmapDatasInRAM(int most) { _maxBitmaps = most; }

    // The pictures tell of these.
    void onImageUsed(Ref<CachedImageData> /*image*/) { checkCache(); }
    void onTextureDisposedFromGPU(Ref<CachedImageData> /*image*/) { checkCache(); }

    // Lets go of the pictures, which come again when they are needed.
    void dispose();
    void destroy() override;
    bool isDestroyed() const { return !_images; }

private:
    // Every five seconds, and whenever something has changed.
    void checkCache();
    void warnOfTextures();
    void pruneBitmaps();
    Ref<CachedImageData> find(Text imageUrl) const;
    Ref<CachedImageData> findOrAdd(Text imageUrl);

    Text _name;
    int _maxTextures, _maxBitmaps;
    Ref<List<Ref<CachedImageData>>> _images = make<List<Ref<CachedImageData>>>();
    int _lastWarning = 0;
    unsigned _checkTimeout = 0;
};
