/*
 * Lets scripts use a list through its length, its positions and a table of named operations. The
 * operations reach the elements only through functions of ListBase, so they don't depend on how a
 * list stores them. A script can call an operation at once through callReflected(), or read it as
 * a property and get a ListCallable to call later; both run the same table entry. Inserting and
 * removing share moveFrom(), which shifts the tail of the list. Sorting is separate and computes
 * only an order of places.
 */
#include "runtime/List.h"

// The operations that scripts can call on any list. Missing arguments are undefined.
struct ListOperation {
    std::string_view name;
    int parameterCount;
    Value (*call)(ListBase& list, Values arguments);
};

static Value at(Values arguments, size_t i) { return i < arguments.size() ? arguments[i] : Value(); }

// Turns an optional script argument into a position from 0 to size, where negative values count
// from the end. For size 5, -2 gives 3, -9 gives 0 and 8 gives 5.
static int position(const Value& value, int size, int otherwise)
{
    if (value.isUndefined())
        return otherwise;
    int at = value.toInt();
    return std::clamp(at < 0 ? at + size : at, 0, size);
}

// Shifts the elements from one position to the end and adjusts the size. A negative shift
// overwrites the elements just before that position, so callers must read those first.
static void moveFrom(ListBase& list, int from, int by)
{
    int size = list.size();
    if (by > 0) {
        list.resize(size + by);
        // Start at the end, so that no element is overwritten before it has been moved. When
        // shrinking, the same reason demands the opposite direction.
        for (int i = size - 1; i >= from; --i)
            list.setValueAt(i + by, list.valueAt(i));
    } else {
        for (int i = from; i < size; ++i)
            list.setValueAt(i + by, list.valueAt(i));
        list.resize(size + by);
    }
}

static Value splice(ListBase& list, Values arguments)
{
    int size = list.size();
    int from = position(at(arguments, 0), size, 0);
    // Without a count, everything from the start position to the end is removed.
    int count = arguments.size() < 2 ? size - from : std::clamp(arguments[1].toInt(), 0, size - from);
    auto removed = make<Array>();
    for (int i = 0; i < count; ++i)
        removed->push(list.valueAt(from + i));
    Values added = arguments.subspan(std::min<size_t>(2, arguments.size()));
    // Makes the gap exactly as large as the added values. With 5 elements, from 1, count 3 and two
    // values, the shift is -1: element 4 moves to 3, then positions 1 and 2 are written.
    if (int by = int(added.size()) - count)
        moveFrom(list, from + count, by);
    for (size_t i = 0; i < added.size(); ++i)
        list.setValueAt(from + int(i), added[i]);
    return removed;
}

static Value push(ListBase& list, Values arguments)
{
    for (auto& value : arguments)
        list.setValueAt(list.size(), value);
    return list.size();
}

static Value takeAt(ListBase& list, int position)
{
    // This test must come first, because "pop" passes position -1 for an empty list.
    if (list.size() == 0)
        return {};
    Value taken = list.valueAt(position);
    moveFrom(list, position + 1, -1);
    return taken;
}

static Value unshift(ListBase& list, Values arguments)
{
    moveFrom(list, 0, int(arguments.size()));
    for (size_t i = 0; i < arguments.size(); ++i)
        list.setValueAt(int(i), arguments[i]);
    return list.size();
}

static Value indexOf(ListBase& list, Values arguments)
{
    for (int i = position(at(arguments, 1), list.size(), 0); i < list.size(); ++i)
        if (list.valueAt(i) == at(arguments, 0))
            return i;
    return -1;
}

static Value slice(ListBase& list, Values arguments)
{
    auto part = make<Array>();
    int end = position(at(arguments, 1), list.size(), list.size());
    for (int i = position(at(arguments, 0), list.size(), 0); i < end; ++i)
        part->push(list.valueAt(i));
    return part;
}

static Value concat(ListBase& list, Values arguments)
{
    auto all = slice(list, {}).as<Array>();
    for (auto& value : arguments) {
        // Lists among the arguments are taken apart by one level only; lists inside them stay
        // elements.
        if (auto more = value.as<ListBase>())
            all->append(*slice(*more, {}).as<Array>());
        else
            all->push(value);
    }
    return all;
}

static Value join(ListBase& list, Values arguments)
{
    // Lists that contain themselves, or are nested too deeply for the stack, become empty text.
    static auto& joined = *new std::vector<const ListBase*>;
    constexpr size_t kDeepest = 500;
    if (joined.size() == kDeepest || std::ranges::find(joined, &list) != joined.end())
        return "";
    joined.push_back(&list);
    // Removes the entry even if converting an item throws. If it stayed, every later join of this
    // list would return empty text.
    struct Leaving {
        ~Leaving() { joined.pop_back(); }
    } leaving;

    std::string text;
    for (int i = 0; i < list.size(); ++i) {
        Value item = list.valueAt(i);
        text.append(i ? (arguments.empty() ? Text(",") : arguments[0].toText()).view() : "");
        // A null item adds no text but keeps its separator: "a", null, "b" gives "a,,b".
        text.append(item.isNull() ? Text("").view() : item.toText().str());
    }
    return Text(text);
}

