#include "ui/minigame/trivia/TriviaQuestionView.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/TextFieldWrapper.h"
#include "common/tasks/ITask.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/CollectionUtils.h"
#include "data/minigame/TriviaMiniGameData.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/trivia/TriviaMiniGameTask.h"
#include "ui/minigame/trivia/TriviaViews.h"

constexpr int kMostLines = 3;
constexpr double kSmallestFontSize = 8;

TriviaQuestionView::TriviaQuestionView(Ref<TriviaMiniGameTask> task, Ref<RaraClip> area, int answerCount) : _task(task)
{
    auto questionBox = area->fishRaraClip("questionLevelHolder")->fishRaraClip("questionBox");
    _textHolder = questionBox->fishRaraClip("questionTextHolder");
    _category = questionBox->fishRaraClip("questionCategory");
    _minCharactersToSplitLines =
        std::max(questionBox->getClientProperty("min_characters_to_split_lines", 30).toInt(), 1);
    if (auto bounds = questionBox->getChildByName("bounds")) {
        _boxWidth = bounds->width();
        bounds->removeFromParent();
    }
    for (int i = 0; i < answerCount; ++i) {
        auto answerBox = make<TriviaAnswerBox>(area, i);
        answerBox->init();
        answerBox->clickedSignal->add(boxClicked, &Signal<Ref<TriviaAnswerBox>>::dispatch);
        _boxes->push(answerBox);
    }
    for (auto spare : area->fishClipsByIndex("answerBox", answerCount))
        spare->setVisible(false);
}

void TriviaQuestionView::updateTriviaQuestion(Ref<TriviaQuestion> question, double prize)
{
    if (notifyAspect<"TriviaMiniGameTask.updateTriviaQuestion">(_task, question, prize))
        return;
    // If there are more answers than boxes, the correct one, which comes first, must be kept.
    auto answers = question->answers->slice(0, _boxes->size());
    CollectionUtils::shuffleVector(answers);
    updateQuestionText(question->question.isNull() ? "" : question->question);
    if (_category)
        _category->gotoAndStopIfExists("#" + question->category);
    for (auto box : _boxes)
        box->prepare(answers, question->answers->first(), prize);
}

void TriviaQuestionView::updateQuestionText(Text text)
{
    if (notifyAspect<"TriviaMiniGameTask.updateQuestionText">(_task, text))
        return;
    _text = text;
    _textHolder->gotoAndStopIfExists("#Reset");
    int lineCount = std::min(1 + text.length() / _minCharactersToSplitLines, kMostLines);
    auto lines = _task->splitQuestion(text, lineCount);
    _textHolder->gotoAndStopIfExists(Text("#LineCount") + lineCount);

    auto fields = make<List<Ref<TextFieldWrapper>>>();
    for (int i = 0; i < lines->size(); ++i) {
        auto field = ContainerUtils::updateSmartTextField(_textHolder, Text("questionTextLabel") + i, lines[i]);
        if (auto wrapper = as<TextFieldWrapper>(field)) {
            wrapper->setTextFieldAutoScale(false);
            fields->push(wrapper);
        }
    }
    bool canShrink;
    do {
        canShrink = false;
        for (auto field : fields)
            if (double size = field->textField()->fontSize(); size > kSmallestFontSize) {
                field->textField()->setFontSize(size - 1);
                canShrink = true;
            }
    } while (canShrink && !isNarrowerThanBounds(fields));
}

bool TriviaQuestionView::isNarrowerThanBounds(Ref<List<Ref<TextFieldWrapper>>> fields)
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.isNarrowerThanBounds", bool>(_task, fields))
        return *replaced;
    return std::ranges::none_of(
        fields->items(), [this](auto& field) { return field->textField()->textBounds().width > _boxWidth; });
}

void TriviaQuestionView::setBoxesResponsive(bool responsive)
{
    if (notifyAspect<"TriviaMiniGameTask.setBoxesResponsive">(_task, responsive))
        return;
    for (auto box : _boxes)
        box->setResponsive(responsive);
}

void TriviaQuestionView::markCorrectAnswerBox()
{
    if (notifyAspect<"TriviaMiniGameTask.markCorrectAnswerBox">(_task))
        return;
    for (auto box : _boxes)
        if (box->isCorrectAnswer())
            box->getPerformOnQuestionAnsweredTask(true)->execute();
}

void TriviaQuestionView::discardAnswers(int count)
{
    if (notifyAspect<"TriviaMiniGameTask.discardAnswers">(_task))
        return;
    if (!_answerPositions)
        _answerPositions = make<List<int>>(std::vector{0, 1, 2, 3});
    CollectionUtils::shuffleVector(_answerPositions);
    for (int position : _answerPositions)
        if (position < _boxes->size() && !_boxes[position]->isCorrectAnswer() && count-- > 0)
            _boxes[position]->hide();
}
