/*
 * Fills a popup's ready-made buttons with the languages on offer and carries out a single choice.
 * showImpl() loads the art, init() finds its parts, and listLanguages() ties one button to each
 * language that the art can label. A click then leads through choose(), the loading animation and
 * changeLanguage() to close(). _chosen carries the language across these steps and also marks that
 * a choice has been made.
 */
#include "ui/topbar/LanguagePopup.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/ClipUtils.h"
#include "data/localization/ApplicationLanguage.h"
#include "pm/LocalizationPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/ErrorPopup.h"
#include "ui/common/InputDialog.h"
#include "ui/topbar/LanguagePackChangeTask.h"

// The art's buttons are a second limit: listLanguages() stops at whichever runs out first.
constexpr int kMostLanguages = 100;

void LanguagePopup::showImpl()
{
    setDesignOrientationAsDevice();
    initOnRaraPakInGpu(BrandHelper::replaceVelocityStringsInUrl(
                           "gpu/${brand_or_core}/application/language-popup-${landscape_or_portrait}.starpak"),
        {this, &LanguagePopup::init});
}

void LanguagePopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.LanguagePopup");
    _loadingMessage = popup->fishRaraClip("loadingMessage");
    _loadingMessage->setVisible(false);
    _loadingMessage->gotoAndStop("#Hidden");
    _closeButton = popup->fishSmartButton("closeButton", {this, &LanguagePopup::close});
    // The art may lack this button, so the result is tested before use.
    if (auto reset = popup->fishSmartButton("resetButton")) {
        reset->setVisible(ApplicationPm::isDevModeOrTestPlayer());
        reset->clicked()->add(
            [] { InputDialog::showDialog("Enter country to test", "", &LocalizationPm::hookTestCountry); });
    }
    listLanguages();
}

void LanguagePopup::listLanguages()
{
    auto buttons = popup->fishRaraClip("languageButtons")->fishClipsByIndex("languageButton_");
    auto preferred = LocalizationPm::instance->preferredLanguage();
    // The loop reads preferred->name for each language it lists, so the default stands in when
    // there is no preferred one.
    if (!preferred)
        preferred = LocalizationPm::instance->defaultLanguage();
    for (auto language : LocalizationPm::instance->languages()->slice(0, kMostLanguages)) {
        if (buttons->isEmpty())
            break;
        auto button = SmartButton::fromClip(buttons->first());
        // This test comes before the button is taken from the list, so a language without a label
        // uses up no button. If the first of two languages has no label, the second one gets the
        // first button.
        if (!button->raraClip()->fishRaraClip("face")->gotoAndStopIfExists("#" + language->name))
            continue;
        // shift() takes the button out of the list, so that what is left after the loop is exactly
        // the buttons to hide.
        ContainerUtils::setVisible(buttons->shift(), "activeLanguage", preferred->name == language->name);
        button->setVisible(true);
        button->clicked()->addOnce(this, &LanguagePopup::choose, language);
    }
    for (auto unused : buttons)
        unused->setVisible(false);
}

void LanguagePopup::choose(Ref<ApplicationLanguage> language)
{
    // The buttons of the other languages still react during the change. The first choice stands,
    // and later clicks are ignored.
    if (_chosen)
        return;
    _chosen = language;
    _closeButton->setEnabled(false);
    // If the popup were closed before the end of the animation, the choice would be lost.
    _closePopupOnBackButton = _shouldClosePopupOnCloseKey = false;
    _loadingMessage->setVisible(true);
    ClipUtils::gotoAndPlay(_loadingMessage, "#Show", {this, &LanguagePopup::changeLanguage});
}

void LanguagePopup::changeLanguage()
{
    auto change = make<LanguagePackChangeTask>(_chosen);
    // Both handlers are connected before execute(), because the task may finish at once when no
    // font is missing.
    change->getCompleteSignal()->addOnce(this, &LanguagePopup::close);
    change->getErrorSignal()->addOnce(this, &LanguagePopup::onChangeFailed);
    change->execute();
}

void LanguagePopup::onChangeFailed(Text failure)
{
    // While another error popup is open, this one isn't shown, and would never close the language popup.
    if (ErrorPopup::isOpen())
        close();
    else
        ErrorPopup::showOnGeneralError(failure, {this, &LanguagePopup::close});
}
