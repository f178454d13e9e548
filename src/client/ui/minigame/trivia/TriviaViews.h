#pragma once

class ITask;
class RaraClip;
class SmartButton;
class TriviaPowerUpTier;
class TriviaQuestionLevel;

// The child "answerBox" and its index, with a "button" and its "answerLabel". It shows "#Reset" for a new question,
// and plays "#Correct", "#Wrong", "#Reveal" or "#Hide".
class TriviaAnswerBox : public Object {
    CLASS()
public:
    TriviaAnswerBox(Ref<RaraClip> questionArea, int index);

    // It takes no touch yet.
    void init();
    void prepare(Ref<List<Text>> answers, Text correctAnswer, double prize);
    void setResponsive(bool responsive);
    // Until the next question.
    void hide();
    Ref<ITask> getPerformOnQuestionAnsweredTask(bool isReveal);
    PROPERTY bool isCorrectAnswer() const { return _isCorrectAnswer; }
    PROPERTY Text answerText() const { return _answerText; }
    PROPERTY double prize() const { return _prize; }

    const Ref<Signal<Ref<TriviaAnswerBox>>> clickedSignal = make<Signal<Ref<TriviaAnswerBox>>>();

private:
    const Ref<RaraClip> _clip;
    const int _index;
    Ref<SmartButton> _button;
    Text _answerText;
    double _prize = 0;
    bool _isCorrectAnswer = false;
    bool _isHidden = false;
    bool _isResponsive = false;
};

// The ladder "prizeBar": "prize0", "prize1" ..., each with a "prizeLabel", and with "#Current" and "#Won".
class TriviaPrizeBar : public Object {
    CLASS()
public:
    TriviaPrizeBar(Ref<RaraClip> mainView, Ref<List<Ref<TriviaQuestionLevel>>> levels);

    void init();
    void onCorrectAnswer(int levelIndex);

private:
    void play(int levelIndex, Text label);

    const Ref<List<Ref<TriviaQuestionLevel>>> _levels;
    const Ref<List<Ref<RaraClip>>> _rungs;
};

// The child "replaceButton" or "discardButton", with a "usesLeftLabel". Each tier of its kind is one use, and it can
// be used once for an answer.
class TriviaPowerUpButton : public Object {
    CLASS()
public:
    TriviaPowerUpButton(Ref<RaraClip> panel, Text kind, Ref<List<Ref<TriviaPowerUpTier>>> tiers);

    bool isInitialized() const { return bool(_button); }
    bool isQualified() const { return !_tiersLeft->isEmpty() && std::isnan(_pointsOnClick); }
    // Answers whether the use counts.
    bool onClick();
    // When the answer has been reported.
    void reset() { _pointsOnClick = NaN; }
    PROPERTY bool enabled() const;
    PROPERTY void setEnabled(bool enabled);
    PROPERTY Ref<SmartButton> button() const { return _button; }
    // NaN unless it was used for this answer.
    PROPERTY double pointsOnClick() const { return _pointsOnClick; }

    const Ref<Signal<>> clickedSignal = make<Signal<>>();

private:
    void showUsesLeft();

    const Ref<SmartButton> _button;
    const Ref<List<Ref<TriviaPowerUpTier>>> _tiersLeft;
    double _pointsOnClick = NaN;
};
