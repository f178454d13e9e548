/*
 * Shows a popup with one text field and reports the text, or the cancellation, through callbacks.
 * The constructor fills the clip and connects its buttons, and popupShown() makes the field ready
 * for typing. The OK button and the keyboard both end in onOkClicked().
 */
#include "ui/common/InputDialog.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "starpak/ui/InputTextField.h"
#include "ui/application/ApplicationPm.h"

Ref<InputDialog> InputDialog::showDialog(
    Text prompt, Text initialValue, Function<void(Text)> onApprove, AnyFunction onCancel, Text clearedText)
{
    auto dialog = make<InputDialog>(prompt, initialValue, onApprove, onCancel, clearedText);
    dialog->show();
    return dialog;
}

Ref<InputDialog> InputDialog::showDialogNumeric(
    Text prompt, Text initialValue, Function<void(Text)> onApprove, AnyFunction onCancel, Text clearedText)
{
    auto dialog = make<InputDialog>(prompt, initialValue, onApprove, onCancel, clearedText);
    // Set before show(), so that the field has its keyboard type when popupShown() installs it.
    dialog->_txtInput->setSoftKeyboardType("number");
    dialog->show();
    return dialog;
}

InputDialog::InputDialog(
    Text promptMessage, Text initialValue, Function<void(Text)> onApprove, AnyFunction onCancel, Text clearedText)
    : _onApprove(std::move(onApprove)), _onCancel(std::move(onCancel))
{
    _closePopupOnBackButton = true;
    popup = GuiUtils::createClip("com.orvanta.InputDialog");
    auto clicked = [this](Text button) { return popup->fishSmartButton(button)->clicked(); };
    clicked("okButton")->addOnce(this, &InputDialog::onOkClicked);
    // Uses add() and not addOnce() like the other two, because the dialog stays open and the text
    // can be cleared again.
    clicked("clearTextButton")->add(this, [this, clearedText] { onClearClicked(clearedText); });
    clicked("closeButton")->addOnce(this, &InputDialog::onCancelClicked);
    _txtInput = as<InputTextField>(popup->getChildByName("txtInput"));
    _txtInput->setText(initialValue);
    ContainerUtils::updateSmartTextField(popup, "promptLabel", promptMessage);
}

void InputDialog::showImpl()
{
    if (!_devUserLimited || ApplicationPm::isDevModeOrTestPlayer())
        BaseMessagePopup::showImpl();
}

void InputDialog::popupShown()
{
    // install() comes before the native field is used for key events and the selection.
    _txtInput->install();
    auto field = _txtInput->nativeTextField();
    field->addEventListener("keyUp", {this, &InputDialog::onFieldKeyUp});
    _txtInput->requestFocus();
    // Selects the whole text, so that typing replaces the initial value.
    field->setSelection(0, field->text().length());
}

void InputDialog::onFieldKeyUp(Ref<KeyEvent> event)
{
    if (event->keyCode == KeyEvent::Enter || event->keyCode == KeyEvent::Search)
        onOkClicked();
}

void InputDialog::onOkClicked()
{
    // The text is passed on untrimmed, and before the popup closes.
    if (_onApprove)
        _onApprove(_txtInput->text());
    closePopup();
}

void InputDialog::onCancelClicked()
{
    const Value none = nullptr;
    // The cancel function gets one argument, a null value.
    if (_onCancel)
        _onCancel({&none, 1});
    closePopup();
}

void InputDialog::onClearClicked(const Text& clearedText)
{
    _txtInput->setText(clearedText);
    _txtInput->requestFocus();
}
