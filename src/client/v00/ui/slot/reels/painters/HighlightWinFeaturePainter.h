#pragma once

#include "common/tasks/AbstractTask.h"
#include "v00/ui/slot/reels/painters/UninstalledTask.h"

class Container;
class ISlotReelsManager;
class RaraClip;
class ReelSymbolDefinition;
class SpinResult;
class SymbolLocation;
class TaskRace;

class IHighlighterFactory : public Interface {
    INTERFACE()
    virtual Ref<RaraClip> createHighlighter(Ref<ReelSymbolDefinition> definition) = 0;
};

// Plays a clip in place of each symbol that pays, above the dimmed reels, and then uninstalls itself.
class HighlightWinFeaturePainter : public AbstractTask, public virtual UninstalledTask {
    CLASS()
public:
    HighlightWinFeaturePainter(Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult,
        Ref<IHighlighterFactory> highlighterFactory);

    void uninstall() override;
    void cancel() override { uninstall(); }
    Text description() override { return "Highlight Win Feature Painter"; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onPlayed();

    Ref<ISlotReelsManager> _slotReelsManager;
    Ref<SpinResult> _spinResult;
    Ref<IHighlighterFactory> _highlighterFactory;
    Ref<List<Ref<SymbolLocation>>> _cells;
    // Both are null unless it is installed.
    Ref<Container> _panel;
    Ref<TaskRace> _playing;
};
