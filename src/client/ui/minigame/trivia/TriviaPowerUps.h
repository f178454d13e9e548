#pragma once

class RaraClip;
class TriviaMiniGameTask;
class TriviaPowerUpButton;
class TriviaPowerUpTier;

// The power-ups of a quiz: two buttons that replace the question or discard wrong answers. The player can use one of
// them for each answer.
class TriviaPowerUps : public Object {
    CLASS()
public:
    explicit TriviaPowerUps(Ref<TriviaMiniGameTask> task) : _task(task) {}

    void initPowerUpButtons(Ref<RaraClip> mainView, Ref<List<Ref<TriviaPowerUpTier>>> tiers);
    void setEnabledPowerUpButtons(bool enabled);
    void setButtonsEnabled(bool enabled);
    // useReplace() replaces the question, and useDiscard() discards wrong answers. They return false if the power-up
    // can't be used now.
    bool useReplace() { return use(_replaceButton, _discardButton); }
    bool useDiscard() { return use(_discardButton, _replaceButton); }
    // Returns the name and the points of the power-up that was used for this answer, or null if there was none.
    Ref<Array> determinePowerUp();
    // Allows the player to use a power-up for the next answer.
    void reset();

    const Ref<Signal<>> replaceClicked = make<Signal<>>();
    const Ref<Signal<>> discardClicked = make<Signal<>>();

private:
    static bool use(const Ref<TriviaPowerUpButton>& used, const Ref<TriviaPowerUpButton>& other);
    void setButtonEnabled(Ref<TriviaPowerUpButton> powerUp, bool enabled);

    // The mini-game to which the power-ups belong.
    const Ref<TriviaMiniGameTask> _task;
    // The buttons of the two power-ups, or null if the art has no panel for them.
    Ref<TriviaPowerUpButton> _replaceButton, _discardButton;
};
