#include "runtime/Object.h"

#include "runtime/Class.h"
#include "runtime/Lives.h"

#include <typeinfo>

static std::unordered_map<const Object*, std::shared_ptr<Object*>>& lives()
{
    static auto& map = *new std::unordered_map<const Object*, std::shared_ptr<Object*>>;
    return map;
}

std::vector<Object*>& Lives::all()
{
    static auto& objects = *new std::vector<Object*>;
    return objects;
}

std::vector<Object*>& Lives::unheld()
{
    static auto& objects = *new std::vector<Object*>;
    return objects;
}

std::shared_ptr<Object*> Lives::lifeOf(Object* object)
{
    object->_weak = 1;
    auto& life = lives()[object];
    if (!life)
        life = std::make_shared<Object*>(object);
    return life;
}

Object::Object()
{
    auto& all = Lives::all();
    _place = uint32_t(all.size()) & 0x3fffffff;
    all.push_back(this);
}

Object::~Object()
{
    auto& all = Lives::all();
    all[_place] = all.back();
    all[_place]->_place = _place;
    all.pop_back();
    if (_weak) {
        auto life = lives().find(this);
        *life->second = nullptr;
        lives().erase(life);
    }
    if (_unheld) // Its constructor has failed after it had held itself.
        std::erase(Lives::unheld(), this);
}

void Object::unheld() const
{
    if (_unheld)
        return;
    _unheld = 1;
    Lives::unheld().push_back(const_cast<Object*>(this));
}

void Lives::freeUnheld()
{
    for (auto& waiting = unheld(); !waiting.empty();) {
        Object* object = waiting.back();
        waiting.pop_back();
        object->_unheld = 0;
        if (object->_count == 0)
            delete object;
    }
}

int Lives::collectCycles()
{
    struct Counter : ReferenceVisitor {
        std::vector<uint32_t> inner = std::vector<uint32_t>(all().size());
        bool reference(Object* target) override
        {
            ++inner[target->_place];
            return false;
        }
    } counter;
    for (Object* object : all())
        object->visitReferences(counter);

    struct Marker : ReferenceVisitor {
        std::vector<bool> reached = std::vector<bool>(all().size());
        std::vector<Object*> toDo;
        bool reference(Object* target) override
        {
            if (!reached[target->_place]) {
                reached[target->_place] = true;
                toDo.push_back(target);
            }
            return false;
        }
    } marker;
    for (Object* object : all())
        if (object->_count == 0 || object->_count != counter.inner[object->_place])
            marker.reference(object);
    while (!marker.toDo.empty()) {
        Object* object = marker.toDo.back();
        marker.toDo.pop_back();
        object->visitReferences(marker);
    }

    std::vector<Ref<Object>> dead;
    for (Object* object : all())
        if (object->_count > 0 && !marker.reached[object->_place])
            dead.emplace_back(object);

    struct Parter : ReferenceVisitor {
        const std::vector<bool>& reached;
        explicit Parter(const std::vector<bool>& reached) : reached(reached) {}
        bool reference(Object* target) override { return !reached[target->_place]; }
    } parter(marker.reached);
    for (auto& object : dead)
        object->visitReferences(parter);
    return int(dead.size());
}

// How many may wait in a loop before a look at them is worth it.
constexpr size_t kFewYoung = 1000;

YoungObjects::YoungObjects() : _outer(present)
{
    present = {Lives::all().size(), Lives::unheld().size(), Lives::unheld().size() + kFewYoung};
}

void YoungObjects::freeNow()
{
    auto& waiting = Lives::unheld();
    size_t kept = present.firstUnheld;
    // Freeing one lets go of others, which join the end.
    for (size_t at = kept; at < waiting.size(); ++at) {
        Object* object = waiting[at];
        // An object only ever moves to a lower place, and none older than these is freed meanwhile.
        if (object->_count == 0 && object->_place < present.firstPlace) {
            waiting[kept++] = object;
            continue;
        }
        object->_unheld = 0;
        if (object->_count == 0)
            delete object;
    }
    waiting.resize(kept);
    present.enough = kept + kFewYoung;
}

std::map<std::string, int> Lives::census()
{
    std::map<std::string, int> counts;
    // By place: a class that is asked for the first time becomes an object itself.
    for (size_t i = 0; i < all().size(); ++i) {
        Object* object = all()[i];
        const Text& name = object->classOf().name();
        // Without a record of its own, the compiler's name tells more.
        ++counts[name == "Object" ? typeid(*object).name() : name.str()];
    }
    return counts;
}

int Lives::count() { return int(all().size()); }

void raiseNull(const char* type)
{
    // "static const char* Ref<T>::typeName() [with T = Room]"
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
    if (member && member->call)
        return member->call(this, arguments);
    auto callable = getReflectedProperty(name).as<Callable>();
    if (!callable)
        throw TypeError(name + " of " + toString() + " is not a function", 1006);
    return AnyFunction(callable)(arguments);
}
