/*
 * Shows, hides, moves, rotates and colours clips or named parts of them. Some commands finish
 * their work at once, while others leave listeners that act when a frame changes or when an object
 * enters or leaves the stage. Since one command object serves several clips, the mover and the
 * rotation tween are stored in the clip's client properties, where a later command or listener
 * finds them. Named parts that can't be found are skipped.
 */
#include "starpak/externalCommands/DisplayCommands.h"

#include "HostGame.h"
#include "common/gui/DisplayObjectMover.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/ColorKeys.h"
#include "platform/display/TextField.h"
#include "platform/tween/Tween.h"
#include "starpak/definition/starclip/commands/FunctionCommands.h"
#include "starpak/ui/OrvixTextField.h"
#include "starpak/utils/ObjectPaths.h"

// ---- Whether it is there ----

void HideRaraClipCommand::invokeImpl(Ref<RaraClip> clip)
{
    clip->stop();
    clip->setVisible(false);
    // The listener serves for a single frame change, so it doesn't undo a later hiding.
    if (_once)
        clip->frameChanged()->addOnce(GuiUtils::showObjectFunction(clip));
}

void ShowRaraClipCommand::invokeImpl(Ref<RaraClip> clip) { clip->setVisible(true); }

Ref<OrvixCommand> ShowHideCommand::fromFrameLabel(Text label)
{
    LabelPieces words(label);
    // The first word must match exactly. "@showcase icon" begins like "@show" but becomes a
    // command that does nothing.
    bool isCommand = words[0] == "@show" || words[0] == "@hide";
    if (!isCommand || !words[1])
        return make<NoOpCommand>();
    return make<ShowHideCommand>(words[1], words[0] == "@show");
}

void ShowHideCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (auto part = ObjectPaths::fetchObjectByPath(clip, _path)->fetchLastMember().as<DisplayObject>())
        part->setVisible(_visible);
}

Ref<RemoveAllCommand> RemoveAllCommand::shared()
{
    // One object is enough for all clips, because the command has no fields.
    static auto& command = *new Ref(make<RemoveAllCommand>());
    return command;
}

void RemoveAllCommand::invokeImpl(Ref<RaraClip> clip)
{
    clip->stop();
    clip->gotoEmpty();
}

// ---- Where it stands ----

void MoveToFrontCommand::invokeImpl(Ref<RaraClip> clip) { GuiUtils::moveToFront(clip); }
void MoveToBackCommand::invokeImpl(Ref<RaraClip> clip) { GuiUtils::moveToBack(clip); }

static void moveToCenter(DisplayObject& object)
{
    if (!object.parent() || !StageHelper::virtualStage())
        return;
    // A stage of 1001 by 600 gives 500.5, 300. The point must then be converted, because the
    // clip's location is relative to its parent, which may itself be moved or scaled.
    Point center{StageHelper::virtualStageWidth() / 2.0, StageHelper::virtualStageHeight() / 2.0};
    GuiUtils::setLocation(&object, StageHelper::virtualToLocal(object.parent(), center));
}

void MoveToCenterCommand::invokeImpl(Ref<RaraClip> clip)
{
    StageHelper::onAddedToStage(clip, {clip, [clip] { moveToCenter(*clip); }});
}

// "@StageFront_Move" leaves "Move". A word that invokeImpl() doesn't know has no effect.
StageFrontCommand::StageFrontCommand(Text label) : _word(label.substring(label.indexOf("_") + 1)) {}

static void putBack(const Ref<RaraClip>& clip)
{
    auto mover = clip->getClientProperty(StageFrontCommand::Mover).as<DisplayObjectMover>();
    if (!mover)
        return;
    // Without the property, a second call does nothing, and the clip can be lifted again later.
    clip->removeClientProperty(StageFrontCommand::Mover);
    mover->restore();
}

void StageFrontCommand::invokeImpl(Ref<RaraClip> clip)
{
    // A second "Move" must not replace the mover that knows the clip's original place.
    if (_word == "Move" && !clip->containsClientProperty(Mover)) {
        // When the screen to which the clip belongs disappears, the clip must disappear, too. If it has been disposed,
        // it must not come back with the screen.
        if (auto parent = clip->parent())
            StageHelper::onRemovedFromStage(parent, {clip, [clip] { clip->stage() ? putBack(clip) : void(); }});
        // This must follow the reading of parent() above, because the move gives the clip another
        // parent.
        clip->putClientProperty(Mover, make<DisplayObjectMover>(clip)->moveTo(StageHelper::virtualStage()));
    } else if (_word == "Restore") {
        putBack(clip);
    } else if (_word == "Dispose") {
        clip->removeFromParent();
    }
}

