/*
 * Switches the buttons of a whole group on or off through shared signals. Each group has two
 * signals, one for each state, and a member clip listens to both while it is on the stage. The
 * sender needs just the group's name and holds no list of clips. A clip that receives a signal
 * searches its own children for buttons.
 */
#include "starpak/externalCommands/ResponsiveByCommand.h"

#include "common/gui/SmartButton.h"
#include "starpak/utils/RaraClipSharedSignal.h"

Ref<OrvixCommand> ResponsiveByCommand::fromFrameLabel(Text label)
{
    Text group = LabelPieces(label)[1];
    return make<ResponsiveByCommand>(group ? group : "main");
}

void ResponsiveByCommand::invokeImpl(Ref<RaraClip> clip)
{
    // The check keeps a repeated frame from adding the listeners again. listenToResponsive() has
    // no such check itself, so other callers must take care of that.
    if (!installed(clip, "ResponsiveByCommand"))
        listenToResponsive(clip, _groupName);
}

// Listeners and senders both get the name from here, so they can't differ. The group "popup" uses
// "ResponsiveBy_popup_Enabled" and "ResponsiveBy_popup_Disable".
static Text signalOf(const Text& groupName, bool responsive)
{
    return "ResponsiveBy_" + groupName + (responsive ? "_Enabled" : "_Disable");
}

// Goes down through the children and stops at each button it finds, so the contents of a button
// aren't searched. The clip itself can also be the button.
static void setButtonsIn(const Ref<DisplayObject>& object, bool responsive)
{
    if (auto clip = as<RaraClip>(object))
        if (auto button = SmartButton::getSmartButton(clip)) {
            button->setResponsive(responsive);
            return;
        }
    if (auto container = as<Container>(object))
        for (int i = 0; i < container->numChildren(); ++i)
            setButtonsIn(container->getChildAt(i), responsive);
}

void ResponsiveByCommand::listenToResponsive(Ref<RaraClip> clip, Text groupName)
{
    // The search for buttons runs when the signal arrives, not here. Buttons that were added to
    // the clip in the meantime are therefore included.
    for (bool responsive : {true, false})
        RaraClipSharedSignal::listenDuringOnStage(
            clip, signalOf(groupName, responsive), {clip, [clip, responsive] { setButtonsIn(clip, responsive); }});
}

void ResponsiveByCommand::setResponsive(Text groupName, bool responsive)
{
    RaraClipSharedSignal::dispatch(signalOf(groupName, responsive), nullptr);
}

Function<void()> ResponsiveByCommand::setResponsiveFunction(Text groupName, bool responsive)
{
    // The command is only the owner of this function.
    return {make<ResponsiveByCommand>(groupName), [groupName, responsive] { setResponsive(groupName, responsive); }};
}

void ResponsiveByCommand::callResponsiveFrom(Ref<RaraClip> clip, bool responsive)
{
    if (clip && !clip->hasLabel("$ignore_responsive_by"))
        setResponsive(clip->getClientProperty("responsive_by_name", "main").toText(), responsive);
}
