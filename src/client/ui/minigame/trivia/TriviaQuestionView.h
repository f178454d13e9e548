#pragma once

class RaraClip;
class TextFieldWrapper;
class TriviaAnswerBox;
class TriviaMiniGameTask;
class TriviaQuestion;

// Shows a question with its category, and a box for each answer.
class TriviaQuestionView : public Object {
    CLASS()
public:
    TriviaQuestionView(Ref<TriviaMiniGameTask> task, Ref<RaraClip> area, int answerCount);

    void updateTriviaQuestion(Ref<TriviaQuestion> question, double prize);
    void setBoxesResponsive(bool responsive);
    void markCorrectAnswerBox();
    // Hides up to `count` wrong answers.
    void discardAnswers(int count);
    const Text& text() const { return _text; }

    const Ref<Signal<Ref<TriviaAnswerBox>>> boxClicked = make<Signal<Ref<TriviaAnswerBox>>>();

private:
    void updateQuestionText(Text text);
    bool isNarrowerThanBounds(Ref<List<Ref<TextFieldWrapper>>> fields);

    // The mini-game to which the question belongs.
    const Ref<TriviaMiniGameTask> _task;
    Ref<RaraClip> _textHolder, _category;
    const Ref<List<Ref<TriviaAnswerBox>>> _boxes = make<List<Ref<TriviaAnswerBox>>>();
    Text _text;
    int _minCharactersToSplitLines = 0;
    double _boxWidth = NaN;
    static inline Ref<List<int>> _answerPositions;
};
