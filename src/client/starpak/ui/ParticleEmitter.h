#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"

// Emits copies of a picture, which fly, fall and fade out.
class ParticleEmitter : public Container {
    CLASS()
public:
    explicit ParticleEmitter(Ref<Texture> texture = nullptr);

    double particlesPerSecond = 20;
    // How long each particle is visible, in seconds.
    double lifetime = 1;
    // The speed of the particles in pixels per second, the angle at which they fly, and how much the angle varies.
    // Angles are in degrees, clockwise from the right.
    double speed = 200, angle = -90, spread = 30;
    // The downward acceleration, in pixels per second squared.
    double gravity = 0;

    void start() { _emitting = true; }
    // Stops emitting particles. Those that are visible continue to fly.
    void stop() { _emitting = false; }
    void pause() { _paused = true; }
    void resume() { _paused = false; }

    // Moves the particles by this time. Called in every frame.
    void advance(double seconds);
    PROPERTY int particleCount() const { return int(_particles.size()); }

private:
    // The largest number of particles that are visible at the same time. Nobody would notice additional ones.
    static constexpr size_t MOST_PARTICLES = 1000;

    struct Particle {
        double x, y, speedX, speedY, age;
    };
    void onEnterFrame();
    void emit();
    void draw();

    Ref<Image> _image;
    Ref<MeshBatch> _batch = make<MeshBatch>();
    std::vector<Particle> _particles;
    bool _emitting = false, _paused = false;
    // The number of particles that have to be emitted, including a fraction.
    double _due = 0;
    int _lastTime = -1;
};
