#pragma once

#include "common/gui/Destroyable.h"

class RaraPak;
class SoundDefinition;
class WinScale;

// The settings that the artists of a fire jackpot have chosen, in the property "json_properties" of its view.
class FireJackpotConfiguration : public Object {
    CLASS()
public:
    // How long an amount is counted up if the settings don't define it, in seconds.
    static constexpr double DEFAULT_TICKUP_DURATION = 1.5;

    explicit FireJackpotConfiguration(Ref<MapBase> configuration = nullptr);

    // ---- The view ----
    bool shouldHideJackpotView() const { return setting("shouldHideJackpotView").toBoolean(); }
    bool shouldHideJackpotDuringContest() const { return setting("shouldHideJackpotDuringContest").toBoolean(); }
    // How the displayed amount counts up: the seconds for each increase, and the share of the amount at which it
    // begins. Each is NaN if it isn't set.
    double getJackpotTickupDurationPerAddition() const;
    double getJackpotStartingValuePercentageBeforeTickup() const;

    // ---- The symbols ----
    bool hasReelLinkages() const { return !setting("reelLinkages").isNull(); }
    // Returns the name of the clip with which the jackpot's symbol is drawn on this reel, or null if there is none.
    Text getLinkageForReel(int reelNumber) const;
    bool showZedDebugMessages() const { return setting("showZedDebugMessages").toBoolean(); }

    // ---- Displaying a win. Each `programName` is the name of a reward ----
    bool wantsToStartOnFireJackpotRewardWinTask() const;
    bool shouldShowWinOnRewardView(Text programName) const;
    bool shouldInstallDimmerOnSymbolsWinAnimation() const;
    bool shouldShowWinPopup(Text programName) const;
    bool shouldMuteWinScale(Text programName, Ref<WinScale> winScale) const;
    double getBetFactorWinTickupDuration() const;

    // ---- Reading settings whose type isn't known in advance ----
    // Returns the entry of a map, or null if there is none.
    static Value entryOf(Value map, Text key);
    static bool lists(Value list, Text text);

private:
    Value setting(Text key) const { return entryOf(_configuration, key); }
    double numberOf(Text key) const;

    const Ref<MapBase> _configuration;
};

// The sounds in a fire jackpot's room package. Playing a missing sound does nothing.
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
