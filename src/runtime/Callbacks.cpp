/*
 * Numbers the calls of endCallbacks() with one counter and notes the latest number for each owner,
 * so that a CallbackMoment can compare its own number later, while registered holders drop their
 * callbacks at once.
 */
#include "runtime/Callbacks.h"

#include <algorithm>
#include <unordered_map>

// The number of the latest ending of callbacks, by their owner.
static std::unordered_map<const Object*, uint32_t>& lastEndings()
{
    static auto& endings = *new std::unordered_map<const Object*, uint32_t>;
    return endings;
}

bool CallbackMoment::looksUp(const Object* owner) const
{
    // at() throws without an entry, so _hadEnding must not be set for an owner that has none.
    return owner && owner->_hadEnding && lastEndings().at(owner) > _endings;
}

void CallbackMoment::forget(const Object* owner) { lastEndings().erase(owner); }

EndingOwners::EndingOwners(std::vector<const Object*> owners) : _sorted(std::move(owners))
{
    std::sort(_sorted.begin(), _sorted.end());
}

bool EndingOwners::contains(const Object* owner) const
{
    return std::binary_search(_sorted.begin(), _sorted.end(), owner);
}

void endCallbacks(const Object* owner) { endCallbacks(std::vector{owner}); }

void endCallbacks(std::vector<const Object*> owners)
{
    std::erase(owners, nullptr);
    // Must come before the loop: a moment made at 4 then sees 5 > 4, while one made afterwards
    // holds 5 and stays valid.
    ++CallbackMoment::endings;
    for (auto* owner : owners) {
        owner->_hadEnding = 1;
        lastEndings()[owner] = CallbackMoment::endings;
    }
    const EndingOwners ending(std::move(owners));
    for (auto* holder : CallbackHolder::first)
        for (; holder; holder = holder->_next)
            holder->dropCallbacksOf(ending);
}
