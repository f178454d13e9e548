/*
 * Connects a view to a clip and gives derived classes short ways to fill its parts by name. bind()
 * comes first: it stores the clip and ties the model's signal to the time that the clip is on the
 * stage. onShown() adds the listener and refreshes, and onGone() undoes this and stops the
 * countdown. The part methods go through holderOf(), which resolves dotted paths and gives null
 * for a missing holder, so that they do nothing then.
 */
#include "ui/common/ClipView.h"

#include "GameClock.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/utils/DestroyUtils.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/display/OnStage.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"

Ref<RaraClip> ClipView::createClip(Text pakUrl, Text linkageName)
{
    auto pak = RaraPakLibrary::getLibrary(pakUrl);
    if (!pak)
        throw Error("Can't create " + linkageName + ", because the package '" + pakUrl + "' is not loaded");
    return pak->createRaraClipInstance(linkageName);
}

Ref<ITask> ClipView::load(Text pakUrl, Function<void()> onLoaded)
{
    if (!pakUrl)
        return nullptr;
    auto loading = make<RaraPakAvailabilityTask>(pakUrl, AvailabilityLevel::GPU)->retryAutomatically();
    // Must be added before execute(), which can complete at once.
    loading->getCompleteSignal()->addOnce(onLoaded);
    // If the package is already loaded, the function is called now. Its error must not reach the screen that is being
    // built.
    turn([&] { loading->execute(); });
    return loading;
}

void ClipView::bind(Ref<RaraClip> clip, Ref<SignalBase> changed)
{
    _clip = clip;
    _changed = std::move(changed);
    // Kept in a field, so that onGone() removes the same object that onShown() added.
    _listener = Function<void()>(this, &ClipView::refresh).toCallable();
    GuiUtils::putViewManager(clip, Ref(this));
    // For a clip on the stage the first refresh comes from onShown(), so it isn't done twice.
    if (!clip->stage())
        refresh();
    StageHelper::listenToStage(clip, {this, &ClipView::onShown}, {this, &ClipView::onGone});
    // Clips may be arranged differently in portrait orientation.
    if (auto resized = StageHelper::postResize())
        listenOnStage(clip, resized, {this, &ClipView::refresh});
}

void ClipView::onShown()
{
    if (_changed)
        _changed->add(_listener);
    refresh();
}

void ClipView::onGone()
{
    if (_changed)
        _changed->remove(_listener);
    _countdown = DestroyUtils::destroy(_countdown);
    // NaN equals nothing, so the next countDownTo() starts a new countdown even for the same end
    // time.
    _endTime = NaN;
}

void ClipView::destroy()
{
    onGone();
    endCallbacks(this);
    _clip = nullptr;
}

// ---- The parts ----

Ref<RaraClip> ClipView::holderOf(Text& path) const
{
    auto holder = _clip;
    // Shortens the caller's `path` to its last name. "row0.box.label" goes through "row0" and
    // "box" and leaves "label".
    for (int dot; holder && (dot = path.indexOf(".")) >= 0; path = path.substring(dot + 1))
        holder = holder->fishRaraClip(path.substring(0, dot));
    return holder;
}

Ref<RaraClip> ClipView::part(const Text& name) const
{
    Text last = name;
    auto holder = holderOf(last);
    return holder ? holder->fishRaraClip(last) : nullptr;
}

void ClipView::show(const Text& name, bool visible)
{
    Text last = name;
    if (auto holder = holderOf(last))
        ContainerUtils::setVisible(holder, last, visible);
}

void ClipView::write(const Text& name, const Value& value)
{
    Text last = name;
    if (auto holder = holderOf(last))
        ContainerUtils::updateSmartTextFieldWithSingleParam(holder, last, value.isNull() ? Value("") : value);
}

void ClipView::fill(const Text& name, double share)
{
    // Frames count from 0. With 101 frames, a share of 0.5 gives frame 50, and 1.7 is cut to 1 and
    // gives frame 100.
    if (auto bar = part(name))
        bar->gotoAndStopFrame(toInt32(std::clamp(share, 0., 1.) * (bar->totalFrames() - 1)));
}

void ClipView::stopAt(const Text& name, const Text& label)
{
    if (auto clip = part(name))
        clip->gotoAndStopIfExists(label);
}

void ClipView::onClick(const Text& name, Function<void()> listener)
{
    if (auto button = part(name))
        SmartButton::fromClip(button)->clicked()->add(listener);
}

void ClipView::enable(const Text& name, bool enabled)
{
    if (auto button = part(name))
        SmartButton::fromClip(button)->setEnabled(enabled);
}

void ClipView::countDownTo(double endTime)
{
    bool isToCome = endTime > GameClock::instance->nowTime();
    show("timer", isToCome);
    // Repeated refreshes with the same end time keep the running countdown. Off the stage the test
    // stops before _endTime is stored, so the countdown can still start later.
    if (!_clip || !_clip->stage() || std::exchange(_endTime, endTime) == endTime)
        return;
    _countdown = DestroyUtils::destroy(_countdown);
    if (isToCome)
        _countdown = CountdownTimer::installUntilRemovedFromStage(
            _clip->fishSmartTextField("endTimeLabel"), endTime, {this, &ClipView::refresh});
}
