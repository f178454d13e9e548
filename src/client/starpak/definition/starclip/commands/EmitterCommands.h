#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

class ParticleEmitter;

// The base of all commands for particle emitters. An emitter is a child of the clip with this instance name.
class EmitterCommand : public RecordedCommand {
    CLASS()
public:
    Text emitter = "";

protected:
    // Returns the emitter in this clip. Throws an error if there is none.
    Ref<ParticleEmitter> emitterOf(Ref<RaraClip> clip) const;
};

// Adds an emitter to the clip. Its particles show the picture with this linkage name.
class CreateEmitterCommand : public EmitterCommand {
    CLASS()
public:
    Text linkageName = "";
    double x = 0, y = 0;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

class ConfigureEmitterCommand : public EmitterCommand {
    CLASS()
public:
    double particlesPerSecond = 20;
    // How long each particle is visible, in seconds.
    double lifetime = 1;
    // The speed of the particles in pixels per second, the angle at which they fly, and how much the angle varies.
    // Angles are in degrees, clockwise from the right.
    double speed = 200, angle = -90, spread = 30;
    double gravity = 0;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

class StartEmitterCommand : public EmitterCommand {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

// Stops a particle emitter. The particles that are visible continue to fly.
class StopEmitterCommand : public EmitterCommand {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

// Stops all particles of an emitter where they are, until a ResumeEmitterCommand.
class PauseEmitterCommand : public EmitterCommand {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

class ResumeEmitterCommand : public EmitterCommand {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};
