#include "runtime/Object.h"

#include "runtime/Callbacks.h"
#include "runtime/Class.h"
#include "runtime/Lives.h"

Object::Object()
{
    auto& all = Lives::all();
    _place = uint32_t(all.size()) & 0x1fffffff;
    all.push_back(this);
}

// Takes the place of an object whose constructor failed while others already held references to it. It stays in the
// object's memory until the last reference is gone.
class FailedObject final : public Object {
public:
    static void operator delete(void* memory) { ::operator delete(memory); }
};

// Set from the end of such an object's destructor until its memory would be freed.
static struct {
    Object* object = nullptr;
    uint32_t holders = 0;
} failing;

void Object::operator delete(void* memory, size_t size)
{
    if (!failing.object) [[likely]]
        return ::operator delete(memory);
    auto [place, holders] = std::exchange(failing, {});
    // Anybody who still reads a member of the failed object finds null.
    std::memset(memory, 0, size);
    Object* standIn = ::new (static_cast<void*>(place)) FailedObject;
    // Memory can't be freed from an address in its middle. If the Object part isn't at its beginning, keep it for good.
    standIn->_count = holders + (place != memory);
    Lives::failed().push_back(standIn);
    endCallbacks(standIn);
}

Object::~Object()
{
    if (_count > 0) [[unlikely]]
        failing = {this, _count};
    auto& all = Lives::all();
    all[_place] = all.back();
    all[_place]->_place = _place;
    all.pop_back();
    if (_weak) {
        auto life = Lives::lives().find(this);
        *life->second = nullptr;
        Lives::lives().erase(life);
    }
    if (_hadEnding)
        CallbackMoment::forget(this);
    if (_unheld) // The constructor failed after the object had been referenced.
        std::erase(Lives::unheld(), this);
}

void Object::unheld() const noexcept
{
    if (_unheld)
        return;
    _unheld = 1;
    Lives::unheld().push_back(const_cast<Object*>(this));
}

void raiseNull(const char* type)
{
    // The type is part of a text like "static const char* Ref<T>::typeName() [with T = Room]".
    std::string_view name = type;
    size_t from = name.rfind("T = ");
    if (from != std::string_view::npos)
        name = name.substr(from + 4, name.find_last_of(']') - from - 4);
    throw NullError(std::string(name).c_str());
}

Text Object::toString() const { return "[class " + classOf().simpleName() + "]"; }

Value Object::getReflectedProperty(Text name) { return classOf().member(name).get(*this); }
void Object::setReflectedProperty(Text name, Value value) { classOf().member(name).set(*this, value); }
bool Object::hasReflectedProperty(Text name) { return classOf().find(name); }

Value Object::callReflected(const Text& name, Values arguments)
{
    auto* member = classOf().find(name);
    if (member && member->caller)
        return member->call(this, arguments);
    auto callable = getReflectedProperty(name).as<Callable>();
    if (!callable)
        throw TypeError(name + " of " + toString() + " is not a function", 1006);
    return AnyFunction(callable)(arguments);
}

const Class& Object::classOf() const
{
    static const auto& record = *new Class({"", "Object", nullptr, {}, nullptr});
    return record;
}
