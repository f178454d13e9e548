#include "platform/tween/Tween.h"

void Tween::killAll() {}
void Tween::advance(double) {}
