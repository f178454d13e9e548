/*
 * Turns frame labels into command objects and carries these out on the clip. Each process method
 * gets a label and its frame, checks with isCommand() that the command's name ends where it
 * should, and adds a command to the frame. When the command is invoked, it looks up its target or
 * part at that moment, so this needn't exist when the label is read. A moved clip carries its
 * mover in a client property until restore() uses it. Ids are kept twice: in weak lists for
 * find(), and in RaraMap entries that follow the clips on and off the stage.
 */
#include "modules/byOstrevo/ModuleCommands.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/DisplayObjectMover.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/TimeoutHelper.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "gameBase/popups/PopupDimmer.h"
#include "platform/clock/Clock.h"
#include "platform/display/Image.h"
#include "platform/tween/Tween.h"
#include "starpak/definition/starclip/RaraClipFrame.h"
#include "starpak/externalCommands/SoundCommands.h"
#include "starpak/ui/ClipPause.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraMap.h"

// Client property of a clip that was moved.
static constexpr const char* kMover = "$ModuleCommand_Mover";

// The list keeps the command's name in first place, hence the + 1 in word(): "@fly_to target 0.5"
// gives "target" for word(0) and "0.5" for word(1).
ModuleCommand::ModuleCommand(Text label) : _words(CollectionUtils::tokenize(label.replace("=", " "), " ")) {}

Text ModuleCommand::word(int position) const { return _words->valueAt(position + 1).to<Text>(); }

double ModuleCommand::number(int position, double otherwise) const
{
    // A word that yields no finite number also gives the fallback, so a mistyped duration can't
    // bring NaN into a tween or timer.
    double value = leadingNumber(word(position).orEmpty());
    return std::isfinite(value) ? value : otherwise;
}

Ref<Container> ModuleCommand::findTarget(Text target)
{
    if (!target)
        return nullptr;
    // An id takes precedence over a path. As find() ignores clips that aren't on the stage, the
    // same text is tried as a path while no clip with this id is shown.
    if (auto clip = RegisterIdCommand::find(target))
        return clip;
    return ContainerUtils::fishLoosePath(StageHelper::stage(), target);
}

// Returns false for labels that only begin like the command, such as "@Idle" for "@Id".
static bool isCommand(const Text& label, std::string_view command)
{
    // Only the text after the command's length is examined; the caller must ensure that the label
    // begins with the command. "@glow icon" leaves " icon" and is accepted, "@glowing" leaves
    // "ing" and is refused.
    auto rest = label.view().substr(command.size());
    return rest.empty() || rest.front() == ' ' || rest.front() == '=';
}

template <class Command> static void add(std::string_view command, const Text& label, const Ref<RaraClipFrame>& frame)
{
    if (isCommand(label, command))
        frame->addCommand(make<Command>(label));
}

// ---- Where the clip stands ----

void MoveToPopupCommand::process(Text label, Ref<RaraClipFrame> frame)
{
    add<MoveToPopupCommand>("@move_to_popup", label, frame);
}
void MoveToCommand::process(Text label, Ref<RaraClipFrame> frame) { add<MoveToCommand>("@move_to", label, frame); }
void MoveToRestoreCommand::process(Text label, Ref<RaraClipFrame> frame)
{
    add<MoveToRestoreCommand>("@move_to_restore", label, frame);
}
void FlyToCommand::process(Text label, Ref<RaraClipFrame> frame) { add<FlyToCommand>("@fly_to", label, frame); }

static void restore(const Ref<RaraClip>& clip)
{
    // A clip without a mover hasn't been moved or is already back, so a repeated restore does
    // nothing.
    if (auto mover = clip->getClientProperty(kMover).as<DisplayObjectMover>()) {
        clip->removeClientProperty(kMover);
        mover->restore();
    }
}

void ModuleCommand::lift(Ref<RaraClip> clip, Ref<Container> container)
{
    // A clip can't become the child of something inside itself.
    if (!container || !clip->stage() || clip->contains(container))
        return;
    // Changing the parent would stop the clip.
    bool wasPlaying = clip->isPlaying();
    // Undoes an earlier move first, so that the new mover is made while the clip is in its
    // original container. After moves to A and then B, a restore leads back to the origin and not
    // to A. This already changes the parent, so wasPlaying has to be read before it.
    restore(clip);
    clip->putClientProperty(kMover, make<DisplayObjectMover>(clip)->moveTo(container));
    if (wasPlaying)
        clip->play();
}

