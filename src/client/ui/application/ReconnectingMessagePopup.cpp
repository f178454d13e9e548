#include "ui/application/ReconnectingMessagePopup.h"

#include "ApplicationRestartHelper.h"
#include "common/gui/GuiUtils.h"
#include "starpak/definition/starscript/SharedMap.h"

void ReconnectingMessagePopup::showSharedInstance()
{
    if (_sharedInstance || SharedMap::invoke("RetryPopup.isOpen").toBoolean())
        return;
    _sharedInstance = make<ReconnectingMessagePopup>();
    ApplicationRestartHelper::onNextRestart([] { _sharedInstance = nullptr; });
    _sharedInstance->show();
}

void ReconnectingMessagePopup::closeSharedInstance()
{
    if (auto popup = std::exchange(_sharedInstance, nullptr))
        popup->closePopup();
}

ReconnectingMessagePopup::ReconnectingMessagePopup()
{
    popup = GuiUtils::createClip("com.orvanta.popups.ReconnectingMessagePopup");
}

void ReconnectingMessagePopup::popupHidden()
{
    if (_sharedInstance == this)
        _sharedInstance = nullptr;
}
