#pragma once

#include "ui/application/layout/VisualAsset.h"

// Shows a clip that the server has chosen. The clip plays "#Show" and "#Hide". Its client property "holderInstanceName"
// can name the clip in which it is displayed.
class PlayerJourneyView : public Object, public virtual Destroyable {
    CLASS()
public:
    // The clip to show. Null if the server's package doesn't contain it.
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

// Shows the clip "Hint". It ignores touches, and disappears after the time in its client property "displayTime", in
// milliseconds.
class PlayerJourneyRoomHintView : public PlayerJourneyView {
    CLASS()
public:
    explicit PlayerJourneyRoomHintView(Text pakUrl) : PlayerJourneyView(pakUrl, "Hint") {}
    void putOnHolderAndShow(Ref<RaraClip> holder);
};

// Shows the clip "Indicator". It stays until it is removed, even if the top bar is rebuilt.
class PlayerJourneyIndicatorView : public PlayerJourneyView {
    CLASS()
public:
    PlayerJourneyIndicatorView(Text pakUrl, Text programName)
        : PlayerJourneyView(pakUrl, "Indicator"), programName(programName)
    {
    }
    // Puts the indicator into the holder and shows it. In restore mode, it shows the final frame "#Shown" without an
    // animation, because the player has seen the indicator before.
    void putOnHolderAndShow(Ref<RaraClip> holder, bool restoreMode);

    const Text programName;

private:
    void returnToHolder(Text name);
};

// Keeps the hints and indicators of the player's journey that are shown in the room.
class PlayerJourneyViewManager : public Object, public virtual VisualAsset {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<PlayerJourneyViewManager> instance;

    PlayerJourneyViewManager() { instance = this; }
    // Executes the activities that came with the response to the room's login.
    void processClip(Ref<RaraClip> mainClip) override;
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override;

    // The indicators and hints that are shown, in the order in which they were added. Both lists are null after
    // destroy().
    Ref<List<Ref<PlayerJourneyIndicatorView>>> indicatorViews = make<List<Ref<PlayerJourneyIndicatorView>>>();
    Ref<List<Ref<PlayerJourneyRoomHintView>>> hintViews = make<List<Ref<PlayerJourneyRoomHintView>>>();

private:
    void restore();
};
