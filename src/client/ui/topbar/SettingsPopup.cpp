/*
 * Builds the settings popup and links the parts that the art contains to their actions. init()
 * does this through onClick(), which skips absent parts, so the same code serves different
 * layouts. Support and the Facebook connection are left to _model, the object that opened the
 * popup, and refreshFacebookParts() turns its answer into visible and hidden parts. Hooks called
 * through notifyAspect() can take the place of init() and of the two legal pages. Developers and
 * test players get extra tools, among them a prompt that a sequence of presses opens.
 */
#include "ui/topbar/SettingsPopup.h"

#include "GameProperties.h"
#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SmartButton.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/NavigateToUrlHelper.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/rater/AppRaterService.h"
#include "services/share/ShareService.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/ui/SimpleButton.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/demo/TesterActions.h"
#include "ui/common/InputDialog.h"
#include "ui/shop/ShopOpenerHelper.h"
#include "ui/topbar/LanguageChangeHelper.h"
#include "ui/topbar/LanguagePopup.h"
#include "ui/topbar/SettingsButtonMobile.h"
#include "ui/topbar/ToggleButtons.h"

// The time for which the waiting animation runs after a click on the disconnect button, before the
// Facebook parts are read anew.
constexpr int kDisconnectingMs = 500;

static Text setting(Text key, Text otherwise) { return ApplicationPm::instance->getSystemParameter(key, otherwise); }

// ---- For developers and test players ----

static void markFavoritePlayer()
{
    auto tell = [](Value answer) { NativeStageMessage::showNotification("Player marked favorite " + answer.toText()); };
    make<OrvixRPC>("userFacade", "markFavoritePlayer", nullptr, tell)->ignoreErrors()->call();
}

// Asks for a text and sends it to the server. The answer is shown in the next prompt.
static void talkToServer(Text lastAnswer)
{
    // goOn passes the answer back to talkToServer(), so each answer opens another prompt. Nothing
    // here counts or ends the exchange.
    InputDialog::showDialog("", lastAnswer, [](Text text) {
        auto goOn = [](Ref<GenericData> answer) { talkToServer(answer->data->get("text").to<Text>()); };
        make<OrvixRPC>("userFacade", "requestDev", make<GenericData>()->add("text", text), goOn)
            ->ignoreErrors()
            ->call();
    });
}

void SettingsPopup::initTestTools()
{
    bool isTester = ApplicationPm::isDevModeOrTestPlayer();
    ContainerUtils::setVisible(popup, "markFavoritePlayerButton", isTester);
    // For other players the method ends here, so the two hidden buttons get no handler and can't
    // enter the sequence.
    if (!isTester)
        return;
    onClick("markFavoritePlayerButton", &markFavoritePlayer);
    // Both buttons must exist, because a sequence such as "1221" can't be entered with one of
    // them.
    if (popup->fish("devButton1") && popup->fish("devButton2"))
        for (Text digit : {"1", "2"})
            onClick("devButton" + digit, {this, &SettingsPopup::onHiddenButtonPressed, digit});
}

void SettingsPopup::onHiddenButtonPressed(Text digit)
{
    // The sequence only hides the prompt from players. The server decides who may ask for what.
    Text sequence = setting("client.devPromptSequence", "1221");
    _presses += digit;
    if (_presses == sequence)
        talkToServer("");
    // A full match and a wrong press both start over, while a matching beginning is kept. With
    // "1221", the presses 1 and 1 give "11", which is cleared, and the second 1 doesn't count as a
    // new beginning. So 1, 1, 2, 2, 1 doesn't open the prompt, but a further 2, 2, 1 does, because
    // the last 1 was kept.
    if (_presses == sequence || !sequence.startsWith(_presses.view()))
        _presses = "";
}

// ---- The popup ----

SettingsPopup::SettingsPopup(Ref<ISettingPopupModel> model) : _model(model) { _closePopupOnBackButton = true; }

Text SettingsPopup::getPakUrl()
{
    return BrandHelper::replaceVelocityStringsInUrl(
        "gpu/${brand_or_core}/application/settings-popup-${landscape_or_portrait}.starpak");
}

void SettingsPopup::showImpl()
{
    setDesignOrientationAsDevice();
    initOnRaraPakInGpu(getPakUrl(), {this, &SettingsPopup::init});
}

void SettingsPopup::init()
{
    // A hook that returns true replaces the whole setup: no clip is created here, no button is
    // connected, and the "after" hook isn't called.
    if (notifyAspect<"SettingsPopup.init.before">(this))
        return;
    popup = GuiUtils::createClip("com.orvanta.SettingsPopup");
    onClick("closeButton", {this, &SettingsPopup::closeSettingsPopup});
    make<VolumeMuteToggleButton>()->init(popup);
    // The settings aren't asked to close first, unlike for the shop and the Facebook connection.
    onClick("languagePopupButton", [] { make<LanguagePopup>()->show(); });
    showPlayerIdAndVersion();

    onClick("buyButton", {this, &SettingsPopup::onBuyButtonClicked});
    onClick("rateButton", [] { AppRaterService::instance->rateUs(); });
    onClick("supportButton", {this, [this] { _model->onContactSupportClicked(); }});
    onClick("facebookFollowButton", [] {
        // Without a share service, the click has no effect.
        if (auto service = ShareService::instance)
            service->launchFacebookAppPage();
    });
    onClick("facebookConnectButton", {this, [this] { _model->connectToFaceBook(this); }});
    onClick("facebookDisconnectButton", {this, &SettingsPopup::disconnect});
    // Both legal buttons carry the same action for a tester's long touch, so it can be reached
    // even if the art has only one of them.
    onClick("privacyPolicyButton", {this, &SettingsPopup::onPrivacyPolicyButtonClicked},
        &TesterActions::deleteAllRoomStates);
    onClick("termsOfUseButton", {this, &SettingsPopup::onTermsOfUseButtonClicked}, &TesterActions::deleteAllRoomStates);
    refreshFacebookParts();
    initTestTools();
    notifyAspect<"SettingsPopup.init.after">(this);
}

