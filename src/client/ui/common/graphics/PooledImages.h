#pragma once

#include "runtime/Runtime.h"

// Images for particles, made ahead so that a shower of them takes no time. No screen has any yet.
class PooledParticleImage : public Object {
    CLASS()
public:
    static void createElements() { }
};

class PooledAnimatedBitmap : public Object {
    CLASS()
public:
    static void createElements() { }
};
