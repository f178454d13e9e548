#pragma once

#include "common/gui/Destroyable.h"

class Event;
class GenericImageLoader;
class Image;
class RaraClip;
class Texture;

// A player's picture on the GPU, and the number of images on the stage that show it.
class TextureReferenceEntry : public Object, public virtual Destroyable {
    CLASS()
public:
    TextureReferenceEntry(Text url, Ref<Texture> texture);

    // The picture's URL and its texture. These two functions and disposeTexture() return null after destroy().
    PROPERTY const Text& url() const { return _url; }
    PROPERTY Ref<Texture> texture() const { return _texture; }
    // Dispatched when the last image that shows the texture has left the stage.
    PROPERTY Ref<Signal<Ref<TextureReferenceEntry>>> disposeTexture() const { return _disposeTexture; }

    PROPERTY int referenceCount() const { return _referenceCount; }
    PROPERTY int lastUpdateTime() const { return _lastUpdateTime; }
    void incReferenceCount() { count(1); }
    void decReferenceCount() { count(-1); }

    void destroy() override;

private:
    void count(int change);

    Text _url;
    Ref<Texture> _texture;
    int _referenceCount = 0;
    int _lastUpdateTime;
    Ref<Signal<Ref<TextureReferenceEntry>>> _disposeTexture = make<Signal<Ref<TextureReferenceEntry>>>();
};

// The picture of a player that a clip (its holder) shows or waits for. Each call of ProfilePicturesCache::setOrLoad()
// creates a new object.
class HeldPicture : public Object {
    CLASS()
public:
    explicit HeldPicture(Text url) : url(std::move(url)) {}

    const Text url;
    // The texture with the picture, or null while the picture is being downloaded.
    Ref<TextureReferenceEntry> entry;
    // Whether the clip shows the picture now. Becomes false again when the image is removed from the stage.
    bool isShown = false;
};

// Tells a TextureReferenceEntry when an image that shows its texture is added to the stage, and when it is removed.
class ImageTextureMemoryDisposer : public Object {
    CLASS()
public:
    ImageTextureMemoryDisposer(
        Text cacheName, Ref<Image> image, Ref<TextureReferenceEntry> entry, Ref<HeldPicture> picture = nullptr);

    PROPERTY Ref<Image> image() const { return _image; }

private:
    void onAddedToStage();
    void onRemovedFromStage();

    Text _cacheName;
    Ref<Image> _image;
    Ref<TextureReferenceEntry> _entry;
    Ref<HeldPicture> _picture;
};

// Downloads the pictures of players, each only once, and shows them in holders. A holder is a clip with a child
// "imageHolder" and the labels "#Init", "#Loading" and "#Replace". A texture is released when its last image has left
// the stage. A holder that comes back to the stage gets its picture again.
class ProfilePicturesCache : public Object, public virtual Destroyable {
    CLASS()
public:
    // The cache that all features of the open room share, or null if no room is open.
    static inline Ref<ProfilePicturesCache> gameRoomSharedInstance;

    ProfilePicturesCache(int maxSize, Text name);

    // Shows the picture in the clip `holder`. If the picture must be downloaded first, returns the loader, and
    // otherwise null. If several pictures are requested for a clip, it shows the last one.
    Ref<GenericImageLoader> setOrLoad(Ref<RaraClip> holder, Text url);
    void loadToCache(Text url) { load(nullptr, url); }
    static void clear(Ref<RaraClip> holder);

    // The number of pictures that the cache should contain at most. If there are more, developers are warned, but no
    // picture is removed.
    int maxSize;
    // Whether to release a texture when its last image has left the stage. If false, the textures stay until the cache
    // is destroyed.
    bool manageReferenceCountOnStage = true;

    void destroy() override;

private:
    Ref<GenericImageLoader> load(Ref<RaraClip> holder, Text url);
    void onLoaded(Ref<GenericImageLoader> loader);
    Ref<TextureReferenceEntry> createEntry(Ref<GenericImageLoader> loader);
    void show(Ref<TextureReferenceEntry> entry, Ref<RaraClip> holder);
    void onHolderAddedToStage(Ref<Event> event);
    void bringBack(Ref<RaraClip> holder);
    void warnIfTooMany();
    void onDisposeTexture(Ref<TextureReferenceEntry> entry);

    Text _name;
    // The textures by the URL of their picture. Null after destroy().
    Ref<Map<Text, Ref<TextureReferenceEntry>>> _textures = make<Map<Text, Ref<TextureReferenceEntry>>>();
    int _lastWarningTime = 0;
};
