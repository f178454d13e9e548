#pragma once

class ITask;
class RaraClip;
class SmartButton;
class TriviaPowerUpTier;
class TriviaQuestionLevel;

// A box with an answer: the clip that is named "answerBox" and its index, with a "button" and an "answerLabel". It goes
// to "#Reset" for a new question, and plays "#Correct", "#Wrong", "#Reveal" or "#Hide".
class TriviaAnswerBox : public Object {
    CLASS()
public:
    TriviaAnswerBox(Ref<RaraClip> questionArea, int index);

    // Prepares the button. The box ignores touches until setResponsive(true) is called.
    void init();
    void prepare(Ref<List<Text>> answers, Text correctAnswer, double prize);
    void setResponsive(bool responsive);
    // Hides the box until the next question.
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

// Shows the prizes of the levels in "prizeBar", as "prize0", "prize1" ... Each contains a "prizeLabel", and plays
// "#Current" and "#Won".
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

// The button of a power-up: the child "replaceButton" or "discardButton", with a "usesLeftLabel". The server decides
// how often the power-up can be used in a game. For each answer, it can be used once at most.
class TriviaPowerUpButton : public Object {
    CLASS()
public:
    TriviaPowerUpButton(Ref<RaraClip> panel, Text kind, Ref<List<Ref<TriviaPowerUpTier>>> tiers);

    bool isInitialized() const { return bool(_button); }
    bool isQualified() const { return !_tiersLeft->isEmpty() && std::isnan(_pointsOnClick); }
    // Uses the power-up. Returns false if it can't be used now.
    bool onClick();
    // Allows the player to use the power-up again. Called when an answer has been reported.
    void reset() { _pointsOnClick = NaN; }
    PROPERTY bool enabled() const;
    PROPERTY void setEnabled(bool enabled);
    PROPERTY Ref<SmartButton> button() const { return _button; }
    // The points of this power-up that are sent to the server with the current answer, or NaN if the player hasn't used
    // it for this answer.
    PROPERTY double pointsOnClick() const { return _pointsOnClick; }

    const Ref<Signal<>> clickedSignal = make<Signal<>>();

private:
    void showUsesLeft();

    const Ref<SmartButton> _button;
    const Ref<List<Ref<TriviaPowerUpTier>>> _tiersLeft;
    double _pointsOnClick = NaN;
};
