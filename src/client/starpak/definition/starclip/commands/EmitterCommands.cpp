/*
 * Creates and controls particle emitters that are children of the clip running the command. The
 * commands share no state but find the emitter by its name, so it must have been created before
 * another command refers to it; otherwise emitterOf() throws an error.
 */
#include "starpak/definition/starclip/commands/EmitterCommands.h"

#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/ParticleEmitter.h"

Ref<ParticleEmitter> EmitterCommand::emitterOf(Ref<RaraClip> clip) const
{
    // A child with this name that isn't an emitter also gives null here.
    auto found = as<ParticleEmitter>(clip->getChildByName(emitter));
    if (!found)
        throw Error("The clip " + clip->getFullyQualifiedName() + " has no emitter " + emitter);
    return found;
}

void CreateEmitterCommand::invoke(Ref<RaraClip> clip)
{
    // The frame can be shown several times.
    if (clip->getChildByName(emitter))
        return;
    // The clip's own package takes precedence over the library if both have this linkage name.
    auto created = make<ParticleEmitter>(clip->pak()->containsLinkageItem(linkageName)
            ? clip->pak()->getTextureByLinkage(linkageName)
            : RaraPakLibrary::getTexture(linkageName));
    // The later commands find the emitter by this name.
    created->setName(emitter);
    created->setX(x);
    created->setY(y);
    clip->addChild(created);
}

void ConfigureEmitterCommand::invoke(Ref<RaraClip> clip)
{
    // Overwrites all six settings together, so none keeps its value from an earlier configuration.
    auto configured = emitterOf(clip);
    configured->particlesPerSecond = particlesPerSecond;
    configured->lifetime = lifetime;
    configured->speed = speed;
    configured->angle = angle;
    configured->spread = spread;
    configured->gravity = gravity;
}

void StartEmitterCommand::invoke(Ref<RaraClip> clip) { emitterOf(clip)->start(); }
void StopEmitterCommand::invoke(Ref<RaraClip> clip) { emitterOf(clip)->stop(); }
void PauseEmitterCommand::invoke(Ref<RaraClip> clip) { emitterOf(clip)->pause(); }
void ResumeEmitterCommand::invoke(Ref<RaraClip> clip) { emitterOf(clip)->resume(); }
