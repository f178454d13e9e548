/*
 * Labels the wheel's slices so that the first question's category ends at the top, turns the wheel
 * with a tween, then shows the category's name and completes after "#WheelStopped", or completes
 * at once if there are no slices.
 */
#include "ui/minigame/trivia/TriviaIntroWheelTask.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/ClipUtils.h"
#include "data/minigame/TriviaMiniGameData.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/AbstractMiniGameTask.h"

TriviaIntroWheelTask::TriviaIntroWheelTask(Ref<RaraClip> mainView, Ref<TriviaMiniGameData> data)
    : _mainView(mainView), _data(data)
{
}

void TriviaIntroWheelTask::executeImpl(Ref<ExecutionContext>)
{
    constexpr int kTurns = 3;
    auto wheel = _mainView->fishRaraClip("categoryWheel");
    auto slices = wheel ? wheel->fishClipsByIndex("category") : nullptr;
    if (!slices || slices->isEmpty())
        return dispatchComplete();
    auto categories = _data->categories;
    Text first = _data->triviaQuestionLevels->first()->triviaQuestions->first()->category;
    // The last slice wins. If the first one did, the wheel would stop where it started.
    int offset = std::max(categories->indexOf(first), 0) + 1 + slices->size() * (categories->size() - 1);
    // With 8 slices, 5 categories and a first category at index 2, the offset is 2 + 1 + 32 = 35,
    // so slice 7 shows category 42 % 5 = 2.
    for (int i = 0; i < slices->size(); ++i)
        slices[i]->gotoAndStopIfExists("#" + categories[(i + offset) % categories->size()]);
    // The extra slice width brings the last slice to the top: 8 slices give 1080 + 45 = 1125
    // degrees.
    double degrees = 360. * kTurns + 360. / slices->size();
    Tween::to(wheel, wheel->getClientProperty("spin_duration", 2.4).toNumber(),
        {{"rotation", GuiUtils::deg2rad(degrees)}}, {Easing::quadraticOut})
        ->completed->addOnce(this, &TriviaIntroWheelTask::onStopped, first);
}

void TriviaIntroWheelTask::onStopped(Text category)
{
    ContainerUtils::updateSmartTextField(_mainView, "categoryNameLabel", category);
    AbstractMiniGameTask::play(_mainView, "#WheelStopped", {this, [this] { dispatchComplete(); }});
}
