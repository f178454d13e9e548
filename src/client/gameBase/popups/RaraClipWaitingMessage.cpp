/*
 * Shows and hides the message by moving an existing clip between two labels. Hooks can replace
 * either step, and only a hook can supply a cancel signal.
 */
#include "gameBase/popups/RaraClipWaitingMessage.h"

#include "common/utils/AspectHooks.h"
#include "starpak/ui/RaraClip.h"

constexpr const char* kShow = "#WaitingMessage_Show";
constexpr const char* kHide = "#WaitingMessage_Hide";

RaraClipWaitingMessage::RaraClipWaitingMessage(Ref<RaraClip> clip, int closeButtonTimeoutMillis)
    : _clip(std::move(clip)), _closeButtonTimeoutMillis(closeButtonTimeoutMillis)
{
    // With -1 the clip's property decides, or 0 if the clip has none. A value such as 5000 is
    // kept.
    if (_closeButtonTimeoutMillis == -1)
        _closeButtonTimeoutMillis = _clip->getClientProperty("closeButtonTimeoutMillis", 0).toInt();
    notifyAspect<"RaraClipWaitingMessage.ctor">(this);
}

bool RaraClipWaitingMessage::isWaitingMessage(Ref<RaraClip> clip)
{
    return clip->hasLabel(kShow) && clip->hasLabel(kHide);
}

void RaraClipWaitingMessage::showMessage()
{
    if (!notifyAspect<"RaraClipWaitingMessage.showMessage">(this))
        _clip->gotoAndStopIfExists(kShow);
}

void RaraClipWaitingMessage::hideMessage()
{
    if (!notifyAspect<"RaraClipWaitingMessage.hideMessage">(this))
        _clip->gotoAndStopIfExists(kHide);
}

Ref<Signal<>> RaraClipWaitingMessage::cancelSignal()
{
    // Without a hook this is null, and PopupLoader then offers no way to cancel.
    return notifyAspect<"RaraClipWaitingMessage.getCancelSignal", Ref<Signal<>>>(this).value_or(nullptr);
}