void MoveToPopupCommand::invokeImpl(Ref<RaraClip> clip)
{
    auto popup = BaseMessagePopup::getParentPopup(clip);
    if (!popup && BaseMessagePopup::hasOpenModalWindow())
        popup = BaseMessagePopup::getOpenedModalWindows()->last();
    if (popup)
        lift(clip, popup->getPopupRaraClip());
}

void MoveToRestoreCommand::invokeImpl(Ref<RaraClip> clip)
{
    bool wasPlaying = clip->isPlaying();
    restore(clip);
    if (wasPlaying)
        clip->play();
}

void FlyToCommand::invokeImpl(Ref<RaraClip> clip)
{
    auto target = clip->stage() ? findTarget(word(0)) : nullptr;
    if (!target)
        return;
    // A clip's x and y count from its parent, so the target's position is converted to the
    // parent's coordinates. This happens once: the clip doesn't follow a target that moves during
    // the flight.
    Point to = GuiUtils::convertPoint(target, clip->parent());
    auto playOn = pauseClip(clip);
    Tween::to(clip, number(1, 0.5), {{"x", to.x}, {"y", to.y}}, {Easing::sineInOut})->completed->addOnce(playOn);
}

// ---- When it plays ----

void IdleAnimationCommand::process(Text label, Ref<RaraClipFrame> frame)
{
    add<IdleAnimationCommand>("@register_idle", label, frame);
}
void SleepRandomCommand::process(Text label, Ref<RaraClipFrame> frame)
{
    add<SleepRandomCommand>("@sleep_random", label, frame);
}

void IdleAnimationCommand::invokeImpl(Ref<RaraClip> clip)
{
    // The clip can reach this frame again whenever it plays; the mark keeps it at one listener.
    if (installed(clip, "$IdleAnimationCommand"))
        return;
    clip->addEventListener(
        "addedToStage", {this, [this](Ref<Event> event) { playLater(as<RaraClip>(event->target())); }});
    // The event only reports later additions, so a clip that is already on the stage is started
    // here.
    if (clip->stage())
        playLater(clip);
}

void IdleAnimationCommand::playLater(Ref<RaraClip> clip)
{
    constexpr const char* kIsWaiting = "$IdleAnimationCommand_Waiting";
    // Allows one pending timer per clip. Otherwise a clip that leaves the stage and returns within
    // the interval would get a second series of timers.
    if (installed(clip, kIsWaiting))
        return;
    // The interval is given in seconds and is at least 0.1, so a 0 in the label means 100 ms and
    // not a timer that fires without a pause.
    TimeoutHelper::invokeLater({this,
                                   [this, clip] {
                                       // Must come before the nested playLater(), which would
                                       // otherwise see the mark and end the series.
                                       clip->removeClientProperty(kIsWaiting);
                                       // The series ends here for a clip off the stage; the
                                       // addedToStage listener starts a new one.
                                       if (!clip->stage())
                                           return;
                                       // The next wait begins before the animation, so the length
                                       // of the animation doesn't add to the interval. With 8
                                       // seconds and an animation of 10, the clip starts at 8, is
                                       // still playing and is skipped at 16, and starts again at
                                       // 24.
                                       playLater(clip);
                                       if (!clip->isPlaying())
                                           clip->gotoAndPlayIfExists(word(0) ? word(0) : "#Idle");
                                   }},
        std::max(number(1, 8), 0.1) * 1000);
}

void SleepRandomCommand::invokeImpl(Ref<RaraClip> clip)
{
    double least = number(0, 0);
    // Without a second number the upper limit equals the lower one: "@sleep_random 500" waits
    // exactly 500 ms. With 500 and 2000, a random value of 0.5 gives 1250 ms.
    TimeoutHelper::invokeLater(pauseClip(clip), std::lerp(least, number(1, least), Clock::the().random()));
}

// ---- How it looks ----

void GlowFilterCommand::process(Text label, Ref<RaraClipFrame> frame) { add<GlowFilterCommand>("@glow", label, frame); }
void BrightnessCommand::process(Text label, Ref<RaraClipFrame> frame)
{
    add<BrightnessCommand>("@brightness", label, frame);
}
void HideDimmerCommand::process(Text label, Ref<RaraClipFrame> frame)
{
    add<HideDimmerCommand>("@hide_dimmer", label, frame);
}