// ---- How it looks ----

static constexpr const char* kRotation = "RotateCommand_Tween";

Ref<RotateCommand> RotateCommand::fromLabel(Text label, bool rotateRight)
{
    return make<RotateCommand>(leadingNumber(LabelPieces::after(label, " ").view()), rotateRight);
}

void RotateCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (installed(clip, "$RotateCommand_RUNNING"))
        return;
    // The flag is only touched when the number of children is wrong, so a correct clip doesn't use
    // up the single report. A clip with several children still rotates its first one.
    if (clip->numChildren() != 1 && !std::exchange(_alerted, true))
        HostGame::the().showProblem("Rotated RaraClip must hold only one child");
    clip->stop();
    // Without a child or a valid duration, the clip is stopped but doesn't rotate.
    if (clip->numChildren() == 0 || std::isnan(_durationSeconds))
        return;
    double turn = GuiUtils::deg2rad(_rotateRight ? 360 : -360);
    // Linear easing lets one turn run into the next at constant speed. A million turns of 4
    // seconds last about 46 days, so the rotation has no visible end.
    auto rotation = Tween::to(clip->getChildAt(0), _durationSeconds, {{"rotation", turn}}, {Easing::linear});
    clip->putClientProperty(kRotation, rotation->repeat(1'000'000));
    clip->addEventListener("removedFromStage", {this, &RotateCommand::onRemovedFromStage});
}

void RotateCommand::onRemovedFromStage(Ref<Event> event)
{
    auto clip = as<RaraClip>(event->target());
    // Stops the tween, which would otherwise go on turning a child that is off the stage. The mark
    // set by installed() remains, so the rotation doesn't start again when the clip returns.
    if (auto rotation = clip->getClientProperty(kRotation).as<Tween>())
        rotation->kill();
    clip->removeClientProperty(kRotation);
}

Ref<OrvixCommand> SaturationCommand::fromFrameLabel(Text label)
{
    LabelPieces words(label);
    double percentage = leadingNumber(words[2].orEmpty());
    if (std::isnan(percentage))
        return make<NoOpCommand>();
    // "@saturation icon -100" gives -1, and 50 gives 0.5. A missing number ends in the command
    // above that does nothing.
    return make<SaturationCommand>(words[1], percentage / 100);
}

void SaturationCommand::invokeImpl(Ref<RaraClip> clip)
{
    auto part = clip->fish(_instanceName);
    if (!part)
        return;
    EventDispatcher::Listener onAdded{this, &SaturationCommand::onAddedToStage};
    // Adding the listener again makes it the last one, so that the latest command sets the saturation.
    part->removeEventListener("addedToStage", onAdded);
    part->addEventListener("addedToStage", onAdded);
    part->addEventListener("removedFromStage", {this, &SaturationCommand::onRemovedFromStage});
    // A part that is already on the stage gets no event until it is added again, so the filter
    // must be set here.
    if (part->stage())
        apply(*part);
}

void SaturationCommand::onAddedToStage(Ref<Event> event) { apply(*as<DisplayObject>(event->target())); }
void SaturationCommand::onRemovedFromStage(Ref<Event> event) { as<DisplayObject>(event->target())->setFilter(nullptr); }

void SaturationCommand::apply(DisplayObject& part) const
{
    // Each call starts from a new filter, so repeated commands don't add up their saturations.
    auto filter = make<Filter>();
    filter->adjustSaturation(_saturation);
    part.setFilter(filter);
}

TintCommand::TintCommand(Text label)
{
    LabelPieces words(label);
    _instanceName = words[1];
    _color = ColorKeys::parseColor(words[2]);
}

static void tint(const Ref<DisplayObject>& object, uint32_t color)
{
    // The first type that fits decides. Only an object that is neither text nor image is searched
    // for children, and other objects keep their colour.
    if (auto digits = as<OrvixTextField>(object))
        digits->setColor(color);
    else if (auto text = as<TextField>(object))
        text->setColor(int(color));
    else if (auto image = as<Image>(object))
        image->setColor(int(color));
    else if (auto container = as<Container>(object))
        TintCommand::applyTint(container, color);
}

void TintCommand::invokeImpl(Ref<RaraClip> clip)
{
    if (auto part = clip->fish(_instanceName))
        tint(part, _color);
}

// Together with tint() this is recursive, so it reaches pictures and texts at any depth.
void TintCommand::applyTint(Ref<Container> container, uint32_t color)
{
    for (int i = 0; i < container->numChildren(); ++i)
        tint(container->getChildAt(i), color);
}
