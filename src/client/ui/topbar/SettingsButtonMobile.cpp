/*
 * Connects the settings button to its clip and serves the popup that it opens. handleClick() hands
 * the button itself to a new SettingsPopup, which calls back through ISettingPopupModel for the
 * Facebook connection and for support. On Windows, Facebook counts as not connected, and support
 * uses a mailto address instead of MailService.
 */
#include "ui/topbar/SettingsButtonMobile.h"

#include "GameProperties.h"
#include "Platform.h"
#include "platform/application/Application.h"
#include "pm/UserPm.h"
#include "services/facebook/FacebookService.h"
#include "services/mail/MailService.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/facebook/ConnectToFacebookPopupsFlowTask.h"
#include "ui/topbar/SettingsPopup.h"

static Text setting(Text key, Text otherwise) { return ApplicationPm::instance->getSystemParameter(key, otherwise); }

void SettingsButton::processTopBar(Ref<RaraClip> container)
{
    if (attach(container, "settingsButton"))
        onTestersLongTouch(&toggleStatistics);
}

void SettingsButton::onContactSupportClickedOnWeb()
{
    // For the user id 42, the subject ends in "from User 42", which tells the support whose
    // account it is about.
    Application::the().openUrl("mailto:" + setting("client.supportEmail", "support@orvanta.example")
            + "?subject=Support Request from User " + UserPm::instance->user->id,
        "Support");
}

void SettingsButtonMobile::handleClick() { make<SettingsPopup>(this)->show(); }

bool SettingsButtonMobile::isUserConnectedToFacebook()
{
    // On Windows the first test already decides, so FacebookService isn't asked there.
    return !GameProperties::getPlatform()->isWindows() && FacebookService::instance->isUserConnected();
}

void SettingsButtonMobile::disconnectFromFacebook() { FacebookService::instance->disconnectFromFacebook(); }

void SettingsButtonMobile::connectToFaceBook(Ref<SettingsPopup> settingsPopup)
{
    // The flow starts from the close request's callback, so its popups don't compete with the
    // settings. The callback captures nothing and so doesn't depend on the popup staying alive.
    settingsPopup->popupCloseRequest(
        [] { make<ConnectToFacebookPopupsFlowTask>(FacebookConnectPopupSource::SettingsButton)->execute(); });
}

void SettingsButtonMobile::onContactSupportClicked()
{
    if (GameProperties::getPlatform()->isWindows())
        onContactSupportClickedOnWeb();
    else
        MailService::instance->sendSupportMail("Settings Popup");
}
