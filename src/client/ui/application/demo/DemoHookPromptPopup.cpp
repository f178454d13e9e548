/*
 * Shows a text field with the previous hook text, and keeps what the tester confirms in _written.
 * The OK button and Ctrl+Enter confirm, while the other button and Shift+Enter put the current
 * result into the field. Any other way of closing leaves _written empty.
 */
#include "ui/application/demo/DemoHookPromptPopup.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "starpak/ui/InputTextField.h"
#include "ui/application/demo/DemoHookManagerNew.h"

DemoHookPromptPopup::DemoHookPromptPopup(Text lastText, Text currentResult) : _currentResult(currentResult)
{
    using Self = DemoHookPromptPopup;
    popup = GuiUtils::createClip("com.orvanta.commons.HookPopup");
    txtHook = as<InputTextField>(popup->fish("txtHook"));
    txtHook->setMultiline(true);
    txtHook->setText(lastText);
    popup->fish("okButton")->addEventListener("click", {this, &Self::confirm});
    popup->fish("currentResultButton")->addEventListener("click", {this, &Self::takeCurrentResult});
    addPopupClosingListener(popup->fish("cancelButton"));
}

void DemoHookPromptPopup::popupShown()
{
    // The field is installed before its native text field is asked for.
    txtHook->install();
    txtHook->nativeTextField()->addEventListener("keyDown", {this, &DemoHookPromptPopup::onKeyDown}, false, 1);
    txtHook->requestFocus();
}

void DemoHookPromptPopup::beforeClosePopup()
{
    // After closing, txtHook holds the same text as written(), so it is emptied on cancel.
    txtHook->setText(_written);
    txtHook->removeFromStage();
}

void DemoHookPromptPopup::onKeyDown(Ref<KeyEvent> event)
{
    // Enter alone is left to the field, which has several lines. With both Ctrl and Shift held,
    // Ctrl wins.
    if (event->keyCode != KeyEvent::Enter || !(event->ctrlKey || event->shiftKey))
        return;
    event->preventDefault();
    event->ctrlKey ? confirm() : takeCurrentResult();
}

void DemoHookPromptPopup::takeCurrentResult()
{
    txtHook->setText(_currentResult);
    txtHook->requestFocus();
}

void DemoHookPromptPopup::confirm()
{
    auto close = [this] {
        if (isClosing())
            return;
        _written = txtHook->text();
        closePopup();
    };
    // The text is read 50 ms later, not at once. If confirm() is called twice in that time, the
    // second call finds the popup closing and changes nothing.
    invokeLaterInRoom({this, close}, 50);
}