void SettingsPopup::onClick(Text name, Function<void()> action, Function<void()> testersAction)
{
    auto part = popup->fish(name);
    if (!part)
        return;
    // Stays null for ordinary players and for parts without a testers' action. The click handler
    // captures it to find out whether a long touch came before the click.
    auto longTouch = testersAction && ApplicationPm::isDevModeOrTestPlayer()
        ? LongTouchHelper::install(part, testersAction)
        : nullptr;
    // The art may use either kind of button. Whatever isn't a SimpleButton is taken as a clip and
    // wrapped in a SmartButton.
    auto simple = as<SimpleButton>(part);
    auto clicked = simple ? simple->clicked() : SmartButton::fromClip(as<RaraClip>(part))->clicked();
    clicked->add(this, [action, longTouch] {
        // Without this test, a long touch that ends in a click would run both actions. The
        // function is also called with null, when no long touch was installed.
        if (!LongTouchHelper::wasLongTouched_(longTouch))
            action();
    });
}

void SettingsPopup::showPlayerIdAndVersion()
{
    // Writes one text in two ways: as a named value for a label whose text has a place for it, and
    // as the whole text of a plain label.
    auto show = [this](Text templateLabel, Text key, Text plainLabel, Text text) {
        LanguageChangeHelper::updateTextField(
            popup->fishSmartTextField(templateLabel), make<Record>(std::initializer_list<Record::Entry>{{key, text}}));
        ContainerUtils::updateSmartTextField(popup, plainLabel, text);
    };
    // The separator is taken from the formatter, since it can differ between number formats. Where
    // it is a comma, the id 1234567 becomes "1,234,567" and is shown as "1-234-567".
    Text separator = NumberFormatUtils::defaultNumberFormatter()->signs.grouping;
    Text playerId = NumberFormatUtils::formatNumber(UserPm::instance->user->id).replaceAll(separator, "-");
    if (ApplicationPm::instance->isTestPlayer())
        playerId += " (dev)";
    show("player_id_label", "playerId", "playerIdLabel", playerId);

    Text version = HostVarsManager::getApplicationVersion();
    // Outside production the build time follows the version, to tell builds with the same version
    // apart.
    if (OrvixEnvironment::isNotInProduction())
        version += " " + HostVarsManager::getString("buildTime", "-err-");
    show("game_version_label", "gameVersion", "gameVersionLabel", version);
}

void SettingsPopup::onBuyButtonClicked()
{
    // The shop opens from the close request's callback, so the two popups don't overlap.
    popupCloseRequest([] { ShopOpenerHelper::create()->openShop(); });
}

void SettingsPopup::onPrivacyPolicyButtonClicked()
{
    // The page opens only if no hook claims the click by returning true. The terms of use work the
    // same way.
    if (!notifyAspect<"SettingsPopup.onPrivacyPolicyButtonClicked">(this))
        NavigateToUrlHelper::navigate(setting("client.privacyPolicyUrl", "https://www.orvanta.example/privacy"));
}

void SettingsPopup::onTermsOfUseButtonClicked()
{
    if (!notifyAspect<"SettingsPopup.onTermsOfUseButtonClicked">(this))
        NavigateToUrlHelper::navigate(setting("client.termsOfUseUrl", "https://www.orvanta.example/terms"));
}

// ---- The social network ----

void SettingsPopup::refreshFacebookParts()
{
    // disconnect() calls this through a timer, and the player may have closed the popup by then.
    if (isClosing())
        return;
    showWaiting(false);
    auto platform = GameProperties::getPlatform();
    // On mobile, exactly one of the two buttons is shown. Elsewhere connected is false without
    // asking the model, both buttons are hidden, and only Canvas shows the player's name.
    bool connected = platform->isMobile() && _model->isUserConnectedToFacebook();
    ContainerUtils::setVisible(popup, "facebookConnectButton", platform->isMobile() && !connected);
    ContainerUtils::setVisible(popup, "facebookDisconnectButton", connected);
    ContainerUtils::updateSmartTextField(
        popup, "fbUserNameText", connected || platform->isCanvas() ? UserPm::instance->user->fullName() : "");
}

void SettingsPopup::disconnect()
{
    showWaiting(true);
    // The timer, not the service, ends the waiting. If the model still reports a connection after
    // 500 ms, the disconnect button is shown again.
    TimeoutHelper::invokeLater({this, &SettingsPopup::refreshFacebookParts}, kDisconnectingMs);
    _model->disconnectFromFacebook();
}

void SettingsPopup::showWaiting(bool waiting)
{
    // The animation is optional, and without it the waiting just isn't shown.
    if (auto animation = popup->fishRaraClip("facebookAnimation")) {
        animation->setVisible(waiting);
        animation->gotoAndStopIfExists(waiting ? "#Show" : "#Init");
    }
}
