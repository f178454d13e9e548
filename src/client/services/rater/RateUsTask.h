#pragma once

#include "gameBase/popups/BaseMessagePopup.h"

class SmartButton;

class RateUsPopup : public BaseMessagePopup {
    CLASS()
public:
    RateUsPopup() { _closePopupOnBackButton = true; }
    PROPERTY bool rateClicked() const { return _rateClicked; }

protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void init();
    void answer(bool rates);

    std::vector<Ref<SmartButton>> _buttons;
    bool _rateClicked = false;
};

// Asks the player for a rating, and opens the store for one who agrees.
class RateUsTask : public AbstractTask {
    CLASS()
public:
    // Null when it is not due.
    static Ref<RateUsTask> getTask();

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onAnswered(Ref<RateUsPopup> popup);
};
