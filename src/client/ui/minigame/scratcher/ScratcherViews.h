#pragma once

// The views of a scratch card.

#include "ui/minigame/AbstractMiniGameTask.h"
#include "ui/minigame/IdleClipsAnimator.h"

class ScratchCardSymbolDefinition;
class ScratcherMiniGameData;
class TouchEvent;

class ScratcherSounds : public MiniGameSounds {
    CLASS()
public:
    explicit ScratcherSounds(Ref<RaraClip> view) : MiniGameSounds(view, "com.orvanta.minigame.scratcher.") {}
};

// Shows the coins that a symbol pays in "amountLabel", and how often this symbol has been found: each time, the next of
// "indicator0", "indicator1" ... plays "#On". The clip may be null.
class ScratcherWinPanel : public Object {
    CLASS()
public:
    ScratcherWinPanel(Ref<RaraClip> clip, Ref<ScratchCardSymbolDefinition> definition, double bet)
        : _clip(clip), _definition(definition), _bet(bet)
    {
    }
    void init();
    void showNextIndicator();
    Ref<ITask> getPlayWinTask() const;

private:
    const Ref<RaraClip> _clip;
    const Ref<ScratchCardSymbolDefinition> _definition;
    const double _bet;
    int _found = 0;
};

// Contains a panel for each symbol of a card, which shows what the symbol pays. The name of a panel's clip consists of
// the constructor's `prefix` and the symbol's name.
class ScratcherLegend : public Object, public virtual Destroyable {
    CLASS()
public:
    ScratcherLegend(Ref<RaraClip> view, Ref<ScratcherMiniGameData> data, Text prefix = "legend_")
        : _view(view), _data(data), _prefix(prefix)
    {
    }
    void init();
    // Returns the panel of this symbol, or null if the symbol is unknown.
    Ref<ScratcherWinPanel> panelOf(Text symbolName) const { return _panels->get(symbolName); }
    Ref<ITask> getHighlightWinningSymbolTask(Text symbolName) const;
    void destroy() override { _panels->clear(); }

private:
    const Ref<RaraClip> _view;
    const Ref<ScratcherMiniGameData> _data;
    const Text _prefix;
    const Ref<Map<Text, Ref<ScratcherWinPanel>>> _panels = make<Map<Text, Ref<ScratcherWinPanel>>>();
};

// A cell of a scratch card: the clip that is named "symbol" and its index, with a "symbolArt" under a "cover". The
// player uncovers it with a tap, or by rubbing over it. Its labels are "#Idle", "#Reveal", "#RevealNonPicked",
// "#Highlight" and "#Dim".
class ScratcherSymbol : public Object, public virtual Destroyable {
    CLASS()
public:
    ScratcherSymbol(Ref<RaraClip> container, int index, Ref<ScratcherMiniGameData> data)
        : _container(container), _index(index), _data(data)
    {
    }
    void init();

    // Uncovers the cell, and returns a task for the animation. The cell shows the symbol `name` or, if that is null,
    // the symbol that the card has at this place.
    Ref<ITask> getRevealSymbolTask(Text name = nullptr) { return reveal(name, "#Reveal"); }
    Ref<ITask> getRevealNonPickedSymbolTask(Text name = nullptr) { return reveal(name, "#RevealNonPicked"); }
    Ref<ITask> getHighlightWinningSymbolTask() const;
    Ref<ITask> getDimSymbolTask() const;
    void disable();
    void destroy() override { disable(); }

    PROPERTY const Text& symbolName() const { return _symbolName; }
    PROPERTY bool revealed() const { return _revealed; }
    // The clip of the cell, or null if the art has none.
    PROPERTY Ref<RaraClip> clip() const { return _clip; }
    bool canBeTouched() const { return bool(_button); }

    const Ref<Signal<Ref<ScratcherSymbol>>> overSignal = make<Signal<Ref<ScratcherSymbol>>>();
    const Ref<Signal<Ref<ScratcherSymbol>>> clickedSignal = make<Signal<Ref<ScratcherSymbol>>>();

private:
    Ref<ITask> reveal(Text name, Text label);
    void onRubbed(Ref<TouchEvent> event);
    void onClicked();

    const Ref<RaraClip> _container;
    const int _index;
    const Ref<ScratcherMiniGameData> _data;
    Ref<RaraClip> _clip;
    Ref<SmartButton> _button;
    Text _symbolName;
    bool _revealed = false;
};

// Plays the idle animations of the cells that can still be touched.
class ScratcherIdleAnimationManager : public IdleClipsAnimator {
    CLASS()
public:
    explicit ScratcherIdleAnimationManager(Ref<List<Ref<ScratcherSymbol>>> cells) : _cells(cells) {}

protected:
    std::vector<Ref<RaraClip>> waitingClips() const override;

private:
    const Ref<List<Ref<ScratcherSymbol>>> _cells;
};
