#pragma once

#include "common/gui/Destroyable.h"

class Advert;

// One advert of the first network, from its loading until it has been shown, has failed or has grown old.
class AdvertTask : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit AdvertTask(int id) : id(id) {}

    // Once is enough.
    void load();
    PROPERTY bool loaded() const { return _loadedAt >= 0; }
    // Also while it loads. One that is on the screen doesn't grow old: somebody waits for its end.
    bool canShowVideo() const;
    void destroy() override;

    const int id;
    // In milliseconds: a network that had none is not asked again at once.
    int waitTimeBeforeNextPreload = 0;

protected:
    virtual Ref<Advert> createAdvert() = 0;
    virtual void onLoaded();
    virtual void onFailed(Text reason);
    void showAdvert();

    // Null before load() and after destroy().
    Ref<Advert> _advert;
    bool _isOver = false, _isShowing = false;

private:
    int _loadedAt = -1;
};
