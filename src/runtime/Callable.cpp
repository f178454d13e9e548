/*
 * Gives callbacks an identity and converts them between Function and Callable. A FunctionBase
 * either calls its target directly or wraps a Callable, which a negative `_count` marks.
 * Conversions unpack existing wrappers where they can, and identity() looks through them, so both
 * forms of a callback compare as equal.
 */
#include "runtime/Callable.h"

bool Callable::same(const Object* a, const Object* b)
{
    auto* one = dynamic_cast<const Callable*>(a);
    auto* other = one ? dynamic_cast<const Callable*>(b) : nullptr;
    return other && one->identity() == other->identity();
}

// Must agree with same(): equal identities give equal hashes. Methods that differ only in the
// second word share a hash, which is allowed.
size_t Callable::hashOf(const Object* object)
{
    auto* callable = dynamic_cast<const Callable*>(object);
    if (!callable)
        return std::hash<const void*>()(object);
    Identity identity = callable->identity();
    return std::hash<const void*>()(identity.owner) ^ identity.method[0];
}

void raiseNullFunction() { throw NullError("a function"); }

Callable::Identity FunctionBase::identity() const
{
    return isWrapped() ? callable()->identity() : Callable::Identity{owner(), _method};
}

bool operator==(const FunctionBase& a, const FunctionBase& b)
{
    // Two null functions are equal here too, since all their fields are empty.
    if (a._call == b._call && !a.isWrapped())
        return a.owner() == b.owner() && a._method == b._method;
    return a._call && b._call && a.identity() == b.identity();
}

void FunctionBase::visitReferences(ReferenceVisitor& visitor)
{
    // Clears everything and not just the owner, because `_self` would still point to it.
    if (_owner && visitor.reference(_owner.get()))
        *this = FunctionBase();
}

void FunctionBase::letGoOf(const Object* owner)
{
    // The identity stays the same, because owner() falls back to `_callbackOwner`. A lambda isn't
    // affected, as its `_owner` is the LambdaBox.
    if (_owner.get() == owner && _callbackOwner == owner)
        _owner = nullptr;
}

// Owns the lambda and keeps its owner alive. Captures are visited only if `copy` is set, which
// Function does for lambdas with a non-trivial destructor.
class LambdaBox final : public Object {
public:
    LambdaBox(Object* owner, const Captures& captures) : _owner(owner), _captures(captures) {}
    ~LambdaBox() override { _captures.free(_captures.lambda); }

    void visitReferences(ReferenceVisitor& visitor) override
    {
        visitor.visit(_owner);
        if (_captures.copy)
            visitor.captured(_captures);
    }

private:
    Ref<Object> _owner;
    Captures _captures;
};

// `_callbackOwner` is the real owner and not the box, so that the callback can be ended through
// it.
void FunctionBase::box(Object* owner, const Captures& captures)
{
    _owner = make<LambdaBox>(owner, captures);
    _callbackOwner = owner;
}

Ref<Callable> FunctionBase::toCallable(CallValues call) const
{
    if (!_call)
        return nullptr;
    return isWrapped() ? Ref<Callable>(callable()) : make<FunctionCallable>(*this, call);
}

void FunctionBase::takeCallable(Ref<Callable> callable, CallValues call, void (*callWrapped)())
{
    auto* own = dynamic_cast<FunctionCallable*>(callable.get());
    // Equal `callValues` mean the same signature, so the original function is copied and later
    // calls need no conversion to Values.
    if (own && own->callValues == call) {
        *this = own->function;
        return;
    }
    _owner = callable;
    _callbackOwner = callable->callbackOwner();
    _call = callWrapped;
    _count = -1;
}
