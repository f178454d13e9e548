/*
 * Shares one question among all callers who wait for an answer. The first ask() creates the
 * signals and shows the view, later ones only add a listener, and answer() or the last
 * stopAsking() ends the question.
 */
#include "services/retry/RetryPopup.h"

#include "common/ApplicationRestartSignal.h"

void RetryPopup::ask(bool withCancel, RetryCallback answered)
{
    bool isOpen = RetryPopup::isOpen();
    if (!isOpen) {
        _answered = make<Signal<Ref<RetryResponse>>>();
        _withdrawn = make<Signal<>>();
        // A restart removes the popup from the screen.
        ApplicationRestartSignal::signal()->addOnce([] { _answered = nullptr; });
    }
    _answered->addOnce(answered);
    // The signals must exist before the view opens, because the RetryQuestion constructor listens
    // to withdrawn(). A later caller's withCancel doesn't change the open question.
    if (!isOpen)
        view(withCancel);
}

void RetryPopup::answer(Ref<RetryResponse> response)
{
    // Cleared before dispatching, so a listener that calls ask() again opens a new question
    // instead of joining the answered one.
    if (auto answered = std::exchange(_answered, nullptr))
        answered->dispatchInTurns(response);
}

void RetryPopup::stopAsking(RetryCallback answered)
{
    if (!_answered)
        return;
    _answered->remove(answered);
    if (_answered->listenerCount() > 0)
        return;
    _answered = nullptr;
    std::exchange(_withdrawn, nullptr)->dispatch();
}
