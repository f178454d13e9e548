#pragma once

#include "ui/application/layout/VisualAsset.h"

class SlotMachinePm;
class SlotMachineSpinRequestMessage;
class SlotRoomSignals;
class SmartButton;
class UpdateFastPlayRequest;

// Switches between fast and normal reels, even during a spin. The next spin request reports the change to the server.
class FastPlayButton : public Object, public virtual VisualAsset {
    CLASS()
public:
    FastPlayButton(Ref<SlotMachinePm> slotPm, Ref<SlotRoomSignals> signals);
    void processClip(Ref<RaraClip> panel) override;
    PROPERTY Ref<RaraClip> component() override;
    void destroy() override;

    PROPERTY bool selected() const;
    void setEnabled(bool enabled);
    PROPERTY void setResponsive(bool responsive);

private:
    void onClick();
    void addPendingUpdate(Ref<SlotMachineSpinRequestMessage> request);

    Ref<SlotMachinePm> slotPm;
    Ref<SlotRoomSignals> signals;
    Ref<UpdateFastPlayRequest> _pendingUpdate;
    Ref<SmartButton> _button;
};
