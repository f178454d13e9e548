#include "runtime/Lives.h"

#include "runtime/Object.h"
#include "runtime/Signal.h"

#include <typeinfo>

std::unordered_map<const Object*, std::shared_ptr<Object*>>& Lives::lives()
{
    static auto& map = *new std::unordered_map<const Object*, std::shared_ptr<Object*>>;
    return map;
}

std::shared_ptr<Object*> Lives::lifeOf(Object* object)
{
    object->_weak = 1;
    auto& life = lives()[object];
    if (!life)
        life = std::make_shared<Object*>(object);
    return life;
}

std::vector<Ref<Object>>& Lives::failed()
{
    static auto& objects = *new std::vector<Ref<Object>>;
    return objects;
}

void Lives::forgetFailed()
{
    struct Parter : ReferenceVisitor {
        bool reference(Object* target) override
        {
            return std::ranges::any_of(failed(), [&](auto& one) { return one.object() == target; });
        }
    } parter;
    for (size_t place = 0; place < all().size(); ++place)
        all()[place]->visitReferences(parter);
    failed().clear();
}

void Lives::freeUnheld()
{
    if (!failed().empty()) [[unlikely]]
        forgetFailed();
    for (auto& waiting = unheld(); !waiting.empty();) {
        Object* object = waiting.back();
        waiting.pop_back();
        object->_unheld = 0;
        if (object->_count == 0)
            delete object;
    }
}

// Nothing records what a lambda has captured. So copy the lambdas, and see which objects have more references then.
template <class Found> void Lives::findCaptured(std::vector<const Captures*> lambdas, Found found)
{
    if (lambdas.empty())
        return;
    std::vector<uint32_t> counts;
    counts.reserve(all().size());
    for (Object* object : all())
        counts.push_back(object->_count);
    std::vector<void*> copies;
    for (auto* captures : lambdas)
        copies.push_back(captures->copy(captures->lambda));
    for (size_t place = 0; place < counts.size(); ++place)
        if (Object* object = all()[place]; object->_count != counts[place])
            found(object, object->_count - counts[place]);
    for (size_t i = 0; i < copies.size(); ++i)
        lambdas[i]->free(copies[i]);
}

int Lives::collectCycles()
{
    struct Finder : ReferenceVisitor {
        std::vector<const Captures*> lambdas;
        void captured(const Captures& captures) override { lambdas.push_back(&captures); }
    };
    struct Counter : Finder {
        std::vector<uint32_t> inner = std::vector<uint32_t>(all().size());
        bool reference(Object* target) override
        {
            ++inner[target->_place];
            return false;
        }
    } counter;
    for (Object* object : all())
        object->visitReferences(counter);
    findCaptured(counter.lambdas, [&](Object* object, uint32_t times) { counter.inner[object->_place] += times; });

    struct Marker : Finder {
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
        if (marker.toDo.empty())
            findCaptured(std::exchange(marker.lambdas, {}), [&](Object* held, uint32_t) { marker.reference(held); });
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

// Returns how many unreferenced objects may wait in a loop before they are freed. The number is small, so that their
// memory is reused while it is still in the processor's cache, but it grows with the number that had to be kept last
// time.
static size_t enoughYoung(size_t kept) { return kept + std::max<size_t>(kept, 3); }

YoungObjects::YoungObjects() : _outer(present)
{
    present = {Lives::all().size(), Lives::unheld().size(), enoughYoung(Lives::unheld().size())};
}

void YoungObjects::freeNow()
{
    auto& waiting = Lives::unheld();
    size_t kept = present.firstUnheld;
    // Freeing an object releases others, which are added at the end.
    for (size_t at = kept; at < waiting.size(); ++at) {
        Object* object = waiting[at];
        // Keep objects that are older than this moment. Their places don't change here, as objects only move to lower
        // places.
        if (object->_count == 0 && object->_place < present.firstPlace) {
            waiting[kept++] = object;
            continue;
        }
        object->_unheld = 0;
        if (object->_count == 0)
            delete object;
    }
    waiting.resize(kept);
    present.enough = enoughYoung(kept);
}

std::map<std::string, int> Lives::census()
{
    std::map<std::string, int> counts;
    // Use an index: asking for a class the first time creates an object for it.
    for (size_t i = 0; i < all().size(); ++i) {
        Object* object = all()[i];
        const Text& name = object->classOf().name();
        // For a class without a record of its own, the compiler's name is more helpful.
        ++counts[name == "Object" ? typeid(*object).name() : name.str()];
    }
    return counts;
}

int Lives::count() { return int(all().size()); }

void Lives::collectSoon() { collectionAsked = true; }
