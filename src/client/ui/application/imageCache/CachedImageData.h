#pragma once

#include "common/gui/Destroyable.h"
#include "runtime/Runtime.h"

class Bitmap;
class GenericImageLoader;
class Image;
class RaraClip;
class RaraClipsImageCache;
class Texture;

// A picture of a RaraClipsImageCache. It is on the GPU while a clip that shows it stands on the stage. Afterwards its
// bitmap waits in memory, until the cache wants the room.
class CachedImageData : public Object, public virtual Destroyable {
    CLASS()
public:
    CachedImageData(Text imageUrl, Ref<RaraClipsImageCache> cache);

    PROPERTY const Text& imageUrl() const { return _imageUrl; }
    PROPERTY Ref<Texture> texture() const { return _texture; }
    PROPERTY Ref<Bitmap> bitmapData() const { return _bitmapData; }
    // Counts up: the picture with the highest was used last.
    PROPERTY int lastTimeUsed() const { return _lastTimeUsed; }

    void downloadImage();
    // The picture fills the clip's "imageHolder", or the clip itself. The signal is told once, when it stands there.
    void addImageHolder(Ref<RaraClip> holder, Ref<Signal<>> completeSignal = nullptr);
    bool containsRaraClip(Ref<RaraClip> holder) const;
    // The picture may also stay in the clip, as long as its texture does.
    void disposeImageHolder(Ref<RaraClip> holder, bool removeImage);

    void disposeBitmapData();
    void dispose();
    void destroy() override;

private:
    struct Holder;

    Text _imageUrl;
    Ref<RaraClipsImageCache> _cache;
    Ref<Texture> _texture;
    Ref<Bitmap> _bitmapData;
    int _lastTimeUsed = 0;
    Ref<GenericImageLoader> _loader;
};
