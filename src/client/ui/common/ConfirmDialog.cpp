/*
 * Builds a dialog from a question and a list of answers, and shows it. The static methods choose
 * the labels and pass the function for the close button separately. The constructor creates the
 * clip, and addButtons() copies the button in the art for each answer. Every click ends in
 * closeWith(), which closes the popup and then calls the chosen function.
 */
#include "ui/common/ConfirmDialog.h"

#include "common/geom/Dimension.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/ui/RaraClip.h"

// The space between two buttons.
constexpr double kGap = 5;

// The callers below write `::show`, because a plain `show` would find the member function of the
// class first.
static void show(Text promptMessage, std::initializer_list<Ref<DialogButton>> buttons, Function<void()> onClose)
{
    make<ConfirmDialog>(promptMessage, make<List<Ref<DialogButton>>>(buttons), onClose)->show();
}

void ConfirmDialog::showYesNoDialog(Text promptMessage, Function<void()> onYes, Function<void()> onNo)
{
    ::show(promptMessage, {make<DialogButton>("Yes", onYes), make<DialogButton>("No", onNo)}, onNo);
}

void ConfirmDialog::showYesNoCancelDialog(
    Text promptMessage, Function<void()> onYes, Function<void()> onNo, Function<void()> onCancel)
{
    ::show(promptMessage,
        {make<DialogButton>("Yes", onYes), make<DialogButton>("No", onNo), make<DialogButton>("Cancel", onCancel)},
        onCancel);
}

void ConfirmDialog::showOkDialog(Text promptMessage, Function<void()> onOk)
{
    ::show(promptMessage, {make<DialogButton>("OK", onOk)}, onOk);
}

void ConfirmDialog::showOkCancelDialog(Text promptMessage, Function<void()> onOk, Function<void()> onCancel)
{
    ::show(promptMessage, {make<DialogButton>("OK", onOk), make<DialogButton>("Cancel", onCancel)}, onCancel);
}

ConfirmDialog::ConfirmDialog(
    Text promptMessage, Ref<List<Ref<DialogButton>>> dialogButtons, Function<void()> closeButtonFunction)
    : _closeButtonFunction(std::move(closeButtonFunction))
{
    _closePopupOnBackButton = true;
    popup = GuiUtils::createClip("com.orvanta.ConfirmDialog");
    ContainerUtils::updateSmartTextField(popup, "promptLabel", promptMessage);
    addButtons(*dialogButtons);
    popup->fishSmartButton("closeButton")->clicked()->addOnce(this, &ConfirmDialog::doRequiredActionAndClosePopup);
}

// The art contains one button, which is copied for each answer.
void ConfirmDialog::addButtons(const List<Ref<DialogButton>>& dialogButtons)
{
    auto panel = popup->fishRaraClip("buttonPanel");
    auto model = panel->getRaraClip("buttonReference");
    // Measured before removeAll(), and the definition is also fetched first, because the copies
    // are made from it.
    double width = ContainerUtils::fishAndHideDimension(model)->width;
    double panelWidth = ContainerUtils::fishAndHideDimension(panel)->width;
    auto definition = model->definition();
    panel->removeAll();

    int count = dialogButtons.size();
    // Centres the row. With 3 buttons of width 100 in a panel of 400, the row is 3 * 100 + 2 * 5 =
    // 310 wide and starts at 200 - 155 = 45. The buttons are then at 45, 150 and 255, which leaves
    // 45 on the right.
    double x = panelWidth / 2 - (count * width + (count - 1) * kGap) / 2;
    for (auto& dialogButton : dialogButtons.items()) {
        auto clip = definition->createRaraClip();
        SmartButton::fromClip(clip)->clicked()->addOnce(
            this, [this, dialogButton] { closeWith(dialogButton->callback); });
        ContainerUtils::updateSmartTextField(clip, "label", dialogButton->label);
        clip->setX(x);
        x += width + kGap;
        panel->addChild(clip);
    }
}

void ConfirmDialog::closeWith(const Function<void()>& answer)
{
    // Closing comes first, so an answer that opens another dialog doesn't open it over this one.
    // An answer without a function just closes.
    closePopup();
    if (answer)
        answer();
}

void ConfirmDialog::doRequiredActionAndClosePopup() { closeWith(_closeButtonFunction); }
