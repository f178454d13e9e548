#pragma once

#include "runtime/Runtime.h"

class ProgressiveJackpotData;
class RaraClip;

// The last known value of each progressive jackpot, which is a prize that grows until somebody wins it. A clip of the
// artwork shows a jackpot if it has the jackpot's id in its client property "jackpotId", and dispatches the shared
// signal "ProgressiveJackpot_Init".
class ProgressiveJackpotsPm : public Object {
    CLASS()
public:
    static inline Ref<ProgressiveJackpotsPm> instance;
    ON_INIT void init();

    void updateList(Ref<List<Ref<ProgressiveJackpotData>>> progressiveJackpots);
    void update(Ref<ProgressiveJackpotData> data);
    // Finds a jackpot by its id. Returns null if the id is unknown.
    Ref<ProgressiveJackpotData> getJackpot(Text jackpotId) const { return _map->get(jackpotId); }

private:
    void onInitRequest(Value clip);

    const Ref<Map<Text, Ref<ProgressiveJackpotData>>> _map = make<Map<Text, Ref<ProgressiveJackpotData>>>();
};

// Shows a progressive jackpot in the text field "progressiveJackpotLabel" of a clip that has the client property
// "jackpotId".
class ProgressiveJackpotHelper : public Object {
    CLASS()
public:
    static constexpr const char* TICKUP_HELPER_PROPERTY_NAME = "progressiveTickupHelper";

    explicit ProgressiveJackpotHelper(Ref<RaraClip> raraClip) : _raraClip(std::move(raraClip)) {}
    void install();

private:
    const Ref<RaraClip> _raraClip;
};

// How a clip counts up the value of a progressive jackpot.
class ProgressiveJackpotTickupProperties : public Object {
    CLASS()
public:
    // Creates the object from the clip's client properties. Returns null if they are missing or invalid.
    static Ref<ProgressiveJackpotTickupProperties> of(Ref<RaraClip> clip);

    // How long the count takes, in seconds.
    double tickupDuration = 0;
    // The value at which the count begins, as a fraction of the jackpot between 0 and 1.
    double startingValuePercentage = 0;
};
