/*
 * Builds the question once its lazy feature has loaded; the "no" button closes the popup, and the
 * "yes" button ends the whole application.
 */
#include "ui/lobby/popups/ExitPopup.h"

#include "common/gui/GuiUtils.h"
#include "platform/application/Application.h"
#include "ui/application/lazy/LazyFeature.h"

void ExitPopup::showImpl() { initOnFeatureLoaded(LazyFeature::ExitPopup, {this, &ExitPopup::init}); }

void ExitPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.application.ExitPopup");
    addPopupClosingListener(popup->fish("noButton"));
    popup->fish("yesButton")->addEventListener("click", {this, [] { Application::the().exit(); }});
}
