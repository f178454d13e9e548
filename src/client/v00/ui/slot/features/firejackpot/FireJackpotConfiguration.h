#pragma once

#include "common/gui/Destroyable.h"

class RaraPak;
class SoundDefinition;
class WinScale;

// What the artist has set for a fire jackpot, in the property "json_properties" of its view.
class FireJackpotConfiguration : public Object {
    CLASS()
public:
    // Duration in seconds.
    static constexpr double DEFAULT_TICKUP_DURATION = 1.5;

    explicit FireJackpotConfiguration(Ref<MapBase> configuration = nullptr);

    // ---- The view ----
    bool shouldHideJackpotView() const { return setting("shouldHideJackpotView").toBoolean(); }
    bool shouldHideJackpotDuringContest() const { return setting("shouldHideJackpotDuringContest").toBoolean(); }
    // Both are NaN when they are not set. The second is a factor.
    double getJackpotTickupDurationPerAddition() const;
    double getJackpotStartingValuePercentageBeforeTickup() const;

    // ---- The symbols ----
    bool hasReelLinkages() const { return !setting("reelLinkages").isNull(); }
    // Null for a reel without one.
    Text getLinkageForReel(int reelNumber) const;
    bool showZedDebugMessages() const { return setting("showZedDebugMessages").toBoolean(); }

    // ---- A win; the names are those of rewards ----
    bool wantsToStartOnFireJackpotRewardWinTask() const;
    bool shouldShowWinOnRewardView(Text programName) const;
    bool shouldInstallDimmerOnSymbolsWinAnimation() const;
    bool shouldShowWinPopup(Text programName) const;
    bool shouldMuteWinScale(Text programName, Ref<WinScale> winScale) const;
    double getBetFactorWinTickupDuration() const;

    // ---- For any settings of art, whatever kind they turn out to be ----
    // Null when there is none.
    static Value entryOf(Value map, Text key);
    static bool lists(Value list, Text text);

private:
    Value setting(Text key) const { return entryOf(_configuration, key); }
    double numberOf(Text key) const;

    const Ref<MapBase> _configuration;
};

// The sounds in a fire jackpot's room package. One that it lacks plays nothing.
class FireJackpotSounds : public Object, public virtual Destroyable {
    CLASS()
public:
    void init(Ref<RaraPak> pak);
    void destroy() override;

    Ref<SoundDefinition> IndicationQualified, IndicationNonQualified, JackpotWinPopup, JackpotWinOnIndication;
    Ref<SoundDefinition> BetFactorWin, MiniGameWin;

private:
    const Ref<List<Ref<SoundDefinition>>> _sounds = make<List<Ref<SoundDefinition>>>();
};