static void addColor(const Ref<RaraClip>& clip, const Text& partName, uint32_t color, double percent)
{
    auto part = partName ? clip->fish(partName) : nullptr;
    if (!part)
        return;
    // Scales one colour channel to the range from -1 to 1. White at 50 % gives 0.5 for each
    // channel, and at -40 % it gives -0.4, which darkens the part.
    auto share = [&](int shift) { return (color >> shift & 0xff) / 255. * std::clamp(percent / 100, -1., 1.); };
    // Zero percent sets a null filter, which clears the previous one. Glow and brightness share
    // the part's filter, so the later command replaces the earlier.
    auto filter = percent != 0 ? make<Filter>() : nullptr;
    if (filter)
        filter->addColor(share(16), share(8), share(0));
    part->setFilter(filter);
}

void GlowFilterCommand::invokeImpl(Ref<RaraClip> clip)
{
    addColor(clip, word(0), ColorKeys::parseColor(word(1) ? word(1) : "white"), number(2, 50));
}

void BrightnessCommand::invokeImpl(Ref<RaraClip> clip) { addColor(clip, word(0), 0xffffff, number(1, 0)); }

void HideDimmerCommand::invokeImpl(Ref<RaraClip> clip)
{
    // The popup is searched for once the clip is on the stage, because before that the clip may
    // not have its popup above it yet.
    StageHelper::onAddedToStage(
        clip, {clip, [clip] {
                   if (auto popup = BaseMessagePopup::getParentPopup(clip))
                       if (auto dimmer = popup->getReflectedProperty("dimmer").as<PopupDimmer>())
                           dimmer->dimmerCanvas()->setAlpha(0);
               }});
}

// ---- Sounds ----

void MuteSoundCommand::processMute(Text label, Ref<RaraClipFrame> frame)
{
    if (isCommand(label, "@mute"))
        frame->addCommand(make<ChangeGameSoundsCommand>(ChangeGameSoundsCommand::PAUSE));
}

void MuteSoundCommand::processUnmute(Text label, Ref<RaraClipFrame> frame)
{
    if (isCommand(label, "@unmute"))
        frame->addCommand(make<ChangeGameSoundsCommand>(ChangeGameSoundsCommand::RESUME));
}

// ---- Targets ----

void RegisterIdCommand::process(Text label, Ref<RaraClipFrame> frame) { ::add<RegisterIdCommand>("@Id", label, frame); }
void CurrencyLauncherTarget::process(Text label, Ref<RaraClipFrame> frame)
{
    add<CurrencyLauncherTarget>("@CurrencyLauncherTarget", label, frame);
}

// The references are weak, so that an id doesn't keep a clip in memory.
static std::vector<Weak<RaraClip>>& clipsOf(const Text& id)
{
    // Never freed, so the lists stay usable while other static objects are destroyed at exit. An
    // unknown id gets an empty list, so callers needn't check for one.
    static auto& all = *new std::unordered_map<Text, std::vector<Weak<RaraClip>>>;
    return all[id];
}

void RegisterIdCommand::add(Text id, Ref<RaraClip> clip)
{
    auto& clips = clipsOf(id);
    // Drops dead references and moves a clip that registers again to the end: adding a, b and a
    // leaves b, a. find() relies on this order.
    std::erase_if(clips, [&](auto& known) { return !known.get() || known.get() == clip; });
    clips.push_back(clip);
}

void RegisterIdCommand::invokeImpl(Ref<RaraClip> clip)
{
    add(word(0), clip);
    RaraMap::map()->put(key(), clip);
    // The map exists during the whole run, so it must not keep closed screens in memory.
    clip->addEventListener("addedToStage", {this, &RegisterIdCommand::onAddedToStage});
    clip->addEventListener("removedFromStage", {this, &RegisterIdCommand::onRemovedFromStage});
}

void RegisterIdCommand::onAddedToStage(Ref<Event> event) { RaraMap::map()->put(key(), event->currentTarget()); }

void RegisterIdCommand::onRemovedFromStage(Ref<Event> event)
{
    auto leaving = as<RaraClip>(event->currentTarget());
    // Another clip may have taken over the entry meanwhile; the leaving clip must not remove it.
    if (RaraMap::map()->getValue(key()).as<RaraClip>() != leaving)
        return;
    RaraMap::map()->remove(key());
    // Hands the entry to another clip with this id that is still shown. Each match overwrites the
    // one before, so the last registered clip wins, as in find().
    for (auto& known : clipsOf(word(0)))
        if (auto other = known.get(); other && other != leaving && other->stage())
            RaraMap::map()->put(key(), other);
}

Ref<RaraClip> RegisterIdCommand::find(Text id)
{
    Ref<RaraClip> last;
    for (auto& known : clipsOf(id))
        if (auto clip = known.get(); clip && clip->stage())
            last = clip;
    return last;
}
