#pragma once

#include "ui/application/layout/VisualAsset.h"

// A clip that the server has put on the screen. It plays "#Show" and "#Hide", and may name its holder in the client
// property "holderInstanceName".
class PlayerJourneyView : public Object, public virtual Destroyable {
    CLASS()
public:
    // Null when the package has no such clip.
    PROPERTY Ref<RaraClip> view() const { return _view; }
    Text holderName(Text usualName) const;

    void hide();
    PROPERTY Ref<Signal<>> hiddenSignal() const { return _hiddenSignal; }
    void destroy() override;

protected:
    PlayerJourneyView(Text pakUrl, Text linkageName);

    Ref<RaraClip> _view;

private:
    void onHidden();

    const Ref<Signal<>> _hiddenSignal = make<Signal<>>();
    bool _isHiding = false;
};

// The clip "Hint". It takes no touches, and goes after the milliseconds of its client property "displayTime".
class PlayerJourneyRoomHintView : public PlayerJourneyView {
    CLASS()
public:
    explicit PlayerJourneyRoomHintView(Text pakUrl) : PlayerJourneyView(pakUrl, "Hint") {}
    void putOnHolderAndShow(Ref<RaraClip> holder);
};

// The clip "Indicator", which stays until it is removed, also when the top bar is built anew.
class PlayerJourneyIndicatorView : public PlayerJourneyView {
    CLASS()
public:
    PlayerJourneyIndicatorView(Text pakUrl, Text programName)
        : PlayerJourneyView(pakUrl, "Indicator"), programName(programName)
    {
    }
    // One that the player had before stands at "#Shown" at once.
    void putOnHolderAndShow(Ref<RaraClip> holder, bool restoreMode);

    const Text programName;

private:
    void returnToHolder(Text name);
};

// The hints and indicators of the player's journey that are in the room.
class PlayerJourneyViewManager : public Object, public virtual VisualAsset {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<PlayerJourneyViewManager> instance;

    PlayerJourneyViewManager() { instance = this; }
    // Plays what the room's login has brought.
    void processClip(Ref<RaraClip> mainClip) override;
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override;

    // In the order in which they came. Null once it is destroyed.
    Ref<List<Ref<PlayerJourneyIndicatorView>>> indicatorViews = make<List<Ref<PlayerJourneyIndicatorView>>>();
    Ref<List<Ref<PlayerJourneyRoomHintView>>> hintViews = make<List<Ref<PlayerJourneyRoomHintView>>>();

private:
    void restore();
};
