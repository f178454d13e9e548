#pragma once

#include "v00/ui/slot/SlotMainStage.h"

class WebSlotRightPanel;

// The main stage on the web and the desktop, with a panel to the right of the machine.
class SlotMainStageWeb : public SlotMainStage {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;
    Ref<ITask> createMainGameControlsVisibilityTask(
        bool visible, bool animate, Ref<Signal<>> completeSignal = nullptr) override;
    void gotoTournamentContinue() override;
    PROPERTY Ref<WebSlotRightPanel> webSlotRightPanel() const { return _webSlotRightPanel; }
    void destroy() override;

protected:
    void addExtraVisualAssets() override;

private:
    Ref<WebSlotRightPanel> _webSlotRightPanel;
};
