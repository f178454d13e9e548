#pragma once

#include "ui/application/layout/VisualAsset.h"

// The machine's title above the reels. There is one clip for the main game, and one for free spins.
class SlotTitleView : public Object, public virtual VisualAsset {
    CLASS()
public:
    static inline Ref<SlotTitleView> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    void processClip(Ref<RaraClip> mainClip) override;
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override;

    void setVisibility(bool visible);
    // Hides the titles for the rest of the visit, because the screen has no room for them.
    void removeTitles();
    // The titles for the main game and for free spins. Each is null if the machine doesn't have it.
    PROPERTY Ref<RaraClip> mainGame() const { return _mainGame; }
    PROPERTY Ref<RaraClip> freeSpins() const { return _freeSpins; }

private:
    Ref<RaraClip> _mainGame, _freeSpins;
    bool neverShowTitles = false;
};
