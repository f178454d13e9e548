#include "ui/application/LineShare.h"

#include "com/kelvark/CoreUtils.h"

constexpr size_t kMostAtOnce = 6;
// The limit for a download that is newer than all running ones.
constexpr size_t kMostWithNewest = 8;
// Downloads that are created within this time belong together.
constexpr int kTogetherMs = 100;
constexpr int kSameTimeMs = 1000;
// Receiving fewer bytes than this doesn't count as progress, because a package would never be complete at that speed.
constexpr int kLeastProgress = 256;

// The downloads that are receiving data.
static auto& running()
{
    static auto& shares = *new std::vector<Weak<LineShare>>;
    return shares;
}

// The downloads that may not begin yet. The first one is the next.
static auto& waiting()
{
    static auto& shares = *new std::vector<Ref<LineShare>>;
    return shares;
}

LineShare::LineShare() : _creationTime(CoreUtils::getTimer2()) {}

void LineShare::begin(Function<void()> sendRequest)
{
    _sendRequest = sendRequest;
    waiting().insert(std::ranges::find_if(waiting(), [this](auto& other) { return isNewerThan(other); }), Ref(this));
    beginNext();
}

bool LineShare::isNewerThan(const Ref<LineShare>& other) const
{
    return !other || _creationTime > other->_creationTime + kTogetherMs;
}

bool LineShare::mayBegin() const
{
    bool isNewest = std::ranges::all_of(running(), [this](auto& other) { return isNewerThan(other.get()); });
    return running().size() < (isNewest ? kMostWithNewest : kMostAtOnce);
}

void LineShare::beginNext()
{
    while (!waiting().empty() && waiting().front()->mayBegin()) {
        auto next = waiting().front();
        waiting().erase(waiting().begin());
        running().push_back(next);
        next->_startTime = next->_lastProgressTime = next->_lastSpeedCheckTime = CoreUtils::getTimer2();
        next->_bytes = next->_bytesAtLastProgress = next->_bytesAtLastSpeedCheck = 0;
        next->_allBytesAtLastSpeedCheck = _allBytes;
        std::exchange(next->_sendRequest, nullptr)();
    }
}

void LineShare::end()
{
    _sendRequest = nullptr;
    std::erase(waiting(), this);
    std::erase_if(running(), [this](auto& other) { return !other.get() || other.get() == this; });
    beginNext();
}

void LineShare::receive(double loaded)
{
    _allBytes += loaded - std::exchange(_bytes, loaded);
    if (loaded < _bytesAtLastProgress + kLeastProgress)
        return;
    _lastProgressTime = CoreUtils::getTimer2();
    _bytesAtLastProgress = loaded;
    // Later requests may use the same connection. Earlier ones may not, and theirs may be dead.
    for (auto& each : running())
        if (auto other = each.get(); other && _startTime <= other->_lastProgressTime + kSameTimeMs)
            other->_othersProgressTime = _lastProgressTime;
}

std::optional<int> LineShare::checkSpeed(int leastSpeed)
{
    int now = CoreUtils::getTimer2(), time = now - _lastSpeedCheckTime;
    if (time <= kBetweenSpeedChecksMs || leastSpeed <= 0)
        return {};
    double ofAll = _allBytes - std::exchange(_allBytesAtLastSpeedCheck, _allBytes);
    double own = _bytes - std::exchange(_bytesAtLastSpeedCheck, _bytes);
    _lastSpeedCheckTime = now;
    int speed = toInt32(ofAll / time * 1000 / 1024);
    if (speed >= leastSpeed) {
        _pauseMs = kBetweenSpeedChecksMs;
        return {};
    }
    // Only one is given up at a time. It isn't one that receives much more than the others, or that waits for them.
    if (now - _lastTooSlowTime <= _pauseMs || own == 0 || own * double(running().size()) > 1.5 * ofAll)
        return {};
    _lastTooSlowTime = now;
    // If the line is slow, new connections don't help, and what was received is lost.
    _pauseMs *= 2;
    return speed;
}
