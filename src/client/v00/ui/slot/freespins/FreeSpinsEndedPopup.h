#pragma once

#include "v00/ui/slot/freespins/FreeSpinsPopup.h"

class ButtonWrapper;
class FreeSpinsData;
class ITextField;
class SimpleButton;
class SmartButton;
class Tween;

// Counts up what the free spins have won, and waits to be closed.
class FreeSpinsEndedPopup : public FreeSpinsPopup {
    CLASS()
public:
    explicit FreeSpinsEndedPopup(Ref<FreeSpinsData> freeSpinsData);

protected:
    // Creates the clip and wires its buttons.
    void showImpl() override;
    virtual Ref<RaraClip> createPopup();
    virtual double calculateWinAmount();
    virtual void onCloseButtonOver() {}
    virtual void onCloseButtonClicked();
    void beforeShowPopup() override;
    void popupHidden() override;
    void onKeyUp(Ref<KeyEvent> event) override;

    Ref<FreeSpinsData> _freeSpinsData;
    // Null when the art has none.
    Ref<ITextField> winAmountLabel;
    Ref<SmartButton> closeButtonSmart;

private:
    Ref<Tween> _count;
    // Scripts fill these; they go with the popup.
    Ref<ButtonWrapper> closeButtonWrapper;
    Ref<SmartButton> shareButtonSmart;
    Ref<SimpleButton> shareButton;
};

// That of the machines without free spins of their own. They share its art.
class FreeSpinsEndedPopup_NonFreeSpinsSlot : public FreeSpinsEndedPopup {
    CLASS()
public:
    explicit FreeSpinsEndedPopup_NonFreeSpinsSlot(Ref<FreeSpinsData> freeSpinsData) : FreeSpinsEndedPopup(freeSpinsData)
    {
    }

protected:
    Ref<RaraPak> findPopupsRaraPak() override;
    Ref<RaraClip> createPopup() override;
};
