/*
 * Keeps one timeout pending while clips are waiting, and animates a random one each time it fires.
 */
#include "ui/minigame/IdleClipsAnimator.h"

#include "common/utils/CollectionUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "starpak/ui/RaraClip.h"

void IdleClipsAnimator::start()
{
    constexpr double kPauseMs = 900;
    stop();
    _timeoutId = TimeoutHelper::invokeLater({this, &IdleClipsAnimator::animate}, kPauseMs);
}

void IdleClipsAnimator::stop() { TimeoutHelper::clearTimeoutById(std::exchange(_timeoutId, 0)); }

void IdleClipsAnimator::animate()
{
    auto clips = waitingClips();
    if (clips.empty())
        return;
    // Without waiting clips the chain ends above, until start() is called again.
    start();
    clips[size_t(CollectionUtils::randomIndex(int(clips.size())))]->gotoAndPlayIfExists("#Idle");
}
