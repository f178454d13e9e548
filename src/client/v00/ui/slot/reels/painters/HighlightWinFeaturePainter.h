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

// Creates the clip that replaces a winning symbol.
class IHighlighterFactory : public Interface {
    INTERFACE()
    virtual Ref<RaraClip> createHighlighter(Ref<ReelSymbolDefinition> definition) = 0;
};

// Replaces each winning symbol with an animated clip above the darkened reels. Uninstalls itself when all clips have
// ended.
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
    // The container of the clips, and the task that waits for their end. Both are null unless the painter is installed.
    Ref<Container> _panel;
    Ref<TaskRace> _playing;
};
