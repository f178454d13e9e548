#include "services/retry/RetrySession.h"

#include "com/kelvark/CoreUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "services/retry/RetryPopup.h"

static int nextRetryId()
{
    static int last = 0;
    return ++last;
}

RetrySession::RetrySession(Ref<RetryType> retryType, Text name)
    : retryId(nextRetryId()), sessionName(std::move(name)), lastActivityTime(CoreUtils::getTimer2()),
      _type(std::move(retryType))
{
}

void RetrySession::destroy()
{
    stopDeciding();
    _members.clear();
}

void RetrySession::addResponseCallback(Text name, RetryCallback callback)
{
    lastActivityTime = CoreUtils::getTimer2();
    _members.push_back({std::move(name), std::move(callback)});
}

void RetrySession::removeResponseCallback(RetryCallback callback)
{
    lastActivityTime = CoreUtils::getTimer2();
    std::erase_if(_members, [&](auto& member) { return member.callback == callback; });
    // The response to an earlier attempt may have arrived.
    if (std::ranges::none_of(_members, &Member::failed))
        stopDeciding();
}

void RetrySession::onNetworkError(Text name)
{
    lastActivityTime = CoreUtils::getTimer2();
    for (auto& member : _members)
        member.failed |= member.name == name;
    if (std::exchange(_isDeciding, true))
        return;
    // The delay collects other tasks that fail at the same time. It becomes longer with each attempt, because a missing
    // network fails immediately.
    bool asks = (_type == RetryType::Prompt || _type == RetryType::PromptWithCancel) && RetryPopup::view;
    int delay = asks || _type == RetryType::AutomaticCancel ? 0 : 1000 << std::min(_tries++, 3);
    _timeoutId = TimeoutHelper::invokeLater({this, &RetrySession::decide}, delay);
}

void RetrySession::stopDeciding()
{
    if (!std::exchange(_isDeciding, false))
        return;
    TimeoutHelper::clearTimeoutById(_timeoutId);
    RetryPopup::stopAsking({this, &RetrySession::answer});
}

void RetrySession::decide()
{
    if (_type == RetryType::AutomaticCancel)
        answer(RetryResponse::createCancel());
    else if (_type == RetryType::Automatic || !RetryPopup::view)
        answer(RetryResponse::createRetry());
    else
        RetryPopup::ask(_type == RetryType::PromptWithCancel, {this, &RetrySession::answer});
}

void RetrySession::answer(Ref<RetryResponse> response)
{
    lastActivityTime = CoreUtils::getTimer2();
    _isDeciding = false;
    // The player has cancelled another session, but this one can't be cancelled.
    if (response->cancel && _type == RetryType::Prompt)
        response = RetryResponse::createRetry();
    auto members = _members;
    for (auto& member : _members)
        member.failed = false;
    // An error in one callback must not prevent the others from being called.
    for (auto& member : members)
        if (member.failed || response->cancel)
            turn([&] { member.callback(response); });
}

Text RetrySession::printString() const
{
    Text text = "RetrySession " + Text::of(retryId) + " '" + sessionName + "' (" + _type->name() + "):";
    for (auto& member : _members)
        text += " " + member.name;
    return text;
}
