/*
 * Builds the popup for the end of the free spins, counts the total win up in its label and asks to
 * be closed on a click or the space bar. Graphics are uploaded on construction and released once
 * the popup is hidden, together with the buttons and the running count. The variant for machines
 * without free spins swaps in a shared clip if its library is available.
 */
#include "v00/ui/slot/freespins/FreeSpinsEndedPopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "data/slot/FreeSpinsData.h"
#include "platform/display/Touch.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/ui/SimpleButton.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/freespins/FreeSpinsStartPopup.h"

FreeSpinsEndedPopup::FreeSpinsEndedPopup(Ref<FreeSpinsData> freeSpinsData) : _freeSpinsData(freeSpinsData)
{
    uploadTpGpu();
}

Ref<RaraClip> FreeSpinsEndedPopup::createPopup()
{
    return SlotRoomManager::instance->createRaraClipByRole("FreeSpinsEndPopup");
}

void FreeSpinsEndedPopup::showImpl()
{
    popup = createPopup();
    winAmountLabel = as<ITextField>(popup->fishSmartTextField("winAmountLabel"));
    auto button = popup->fish("closeButton");
    // The art may contain either kind of button. A clip is wrapped in a SmartButton, which this
    // popup has to destroy later. Both kinds listen for one click only, so a double click doesn't
    // request closing twice.
    if (auto clip = as<RaraClip>(button)) {
        closeButtonSmart = SmartButton::fromClip(clip);
        closeButtonSmart->mouseOver()->add(this, &FreeSpinsEndedPopup::onCloseButtonOver);
        closeButtonSmart->clicked()->addOnce(this, &FreeSpinsEndedPopup::onCloseButtonClicked);
    } else if (auto simple = as<SimpleButton>(button)) {
        simple->clicked()->addOnce(this, [this] { popupCloseRequest(); });
    }
    ContainerUtils::hideObject(popup, "shareButton");
    FreeSpinsPopup::showImpl();
}

double FreeSpinsEndedPopup::calculateWinAmount() { return _freeSpinsData->totalWinAmount(); }

void FreeSpinsEndedPopup::beforeShowPopup()
{
    // A clip without the label is shown without a count.
    if (winAmountLabel)
        _count = GuiUtils::tickUpNumber(winAmountLabel, 2, 0, calculateWinAmount());
}

void FreeSpinsEndedPopup::onCloseButtonClicked() { popupCloseRequest(); }

void FreeSpinsEndedPopup::onKeyUp(Ref<KeyEvent> event)
{
    FreeSpinsPopup::onKeyUp(event);
    if (event->keyCode == KeyEvent::Space)
        popupCloseRequest();
}

void FreeSpinsEndedPopup::popupHidden()
{
    disposeFromGpu();
    // Ends the count before the label it writes to is released below.
    _count = DestroyUtils::destroy(_count);
    closeButtonSmart = DestroyUtils::destroy(closeButtonSmart);
    closeButtonWrapper = DestroyUtils::destroy(closeButtonWrapper);
    shareButtonSmart = DestroyUtils::destroy(shareButtonSmart);
    if (auto button = std::exchange(shareButton, nullptr))
        button->clicked()->removeAll();
    // calculateWinAmount() reads this data, so the popup can't be shown again after this.
    _freeSpinsData = nullptr;
    winAmountLabel = nullptr;
}

Ref<RaraPak> FreeSpinsEndedPopup_NonFreeSpinsSlot::findPopupsRaraPak()
{
    return RaraPakLibrary::getLibrary("gpu/core/slot-skins/non-freespins-slot-freespins-ended-popup.starpak");
}

Ref<RaraClip> FreeSpinsEndedPopup_NonFreeSpinsSlot::createPopup()
{
    // Without the shared library, the room's own clip is used instead.
    if (!findPopupsRaraPak())
        return FreeSpinsEndedPopup::createPopup();
    uploadTpGpu();
    return GuiUtils::createClip("com.orvanta.wins.FreeSpinsEndedPopup");
}
