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
    // As Clock::milliseconds().
    PROPERTY int lastTimeUsed() const { return _lastTimeUsed; }

    void downloadImage();
    // The picture fills the clip's "imageHolder", or the clip itself. The signal is told once: when the picture is
    // there, or can't be had.
    void addImageHolder(Ref<RaraClip> holder, Ref<Signal<>> completeSignal = nullptr);
    bool containsRaraClip(Ref<RaraClip> holder) const;
    // Left in the clip, the picture shows as long as others need it.
    void disposeImageHolder(Ref<RaraClip> holder, bool removeImage);

    void disposeBitmapData();
    // Lets go of the picture. It comes again with the next clip that shows it.
    void dispose();
    void destroy() override;

private:
    // A clip lives as long as its screen, whatever the cache knows of it.
    struct Holder {
        Weak<RaraClip> clip;
        Weak<Image> image;
        Ref<Signal<>> completeSignal;
        void visitReferences(ReferenceVisitor& visitor) { visitor.visit(completeSignal); }
    };

    void onDownloaded();
    // In all clips that don't have it yet, or not any more.
    void show();
    void place(Holder& holder, const Ref<RaraClip>& clip);
    void tellWaiting();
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
