#pragma once

#include "common/gui/Destroyable.h"
#include "runtime/Runtime.h"

class Bitmap;
class GenericImageLoader;
class Image;
class RaraClip;
class RaraClipsImageCache;
class Texture;

// A picture of a RaraClipsImageCache. It is on the GPU while a clip that shows it is on the stage. Afterwards its
// bitmap stays in memory until the cache needs the space.
class CachedImageData : public Object, public virtual Destroyable {
    CLASS()
public:
    CachedImageData(Text imageUrl, Ref<RaraClipsImageCache> cache);

    PROPERTY const Text& imageUrl() const { return _imageUrl; }
    PROPERTY Ref<Texture> texture() const { return _texture; }
    PROPERTY Ref<Bitmap> bitmapData() const { return _bitmapData; }
    // When the picture was last used, in the time of Clock::milliseconds().
    PROPERTY int lastTimeUsed() const { return _lastTimeUsed; }

    void downloadImage();
    // Shows the picture in the clip's "imageHolder", or in the clip itself if there is none. The signal is dispatched
    // once, when the picture is visible or can't be loaded.
    void addImageHolder(Ref<RaraClip> holder, Ref<Signal<>> completeSignal = nullptr);
    bool containsRaraClip(Ref<RaraClip> holder) const;
    // Stops showing the picture in the clip. If removeImage is false, it stays there as long as other clips need it.
    void disposeImageHolder(Ref<RaraClip> holder, bool removeImage);

    void disposeBitmapData();
    // Releases the bitmap and the texture. They are loaded again when the next clip shows the picture.
    void dispose();
    void destroy() override;

private:
    // A clip that shows the picture. The references are weak, so that the cache doesn't keep closed screens in memory.
    struct Holder {
        Weak<RaraClip> clip;
        Weak<Image> image;
        Ref<Signal<>> completeSignal;
        void visitReferences(ReferenceVisitor& visitor) { visitor.visit(completeSignal); }
    };

    void onDownloaded();
    // Shows the picture in all clips that don't show it yet, or no longer do.
    void show();
    void place(Holder& holder, const Ref<RaraClip>& clip);
    void notifyHolders();
    bool hasHolderOnStage() const;
    void onAddedToStage();
    void onRemovedFromStage();
    void leave(const Holder& holder, bool removeImage);
    void disposeTexture();

    Text _imageUrl;
    Ref<RaraClipsImageCache> _cache;
    std::vector<Holder> _holders;
    Ref<GenericImageLoader> _loader;
    Ref<Bitmap> _bitmapData;
    Ref<Texture> _texture;
    int _lastTimeUsed = 0;
};
