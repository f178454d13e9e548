/*
 * Builds the sounds of a tournament as one shared set. The field initializers call plain and
 * cyclic, which collect the definitions in _all, so that the dictionary update and destroy reach
 * the variants as well. After destroy, the next call of instance makes a new set.
 */
#include "v00/ui/slot/acetournament/AceTournamentSounds.h"

#include "common/sound/SoundDefinition.h"
#include "common/sound/SoundPlayer.h"
#include "common/utils/CollectionUtils.h"
#include "starpak/RaraPakLibrary.h"

CyclicSoundByLinkage::CyclicSoundByLinkage(Text linkage)
{
    // Stops at the first gap: with "_1", "_2" and "_4" there are two variants.
    for (int n = 1; RaraPakLibrary::hasLinkage(linkage + "_" + n); ++n)
        _soundDefinitions->push(make<SoundDefinition>(linkage, linkage + "_" + n));
    if (_soundDefinitions->isEmpty())
        _soundDefinitions->push(make<SoundDefinition>(linkage, linkage));
}

void CyclicSoundByLinkage::play()
{
    int count = _soundDefinitions->size();
    _soundDefinitions[playRandom ? CollectionUtils::randomIndex(count) : _next]->play();
    // The constructor ensures that count is at least 1, so the remainder is defined.
    _next = (_next + 1) % count;
}

static constexpr const char* kSoundPrefix = "com.orvanta.acetournament.sounds.";

Ref<AceTournamentSounds> AceTournamentSounds::instance()
{
    if (!_instance) {
        _instance = make<AceTournamentSounds>();
        SoundPlayer::updateDefinitionsByDictionary(_instance->_all, "com.orvanta.acetournament.SoundDictionary");
    }
    return _instance;
}

Ref<SoundDefinition> AceTournamentSounds::plain(Text name)
{
    _all->push(make<SoundDefinition>(name, kSoundPrefix + name));
    return _all->last();
}

Ref<CyclicSoundByLinkage> AceTournamentSounds::cyclic(Text name)
{
    auto sound = make<CyclicSoundByLinkage>(kSoundPrefix + name);
    sound->playRandom = true;
    _all->append(*sound->soundDefinitions());
    return sound;
}

void AceTournamentSounds::playCountdown(Text name, double millisecondsLeft)
{
    // The division is cut to whole seconds: 4999 ms give 4, so "TournamentLastSecs_" leads to the
    // field TournamentLastSecs_4.
    if (Text role = name + toInt32(millisecondsLeft / 1000); hasReflectedProperty(role))
        getReflectedProperty(role).toObject()->callReflected("play", {});
}

void AceTournamentSounds::destroyInstance()
{
    if (_instance)
        _instance->destroy();
}

void AceTournamentSounds::destroy()
{
    for (auto sound : _all) {
        sound->stop();
        sound->destroy();
    }
    _all->clear();
    if (_instance == this)
        _instance = nullptr;
}
