#pragma once

#include "common/gui/Destroyable.h"

class Advert;

// An advert of the first of the game's two advert networks. The task ends when the advert has been shown, has failed,
// or is too old.
class AdvertTask : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit AdvertTask(int id) : id(id) {}

    // Starts to load the advert. Further calls do nothing.
    void load();
    PROPERTY bool loaded() const { return _loadedAt >= 0; }
    // Returns whether the advert can be shown. This is also true while it is loading or on the screen, but not when it
    // is over or too old.
    bool canShowVideo() const;
    void destroy() override;

    const int id;
    // After a failure, no other advert should be loaded for this many milliseconds. 0 if there was no failure.
    int waitTimeBeforeNextPreload = 0;

protected:
    virtual Ref<Advert> createAdvert() = 0;
    virtual void onLoaded();
    virtual void onFailed(Text reason);
    void showAdvert();

    // The advert that the network loads and shows. Null before load() and after destroy().
    Ref<Advert> _advert;
    bool _isOver = false, _isShowing = false;

private:
    int _loadedAt = -1;
};
