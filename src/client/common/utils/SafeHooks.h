#pragma once

#include "common/utils/AspectHooks.h"

// For hooks where any error would strand the player, with reels that turn for good, a popup that stands or no lobby: it
// is reported as uncaught, and halts nothing. Other hooks do so with the errors of scripts only.
//
//     if (notifyAspectSafely<"ReelView.performBounceStop">(this)) return;
template <aspects::Name name, class... T> bool notifyAspectSafely(const T&... data)
{
    if (!aspects::site<name>.signal || !aspects::site<name>.heard()) [[likely]]
        return notifyAspect<name>(data...);
    bool isHalted = false;
    turn([&] { isHalted = notifyAspect<name>(data...); });
    return isHalted;
}

// Those of the machines are all of this kind.
template <class... T> bool notifyAspectSafely(const AspectHook& hook, const T&... data)
{
    if (!hook.signal()) [[likely]]
        return notifyAspect(hook, data...);
    bool isHalted = false;
    turn([&] { isHalted = notifyAspect(hook, data...); });
    return isHalted;
}

// The result that a script gives in place of the operation's own. One of another type is reported, and not taken.
//
//     if (auto changer = safelyReplaced<"ReelView.getSpeedChanger", Ref<SpinSpeedChanger>>(this)) return *changer;
template <aspects::Name name, class Result, class... T> std::optional<Result> safelyReplaced(const T&... data)
{
    std::optional<Result> result;
    if (notifyAspectSafely<name>(data...))
        turn([&] { result = replacedResult<Result>(); });
    return result;
}
