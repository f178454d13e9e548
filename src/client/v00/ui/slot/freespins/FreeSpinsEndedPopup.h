#pragma once

#include "v00/ui/slot/freespins/FreeSpinsPopup.h"

class ButtonWrapper;
class FreeSpinsData;
class ITextField;
class SimpleButton;
class SmartButton;
class Tween;

// Shows the total win of the free spins by counting it up. The player has to close the popup.
class FreeSpinsEndedPopup : public FreeSpinsPopup {
    CLASS()
public:
    explicit FreeSpinsEndedPopup(Ref<FreeSpinsData> freeSpinsData);

protected:
    // Creates the clip and connects its buttons.
    void showImpl() override;
    virtual Ref<RaraClip> createPopup();
    virtual double calculateWinAmount();
    virtual void onCloseButtonOver() {}
    virtual void onCloseButtonClicked();
    void beforeShowPopup() override;
    void popupHidden() override;
    void onKeyUp(Ref<KeyEvent> event) override;

    Ref<FreeSpinsData> _freeSpinsData;
    // The text that shows the total win. Null if the clip has no such text.
    Ref<ITextField> winAmountLabel;
    Ref<SmartButton> closeButtonSmart;

private:
    Ref<Tween> _count;
    // Buttons that only scripts create. The popup destroys them together with itself.
    Ref<ButtonWrapper> closeButtonWrapper;
    Ref<SmartButton> shareButtonSmart;
    Ref<SimpleButton> shareButton;
};

// Shows the total win of the free spins on machines without free spins of their own. All these machines share the
// popup's art.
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
