#include "ui/minigame/trivia/TriviaViews.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/ListSearch.h"
#include "data/minigame/TriviaMiniGameData.h"
#include "platform/tween/Tween.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/AbstractMiniGameTask.h"

// ---- TriviaAnswerBox ----

TriviaAnswerBox::TriviaAnswerBox(Ref<RaraClip> questionArea, int index)
    : _clip(questionArea->fishRaraClip(Text("answerBox") + index)), _index(index)
{
}

void TriviaAnswerBox::init()
{
    _button = _clip->fishSmartButton("button");
    _button->clicked()->add({this, [this] { clickedSignal->dispatch(this); }});
    setResponsive(false);
}

void TriviaAnswerBox::prepare(Ref<List<Text>> answers, Text correctAnswer, double prize)
{
    _isHidden = _index >= answers->size();
    _answerText = _isHidden ? Text("") : answers[_index];
    _isCorrectAnswer = !_isHidden && _answerText == correctAnswer;
    _prize = prize;
    _clip->gotoAndStopIfExists("#Reset");
    _clip->setVisible(!_isHidden);
    ContainerUtils::updateSmartTextField(_clip, "answerLabel", _answerText);
    setResponsive(_isResponsive);
}

void TriviaAnswerBox::setResponsive(bool responsive)
{
    _isResponsive = responsive;
    _button->setResponsive(responsive && !_isHidden);
}

void TriviaAnswerBox::hide()
{
    _isHidden = true;
    _button->setResponsive(false);
    if (!_clip->gotoAndPlayIfExists("#Hide"))
        _clip->setVisible(false);
}

Ref<ITask> TriviaAnswerBox::getPerformOnQuestionAnsweredTask(bool isReveal)
{
    return make<ClipPlayTask>(_clip, isReveal ? "#Reveal" : _isCorrectAnswer ? "#Correct" : "#Wrong");
}

// ---- TriviaPrizeBar ----

static Ref<List<Ref<RaraClip>>> rungsIn(const Ref<RaraClip>& bar)
{
    return bar ? ContainerUtils::fishClipsByIndex(bar, "prize") : make<List<Ref<RaraClip>>>();
}

TriviaPrizeBar::TriviaPrizeBar(Ref<RaraClip> mainView, Ref<List<Ref<TriviaQuestionLevel>>> levels)
    : _levels(levels), _rungs(rungsIn(mainView->fishRaraClip("prizeBar")))
{
}

void TriviaPrizeBar::init()
{
    for (int i = 0; i < _rungs->size(); ++i) {
        Ref<RaraClip> rung = _rungs[i];
        rung->setVisible(i < _levels->size());
        if (!rung->visible())
            continue;
        Ref<TriviaQuestionLevel> level = _levels[i];
        ContainerUtils::updateSmartTextFieldNumber(rung, "prizeLabel", level->prize);
        ContainerUtils::setVisible(rung, "miniGameIcon", bool(level->miniGame));
    }
    play(0, "#Current");
}

void TriviaPrizeBar::onCorrectAnswer(int levelIndex)
{
    play(levelIndex, "#Won");
    play(levelIndex + 1, "#Current");
}

void TriviaPrizeBar::play(int levelIndex, Text label)
{
    if (levelIndex < _rungs->size())
        _rungs[levelIndex]->gotoAndPlayIfExists(label);
}

// ---- TriviaIntroWheelTask ----

TriviaIntroWheelTask::TriviaIntroWheelTask(Ref<RaraClip> mainView, Ref<TriviaMiniGameData> data)
    : _mainView(mainView), _data(data)
{
}

void TriviaIntroWheelTask::executeImpl(Ref<ExecutionContext>)
{
    constexpr int kTurns = 3;
    auto wheel = _mainView->fishRaraClip("categoryWheel");
    auto slices = wheel ? ContainerUtils::fishClipsByIndex(wheel, "category") : nullptr;
    if (!slices || slices->isEmpty())
        return dispatchComplete();
    auto categories = _data->categories;
    Text first = _data->triviaQuestionLevels->first()->triviaQuestions->first()->category;
    // The last slice wins, so that the wheel does not stop as it stood.
    int offset = std::max(categories->indexOf(first), 0) + 1 + slices->size() * (categories->size() - 1);
    for (int i = 0; i < slices->size(); ++i)
        slices[i]->gotoAndStopIfExists("#" + categories[(i + offset) % categories->size()]);
    double degrees = 360. * kTurns + 360. / slices->size();
    Tween::to(wheel, wheel->getClientProperty("spin_duration", 2.4).toNumber(),
        {{"rotation", GuiUtils::deg2rad(degrees)}}, {Easing::quadraticOut})
        ->completed->addOnce({this, &TriviaIntroWheelTask::onStopped, first});
}

void TriviaIntroWheelTask::onStopped(Text category)
{
    ContainerUtils::updateSmartTextField(_mainView, "categoryNameLabel", category);
    AbstractMiniGameTask::play(_mainView, "#WheelStopped", {this, [this] { dispatchComplete(); }});
}

// ---- TriviaPowerUpButton ----

TriviaPowerUpButton::TriviaPowerUpButton(Ref<RaraClip> panel, Text kind, Ref<List<Ref<TriviaPowerUpTier>>> tiers)
    : _button(panel->fishSmartButton(kind + "Button")),
      _tiersLeft(allIn(tiers, [&](auto& tier) { return tier.powerUp == kind; }))
{
    if (!_button)
        return;
    _button->clicked()->add({clickedSignal, &Signal<>::dispatch});
    showUsesLeft();
}

bool TriviaPowerUpButton::onClick()
{
    if (!isQualified())
        return false;
    _pointsOnClick = _tiersLeft->shift()->points;
    showUsesLeft();
    setEnabled(false);
    return true;
}

bool TriviaPowerUpButton::enabled() const { return _button && _button->enabled(); }

void TriviaPowerUpButton::setEnabled(bool enabled)
{
    if (_button)
        _button->setEnabled(enabled);
}

void TriviaPowerUpButton::showUsesLeft()
{
    ContainerUtils::updateSmartTextField(_button->raraClip(), "usesLeftLabel", Text::of(_tiersLeft->size()));
}
