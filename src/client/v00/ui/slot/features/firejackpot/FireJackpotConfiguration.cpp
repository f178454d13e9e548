/*
 * Turns the untyped settings of a fire jackpot into typed answers and owns its room sounds. The
 * getters read a setting through entryOf, which yields null for a missing entry, and then apply
 * their own default to that null. The sounds follow a strict order: init creates the definitions
 * and then applies the dictionary to them, and destroy disposes of them.
 */
#include "v00/ui/slot/features/firejackpot/FireJackpotConfiguration.h"

#include "common/gui/dev/DebugMessagePopup.h"
#include "common/sound/SoundDefinition.h"
#include "common/sound/SoundPlayer.h"
#include "common/utils/CollectionUtils.h"
#include "data/slot/WinScale.h"
#include "starpak/definition/RaraPak.h"

// An empty record stands in for null, so the getters work without settings and fall back to their
// defaults.
FireJackpotConfiguration::FireJackpotConfiguration(Ref<MapBase> configuration)
    : _configuration(configuration ? configuration : make<Record>())
{
}

// A value that isn't a map is treated like a missing entry, so a malformed setting gives null
// here.
Value FireJackpotConfiguration::entryOf(Value map, Text key)
{
    auto entries = map.as<MapBase>();
    return entries ? CollectionUtils::getValue(entries, key, nullptr) : nullptr;
}

// Compares the items by their text form. If the value isn't a list, for instance because the
// setting is missing, the answer is false.
bool FireJackpotConfiguration::lists(Value list, Text text)
{
    auto items = list.as<ListBase>();
    for (int i = 0; items && i < items->size(); ++i)
        if (items->valueAt(i).toText() == text)
            return true;
    return false;
}

// NaN marks a missing number, so that callers can tell it from a setting of 0.
double FireJackpotConfiguration::numberOf(Text key) const
{
    Value value = setting(key);
    return value.isNull() ? NaN : value.toNumber();
}

double FireJackpotConfiguration::getJackpotTickupDurationPerAddition() const
{
    return numberOf("jackpotTickupDurationPerAddition");
}

double FireJackpotConfiguration::getJackpotStartingValuePercentageBeforeTickup() const
{
    return numberOf("jackpotStartingValuePercentageBeforeTickup");
}

// Reel 2 is looked up as "reel_2" in the map "reelLinkages".
Text FireJackpotConfiguration::getLinkageForReel(int reelNumber) const
{
    return entryOf(setting("reelLinkages"), Text("reel_") + reelNumber).to<Text>();
}

bool FireJackpotConfiguration::wantsToStartOnFireJackpotRewardWinTask() const
{
    Value wants = setting("wantsToStartOnFireJackpotRewardWinTask");
    // A missing setting means true here, whereas the other flags read as false when they are
    // missing.
    return wants.isNull() || wants.toBoolean();
}

bool FireJackpotConfiguration::shouldShowWinOnRewardView(Text programName) const
{
    return !lists(setting("excludedWinOnRewards"), programName);
}

bool FireJackpotConfiguration::shouldInstallDimmerOnSymbolsWinAnimation() const
{
    return setting("shouldInstallDimmerOnSymbolsWinAnimation").toBoolean();
}

bool FireJackpotConfiguration::shouldShowWinPopup(Text programName) const
{
    Value excluded = setting("winPopExcludedRewards");
    // The first key wins if it is set at all, even to an empty list. The two lists aren't merged.
    return !lists(excluded.isNull() ? setting("winPopupExcludedRewards") : excluded, programName);
}

bool FireJackpotConfiguration::shouldMuteWinScale(Text programName, Ref<WinScale> winScale) const
{
    // The reward's name is part of the key: a reward "mini" is looked up as "mini_muteOnWinScale".
    return lists(setting(programName + "_muteOnWinScale"), winScale->name());
}

double FireJackpotConfiguration::getBetFactorWinTickupDuration() const
{
    // Testing for NaN rather than for zero keeps a configured duration of 0.
    if (double duration = numberOf("betFactorWinTickupDuration"); !std::isnan(duration))
        return duration;
    DebugMessagePopup::showSmallPopup(
        Text("betFactorWinTickupDuration is missing, set to default value: ") + DEFAULT_TICKUP_DURATION);
    return DEFAULT_TICKUP_DURATION;
}

void FireJackpotSounds::init(Ref<RaraPak> pak)
{
    auto define = [&](Text role) {
        // The list and the public fields share the same objects, so what the dictionary changes in
        // the list also applies to the fields.
        _sounds->push(make<SoundDefinition>(role, "com.orvanta.firejackpot.sounds." + role, 1, pak));
        return _sounds->last();
    };
    IndicationQualified = define("IndicationQualified");
    IndicationNonQualified = define("IndicationNonQualified");
    JackpotWinPopup = define("JackpotWinPopup");
    JackpotWinOnIndication = define("JackpotWinOnIndication");
    BetFactorWin = define("BetFactorWin");
    MiniGameWin = define("MiniGameWin");
    try {
        SoundPlayer::updateDefinitionsByDictionary(_sounds, "com.orvanta.firejackpot.SoundDictionary");
    } catch (const Error&) {
        // If the dictionary has no volumes, all sounds play at full volume.
    }
}

void FireJackpotSounds::destroy()
{
    for (auto sound : _sounds)
        sound->disposeSound();
    _sounds->clear();
}
