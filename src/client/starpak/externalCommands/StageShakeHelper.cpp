#include "starpak/externalCommands/StageShakeHelper.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "platform/display/DisplayObject.h"
#include "starpak/ui/RaraClip.h"

// ---- What stands on the stage. All shakes share it, so that each knows where a thing stood before the first ----

struct Shaken {
    Ref<DisplayObject> object;
    Point resting, shown;
};

static int running = 0;

static std::vector<Shaken>& shaken()
{
    static auto& all = *new std::vector<Shaken>;
    return all;
}

static void shakeAll(Point offset)
{
    for (auto& [object, resting, shown] : shaken()) {
        // Something else has moved the object, for example because the size of the screen has changed.
        if (Point now = GuiUtils::location(object); now != shown)
            resting = now;
        shown = {resting.x + offset.x, resting.y + offset.y};
        GuiUtils::setLocation(object, shown);
    }
}

static void shakeWhatIsOnStage()
{
    for (auto& child : StageHelper::stage()->children())
        if (std::ranges::none_of(shaken(), [&](auto& known) { return known.object == child; }))
            shaken().push_back({child, GuiUtils::location(child), GuiUtils::location(child)});
}

// ---- One shake ----

void StageShakeHelper::performShake(Ref<RaraClip> source)
{
    _source = source;
    StageHelper::onAddedToStage(source, {this, &StageShakeHelper::start});
}

void StageShakeHelper::start()
{
    _guide = _source->fishRaraClip("shakeGuide");
    if (!_guide)
        return;
    _guide->setVisible(false);
    _guideRests = GuiUtils::location(_guide);
    shakeWhatIsOnStage();
    ++running;
    _source->addEventListener("enterFrame", {this, &StageShakeHelper::onFrame});
    _source->addEventListener("removedFromStage", {this, &StageShakeHelper::end});
}

void StageShakeHelper::onFrame()
{
    if (!_source || !_guide->stage())
        return end();
    Point guide = GuiUtils::location(_guide);
    shakeAll({guide.x - _guideRests.x, guide.y - _guideRests.y});
}

void StageShakeHelper::end()
{
    // This can be called again before the current frame is over.
    auto source = std::exchange(_source, nullptr);
    if (!source)
        return;
    source->removeEventListener("enterFrame", {this, &StageShakeHelper::onFrame});
    source->removeEventListener("removedFromStage", {this, &StageShakeHelper::end});
    shakeAll({0, 0});
    if (--running == 0)
        shaken().clear();
}
