/*
 * Lets a button in a view open and close a clip with animations. Clicks on both buttons end in
 * toggle(), which flips the state and plays the matching animation, and onAnimationEnded() then
 * accepts clicks again. Two client properties of the view set whether the clip starts hidden and
 * whether it becomes invisible after hiding.
 */
#include "ui/widgets/ClipWithToggleButton.h"

#include "common/gui/SmartButton.h"
#include "common/utils/ClipUtils.h"
#include "starpak/externalCommands/ViewInitRequestCommand.h"
#include "starpak/ui/RaraClip.h"

void ClipWithToggleButton::register_()
{
    ViewInitRequestCommand::register_(
        "Clip_With_Toggle_Button", [](Ref<RaraClip> view) { make<ClipWithToggleButton>(view); });
}

ClipWithToggleButton::ClipWithToggleButton(Ref<RaraClip> view)
    : _view(view), _toggleClipButton(view->fishSmartButton("toggleClipButton"))
{
    view->gotoAndStopIfExists("#Hidden");
    _clip = view->fishRaraClip("clip");
    if (!_toggleClipButton || !_clip)
        throw Error(view->getFullyQualifiedName() + " needs a toggleClipButton and a clip");
    _closeButton = _clip->fishSmartButton("closePopupButton");
    _toggleClipButton->clicked()->add(this, &ClipWithToggleButton::toggle);
    if (_closeButton)
        _closeButton->clicked()->add(this, &ClipWithToggleButton::close);

    _visible = !view->getClientProperty("init_as_hidden", true).toBoolean();
    _clip->gotoAndStopIfExists(_visible ? "#Shown" : "#Hidden");
    // No animation runs at the start, so this call applies the rule for hidden clips to the first
    // state.
    onAnimationEnded();
}

void ClipWithToggleButton::toggle()
{
    if (_animating)
        return;
    _animating = true;
    _visible = !_visible;
    // Showing comes before the animation, which would otherwise run unseen. Hiding waits until the
    // animation has ended.
    if (_visible && hidesWhenHidden())
        _clip->setVisible(true);
    ClipUtils::gotoAndPlay(_clip, _visible ? "#Show" : "#Hide", {this, &ClipWithToggleButton::onAnimationEnded});
}

void ClipWithToggleButton::close()
{
    // Without this check, closing a hidden clip would open it.
    if (_visible)
        toggle();
}

void ClipWithToggleButton::onAnimationEnded()
{
    _animating = false;
    if (!_visible && hidesWhenHidden())
        _clip->setVisible(false);
}

bool ClipWithToggleButton::hidesWhenHidden() const
{
    return _view->getClientProperty("hide_on_hidden", true).toBoolean();
}