static Value reverse(ListBase& list, Values)
{
    for (int i = 0, j = list.size() - 1; i < j; ++i, --j) {
        Value first = list.valueAt(i);
        list.setValueAt(i, list.valueAt(j));
        list.setValueAt(j, first);
    }
    return Ref<ListBase>(&list);
}

constexpr ListOperation kOperations[] = {
    {"push", 1, push},
    {"pop", 0, [](ListBase& list, Values) { return takeAt(list, list.size() - 1); }},
    {"shift", 0, [](ListBase& list, Values) { return takeAt(list, 0); }},
    {"unshift", 1, unshift},
    {"splice", 2, splice},
    {"slice", 2, slice},
    {"concat", 1, concat},
    {"indexOf", 2, indexOf},
    {"join", 1, join},
    {"reverse", 0, reverse},
};

// An operation bound to its list, as a script gets it when it reads a name such as "push" without
// calling it. It keeps the list alive; the reference to the operation stays valid because
// kOperations lasts as long as the program.
class ListCallable final : public Callable {
public:
    ListCallable(Ref<ListBase> list, const ListOperation& operation) : _list(std::move(list)), _operation(operation) {}
    int parameterCount() const override { return _operation.parameterCount; }
    Value call(Values arguments) override { return _operation.call(*_list, arguments); }
    Identity identity() const override { return {_list.get(), {reinterpret_cast<uintptr_t>(&_operation), 0}}; }
    void visitReferences(ReferenceVisitor& visitor) override { visitor.visit(_list); }

private:
    Ref<ListBase> _list;
    const ListOperation& _operation;
};

static const ListOperation* operationNamed(const Text& name)
{
    for (auto& operation : kOperations)
        if (name == operation.name)
            return &operation;
    return nullptr;
}

Value ListBase::getReflectedProperty(Text name)
{
    if (name == "length")
        return size();
    if (auto* operation = operationNamed(name))
        return make<ListCallable>(this, *operation);
    double position = wholeNumber(name.view());
    if (name.isEmpty() || std::isnan(position))
        return Object::getReflectedProperty(name);
    return valueAt(toInt32(position));
}

void ListBase::setReflectedProperty(Text name, Value value)
{
    if (name == "length") {
        // Limit the growth, so that a script can't use up all memory with a single assignment.
        constexpr int kMostNew = 1 << 20;
        // The limit is relative to the current size: a list of 10 can grow to 1048586 in one
        // assignment.
        if (value.toInt() > size() + kMostNew)
            raiseRange(value.toInt());
        resize(value.toInt());
    } else {
        setValueAt(toInt32(wholeNumber(name.view())), value);
    }
}

Value ListBase::callReflected(const Text& name, Values arguments)
{
    auto* operation = operationNamed(name);
    return operation ? operation->call(*this, arguments) : Object::callReflected(name, arguments);
}

bool ListBase::hasReflectedProperty(Text name)
{
    // NaN fails both comparisons below, so names that aren't numbers are reported as missing
    // unless they match "length" or an operation.
    double position = name.isEmpty() ? NaN : wholeNumber(name.view());
    return name == "length" || operationNamed(name) || (position >= 0 && position < size());
}

// The cast is harmless to the list, since join() only reads it.
Text ListBase::toString() const { return join(const_cast<ListBase&>(*this), {}).toText(); }

void ListBase::raiseRange(int position) const
{
    throw RangeError("there is no position " + Text::of(position) + " in a list of " + Text::of(size()), 1125);
}

// Merge sort stays within the list even if the comparison is inconsistent.
std::vector<int> ListBase::sortedPlaces(int count, void* order, bool (*before)(void*, int, int))
{
    // The result holds old places, not values: for 30, 10, 20 in ascending order it is 1, 2, 0.
    std::vector<int> places(static_cast<size_t>(count)), merged;
    for (int i = 0; i < count; ++i)
        places[size_t(i)] = i;
    for (size_t run = 1; run < places.size(); run *= 2) {
        merged.clear();
        for (size_t start = 0; start < places.size(); start += 2 * run) {
            // The limits cover a last run that is short or has no partner. With 5 places and runs
            // of 2, the third start is 4, and middle and end are both 5, so that place is just
            // copied.
            size_t middle = std::min(start + run, places.size()), end = std::min(middle + run, places.size());
            for (size_t left = start, right = middle; left < middle || right < end;) {
                // The right one is taken only if it is strictly before the left one, so equal
                // elements keep their order.
                bool takesRight = left == middle || (right < end && before(order, places[right], places[left]));
                merged.push_back(places[takesRight ? right++ : left++]);
            }
        }
        places.swap(merged);
    }
    return places;
}
