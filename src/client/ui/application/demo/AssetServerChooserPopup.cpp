/*
 * Asks for the address of the designers' asset server and stores it in the application
 * configuration. init() builds the popup and fills in the stored address, and popupShown() makes
 * the field editable and starts the timer. The timer, the OK button and the Enter key all end in
 * saveAndClose().
 */
#include "ui/application/demo/AssetServerChooserPopup.h"

#include "OrvantaCommons.h"
#include "common/gui/GuiUtils.h"
#include "starpak/ui/InputTextField.h"
#include "ui/application/MobileApplicationConfiguration.h"

void AssetServerChooserPopup::showImpl()
{
    initOnRaraPakInGpu("gpu/brand/orvanta/application/error-popup.starpak", {this, &AssetServerChooserPopup::init},
        false, -1, OrvantaCommons::preFetched_raraPakAvailabilityHelper);
}

void AssetServerChooserPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.popups.DesignerServerAddress");
    _address = as<InputTextField>(popup->fish("addressTextField"));
    _address->setText(MobileApplicationConfiguration::instance()->getDesignersAssetsServerUrl().orEmpty());
    _timer = popup->fishRaraClip("timer");
    _timer->addEventListener("complete", {this, [this] { _wasFieldClicked ? void() : saveAndClose(); }});
    popup->fishSmartButton("okButton", {this, &AssetServerChooserPopup::saveAndClose});
}

void AssetServerChooserPopup::popupShown()
{
    // Must come first, because the next line needs the native text field.
    _address->install();
    _address->nativeTextField()->addEventListener("click", {this, &AssetServerChooserPopup::onFieldClicked});
    _timer->gotoAndPlayFrame(0);
}

void AssetServerChooserPopup::onFieldClicked()
{
    _timer->gotoAndStopFrame(0);
    // If the timer's complete event still arrives after the stop, this flag keeps it from closing
    // the popup while the designer types.
    _wasFieldClicked = true;
}

void AssetServerChooserPopup::onKeyUp(Ref<KeyEvent> event)
{
    BaseMessagePopup::onKeyUp(event);
    if (event->keyCode == KeyEvent::Enter)
        saveAndClose();
}

void AssetServerChooserPopup::saveAndClose()
{
    // Several triggers can call this, for example Enter just after the button. The check lets only
    // the first one save and close.
    if (isClosing())
        return;
    // The text is read before the field is taken off the stage.
    MobileApplicationConfiguration::instance()->setDesignersAssetsServerUrl(_address->text());
    _address->removeFromStage();
    closePopup();
}
