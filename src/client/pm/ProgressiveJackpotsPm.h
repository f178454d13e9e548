#pragma once

#include "runtime/Runtime.h"

class ProgressiveJackpotData;
class RaraClip;

// The last known value of each progressive jackpot. Any clip can show one: it names it in its client property
// "jackpotId", and raises the shared signal "ProgressiveJackpot_Init".
class ProgressiveJackpotsPm : public Object {
    CLASS()
public:
    static inline Ref<ProgressiveJackpotsPm> instance;
    ON_INIT void init();

    void updateList(Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots);
    void update(Ref<ProgressiveJackpotData> data);
    // Null for an unknown one.
    Ref<ProgressiveJackpotData> getJackpot(Text jackpotId) const { return _map->get(jackpotId); }

private:
    void onInitRequest(Value clip);

    const Ref<Map<Text, Ref<ProgressiveJackpotData>>> _map = make<Map<Text, Ref<ProgressiveJackpotData>>>();
};

// Fills the "progressiveJackpotLabel" of such a clip, once.
class ProgressiveJackpotHelper : public Object {
    CLASS()
public:
    static constexpr const char* TICKUP_HELPER_PROPERTY_NAME = "progressiveTickupHelper";

    explicit ProgressiveJackpotHelper(Ref<RaraClip> raraClip) : _raraClip(std::move(raraClip)) {}
    void install();

private:
    const Ref<RaraClip> _raraClip;
};

// How a clip wants its prize counted up.
class ProgressiveJackpotTickupProperties : public Object {
    CLASS()
public:
    // Null for a clip without usable ones.
    static Ref<ProgressiveJackpotTickupProperties> of(Ref<RaraClip> clip);

    // Duration in seconds.
    double tickupDuration = 0;
    // The share of the prize from which it counts.
    double startingValuePercentage = 0;
};
