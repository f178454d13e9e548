#include "runtime/Callable.h"

bool Callable::same(const Object* a, const Object* b)
{
    auto* one = dynamic_cast<const Callable*>(a);
    auto* other = one ? dynamic_cast<const Callable*>(b) : nullptr;
    return other && one->identity() == other->identity();
}

size_t Callable::hashOf(const Object* object)
{
    auto* callable = dynamic_cast<const Callable*>(object);
    if (!callable)
        return std::hash<const void*>()(object);
    Identity identity = callable->identity();
    return std::hash<const void*>()(identity.owner) ^ identity.method[0];
}

void raiseNullFunction() { throw NullError("a function"); }
