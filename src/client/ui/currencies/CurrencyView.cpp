/*
 * Keeps the labels of a clip in step with one currency. The view holds only the currency's id and
 * looks the currency up at each refresh. It listens for updates while the clip is on the stage.
 * Developers and test players can also request a new balance, and the server's answer goes to
 * CurrencyPm.
 */
#include "ui/currencies/CurrencyView.h"

#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/NumberUtils.h"
#include "data/currencies/Currency.h"
#include "pm/currencies/CurrencyPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/common/InputDialog.h"

void CurrencyView::initByRaraClip(Ref<RaraClip> clip)
{
    Text programName = clip->getClientProperty(ViewInitRequestCommand::ARG_0).to<Text>();
    // A clip that names no currency, or one that isn't known, gets no view and shows its
    // "#UnknownCurrency" frame instead.
    if (auto currency = programName ? CurrencyPm::instance->getCurrencyByProgramName(programName) : nullptr)
        make<CurrencyView>(clip, currency);
    else
        clip->gotoAndStopIfExists("#UnknownCurrency");
}

CurrencyView::CurrencyView(Ref<RaraClip> clip, Ref<Currency> currency)
    : _view(clip), _currencyId(currency->id), _balanceLabel(as<ITextField>(clip->fishSmartTextField("balanceLabel"))),
      _maxQuantityLabel(as<ITextField>(clip->fishSmartTextField("maxQuantityLabel")))
{
    if (auto button = clip->fishSmartButton("_devHook_updateBalance")) {
        button->setVisible(ApplicationPm::isDevModeOrTestPlayer());
        button->clicked()->add(this, &CurrencyView::askForBalance);
    }
    StageHelper::listenToStage(clip, {this, &CurrencyView::onAddedToStage}, {this, &CurrencyView::onRemovedFromStage});
    refresh();
}

void CurrencyView::onAddedToStage()
{
    if (!CurrencyPm::instance)
        return;
    CurrencyPm::instance->currencyUpdated->add(this, &CurrencyView::onCurrencyUpdated);
    // Updates that came while the clip was off the stage were missed, so the labels catch up here.
    refresh();
}

void CurrencyView::onRemovedFromStage()
{
    if (CurrencyPm::instance)
        CurrencyPm::instance->currencyUpdated->remove(this, &CurrencyView::onCurrencyUpdated);
}

void CurrencyView::onCurrencyUpdated(Ref<Currency> currency)
{
    // The signal reports changes of other currencies too.
    if (currency->id == _currencyId)
        refresh();
}

void CurrencyView::refresh()
{
    auto currency = CurrencyPm::instance->getCurrencyById(_currencyId);
    // Without the currency, the labels keep their last values.
    if (!currency)
        return;
    if (_balanceLabel)
        NumberFormatUtils::updateFormattedNumber(_balanceLabel, currency->balance());
    if (_maxQuantityLabel)
        NumberFormatUtils::updateFormattedNumber(_maxQuantityLabel, currency->maxQuantity);
}

static void sendBalance(double currencyId, Text entered)
{
    if (!NumberUtils::isNumber(entered))
        return;
    // Only the whole number at the start counts, so "12.7" gives 12. If there is none, the result
    // is NaN and 0 is sent.
    double balance = leadingInteger(entered.orEmpty());
    auto request = make<GenericData>()->add("currencyId", currencyId);
    request->add("newBalance", std::isnan(balance) ? 0 : balance);
    make<OrvixRPC>("currencyFacade", "_devHook_updateBalance", request, [](Ref<Currency> currency) {
        // The currency from the answer is used, not the number that was entered.
        CurrencyPm::instance->update(currency);
    })->call();
}

void CurrencyView::askForBalanceOf(Ref<Currency> currency)
{
    // Checked again here, because this method can be called without the button, which is hidden
    // from other players. The proposed value is cut to a whole number: 99.8 becomes 99.
    if (currency && ApplicationPm::isDevModeOrTestPlayer())
        InputDialog::showDialogNumeric("How many " + currency->name + " would you like?",
            Text::of(std::trunc(currency->balance())),
            {currency, [currency](Text entered) { sendBalance(currency->id, entered); }}, nullptr, "0");
}

void CurrencyView::askForBalance() { askForBalanceOf(CurrencyPm::instance->getCurrencyById(_currencyId)); }
