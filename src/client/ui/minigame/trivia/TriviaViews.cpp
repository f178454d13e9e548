#include "ui/minigame/trivia/TriviaViews.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/ListSearch.h"
#include "data/minigame/TriviaMiniGameData.h"
#include "starpak/ui/RaraClip.h"

// ---- TriviaAnswerBox ----

TriviaAnswerBox::TriviaAnswerBox(Ref<RaraClip> questionArea, int index)
    : _clip(questionArea->fishRaraClip(Text("answerBox") + index)), _index(index)
{
}

void TriviaAnswerBox::init()
{
    _button = _clip->fishSmartButton("button");
    _button->clicked()->add(this, [this] { clickedSignal->dispatch(this); });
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
    return bar ? bar->fishClipsByIndex("prize") : make<List<Ref<RaraClip>>>();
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

// ---- TriviaPowerUpButton ----

TriviaPowerUpButton::TriviaPowerUpButton(Ref<RaraClip> panel, Text kind, Ref<List<Ref<TriviaPowerUpTier>>> tiers)
    : _button(panel->fishSmartButton(kind + "Button")),
      _tiersLeft(allIn(tiers, [&](auto& tier) { return tier.powerUp == kind; }))
{
    if (!_button)
        return;
    _button->clicked()->add(clickedSignal, &Signal<>::dispatch);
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
