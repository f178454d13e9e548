/*
 * Builds the popup once its lazy feature has loaded, and ties its buttons to answer, which gets
 * true only from rateButton. Buttons missing from the clip are skipped.
 */
#include "services/rater/RateUsPopup.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "ui/application/lazy/LazyFeature.h"

void RateUsPopup::showImpl() { initOnFeatureLoaded(LazyFeature::RateUsPopup, {this, &RateUsPopup::init}); }

void RateUsPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.RateUsPopup");
    for (Text name : {"rateButton", "closeButton", "closeButton2"})
        if (auto button = popup->fishSmartButton(name, {this, &RateUsPopup::answer, name == "rateButton"}))
            _buttons.push_back(button);
    if (auto hand = popup->fishRaraClip("hand"))
        hand->setTouchable(false);
}

void RateUsPopup::answer(bool rates)
{
    // Stored before closing, so that whoever handles the completion can read it.
    _rateClicked = rates;
    closePopup();
}

void RateUsPopup::popupHidden()
{
    for (auto& button : std::exchange(_buttons, {}))
        button->destroy();
}
