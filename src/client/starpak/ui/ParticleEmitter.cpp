/*
 * Simulates particles and draws them as one batch. In each frame, onEnterFrame() measures the
 * elapsed time, and advance() moves the particles, drops expired ones, emits new ones and redraws.
 * A paused emitter, or a stopped one without particles, skips all this.
 */
#include "starpak/ui/ParticleEmitter.h"

#include "platform/clock/Clock.h"

#include <numbers>

ParticleEmitter::ParticleEmitter(Ref<Texture> texture) : _image(make<Image>(texture))
{
    setTouchable(false);
    addChild(_batch);
    addEventListener("enterFrame", {this, &ParticleEmitter::onEnterFrame});
}

void ParticleEmitter::onEnterFrame()
{
    int now = Clock::the().milliseconds();
    // The limit prevents the particles from jumping after a long pause.
    if (_lastTime >= 0)
        advance(std::min(now - _lastTime, 100) / 1000.0);
    // This is also updated during a pause, so the paused time is not caught up after resume().
    _lastTime = now;
}

void ParticleEmitter::advance(double seconds)
{
    if (_paused || (!_emitting && _particles.empty()))
        return;
    for (auto& particle : _particles) {
        particle.age += seconds;
        particle.speedY += gravity * seconds;
        particle.x += particle.speedX * seconds;
        particle.y += particle.speedY * seconds;
    }
    std::erase_if(_particles, [this](auto& particle) { return particle.age >= lifetime; });
    // Fractions carry over. At 20 particles per second and 16 ms per frame, _due grows by 0.32,
    // reaches 1.28 in the fourth frame, emits one particle and keeps 0.28.
    for (_due += _emitting ? particlesPerSecond * seconds : 0; _due >= 1 && _particles.size() < MOST_PARTICLES; --_due)
        emit();
    // At the particle limit, no backlog builds up that would burst out later.
    _due = std::min(_due, 1.0);
    draw();
}

void ParticleEmitter::emit()
{
    // With angle -90 and spread 30, random values of 0 and 1 give -105 and -75 degrees.
    double direction = (angle + (Clock::the().random() - 0.5) * spread) * std::numbers::pi / 180;
    _particles.push_back({0, 0, std::cos(direction) * speed, std::sin(direction) * speed, 0});
}

void ParticleEmitter::draw()
{
    _batch->clear();
    for (auto& particle : _particles) {
        _image->setX(particle.x - _image->width() / 2);
        _image->setY(particle.y - _image->height() / 2);
        _image->setAlpha(1 - particle.age / lifetime);
        _batch->addImage(_image);
    }
}
