#pragma once

#include "common/gui/Destroyable.h"

class Event;
class GenericImageLoader;
class Image;
class RaraClip;
class Texture;

// A player's picture on the GPU, and how many images of it are on the stage.
class TextureReferenceEntry : public Object, public virtual Destroyable {
    CLASS()
public:
    TextureReferenceEntry(Text url, Ref<Texture> texture);

    // These three are null once it is destroyed.
    PROPERTY const Text& url() const { return _url; }
    PROPERTY Ref<Texture> texture() const { return _texture; }
    // The last image has left the stage.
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

// Counts an image from when it first comes onto the stage until it first leaves it.
class ImageTextureMemoryDisposer : public Object {
    CLASS()
public:
    // When the image leaves, its holder forgets the picture, so that it can be given the same one again.
    ImageTextureMemoryDisposer(
        Text cacheName, Ref<Image> image, Ref<TextureReferenceEntry> entry, Ref<RaraClip> holder = nullptr);

    PROPERTY Ref<Image> image() const { return _image; }

private:
    void onAddedToStage();
    void onRemovedFromStage();

    Text _cacheName;
    Ref<Image> _image;
    Ref<TextureReferenceEntry> _entry;
    Ref<RaraClip> _holder;
};

// Downloads the pictures of players, each once, and shows them in holders: clips with a part "imageHolder" and the
// labels "#Init", "#Loading" and "#Replace". A texture goes with the last image of it on the stage; a holder that
// comes back to the stage gets its picture again.
class ProfilePicturesCache : public Object, public virtual Destroyable {
    CLASS()
public:
    // For all features of the room that is open; null without one.
    static inline Ref<ProfilePicturesCache> gameRoomSharedInstance;

    ProfilePicturesCache(int maxSize, Text name);

    // Answers the loader if the picture has to be downloaded. The holder shows the picture that it was given last.
    Ref<GenericImageLoader> setOrLoad(Ref<RaraClip> holder, Text url);
    void loadToCache(Text url) { load(nullptr, url); }
    static void clear(Ref<RaraClip> holder);

    // With more pictures developers are warned; none is thrown out.
    int maxSize;
    // Else the textures stay until the cache is destroyed.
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
    // Null once it is destroyed.
    Ref<Map<Text, Ref<TextureReferenceEntry>>> _textures = make<Map<Text, Ref<TextureReferenceEntry>>>();
    int _lastWarningTime = 0;
};
