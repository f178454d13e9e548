/*
 * Builds, changes and searches lists and maps whose element types are known only at run time.
 * Input collections are mostly read through valuesIn(), while lists are changed in place through
 * ListBase, where writing at index size() appends an element. Paths are resolved by valueAtPath(),
 * which the property searches, updateOrAdd() and mapToStringProperty() share. Two kinds of
 * equality are in use: addDistinct() and removeItem() compare values directly, but a search by
 * property also lets a number match a text.
 */
#include "common/utils/CollectionUtils.h"

#include "platform/clock/Clock.h"
#include "starpak/definition/starscript/RaraUtils.h"

template <class T, class F> static Ref<List<T>> mapped(const Value& collection, F map)
{
    auto list = make<List<T>>();
    for (Value value : valuesIn(collection))
        list->push(map(value));
    return list;
}

static Value valueAtPath(Value value, const Text& path)
{
    // Each name is looked up in the result of the one before: "user.id" reads "user" from the
    // value, then "id" from that.
    for (auto& name : path.split("."))
        value = RaraUtils::getProperty(value, name);
    return value;
}

// Compares two values. A number equals a text that contains the same number.
static bool areEqual(const Value& a, const Value& b)
{
    // The number 5 equals the texts "5" and "5.0", but these two texts don't equal each other,
    // because two texts are compared as they are.
    bool isMixed = (a.isNumber() && b.isText()) || (a.isText() && b.isNumber());
    return isMixed ? a.toNumber() == b.toNumber() : a == b;
}

// Compares without the conversion of areEqual(), so the number 5 doesn't find the text "5".
static int indexOf(const Ref<ListBase>& list, const Value& item)
{
    for (int i = 0; i < list->size(); ++i)
        if (list->valueAt(i) == item)
            return i;
    return -1;
}

static void swapItems(const Ref<ListBase>& list, int a, int b)
{
    // The first value must be held here, because the next line overwrites its place.
    Value item = list->valueAt(a);
    list->setValueAt(a, list->valueAt(b));
    list->setValueAt(b, item);
}

// ---- New lists and maps ----

Ref<List<int>> CollectionUtils::toIntVector(Value collection)
{
    return mapped<int>(collection, [](const Value& value) { return value.toInt(); });
}

Ref<List<double>> CollectionUtils::toNumberVector(Value collection)
{
    return mapped<double>(collection, [](const Value& value) { return value.toNumber(); });
}

Ref<List<Text>> CollectionUtils::toStringVector(Value collectionOrString)
{
    if (collectionOrString.isText())
        return make<List<Text>>(std::vector{collectionOrString.toText()});
    return mapped<Text>(collectionOrString, [](const Value& value) { return value.to<Text>(); });
}

Ref<Array> CollectionUtils::toArray(Ref<ListBase> vector) { return vector ? valuesIn(vector) : nullptr; }

Ref<Array> CollectionUtils::createEmptyArray(int size)
{
    // A negative size is raised to 0 first; converted to size_t, it would become a huge number.
    // The elements are null.
    return make<Array>(std::vector<Value>(size_t(std::max(size, 0)), nullptr));
}

Ref<Dictionary> CollectionUtils::cloneDictionary(Ref<MapBase> dictionary)
{
    auto copy = make<Dictionary>();
    for (Value key : dictionary->keyValues())
        copy->set(key, dictionary->valueOf(key));
    return copy;
}

Ref<Array> CollectionUtils::extractObjectProperties(Ref<Object> o, Text propertyPrefix, int startIndex)
{
    auto values = make<Array>();
    // With "item0", "item1" and "item3", the loop ends at the missing "item2", so "item3" isn't
    // returned.
    for (int i = startIndex; o->hasReflectedProperty(propertyPrefix + i); ++i)
        values->push(o->getReflectedProperty(propertyPrefix + i));
    return values;
}

Ref<List<Text>> CollectionUtils::mapToStringProperty(Value vector, Text propertyName)
{
    return mapped<Text>(vector, [&](const Value& value) { return valueAtPath(value, propertyName).to<Text>(); });
}

Ref<HashMap> CollectionUtils::groupBy(Value collection, Function<Value(Value)> mapper)
{
    auto groups = make<HashMap>();
    for (Value value : valuesIn(collection))
        if (Value key = mapper(value); key.toBoolean())
            groups->putInArray(key, value);
    return groups;
}

// ---- Changing a list ----

Ref<ListBase> CollectionUtils::cloneVector(Ref<ListBase> newVector, Ref<ListBase> existingVector)
{
    // Copy the values first, because both lists may be the same.
    auto values = valuesIn(existingVector);
    // The list is emptied and refilled, not replaced, so whoever else holds it sees the new
    // elements.
    newVector->resize(0);
    return addAll(newVector, values);
}

Ref<ListBase> CollectionUtils::addAll(Ref<ListBase> collection, Value newItems)
{
    for (Value item : valuesIn(newItems))
        collection->setValueAt(collection->size(), item);
    return collection;
}

Ref<ListBase> CollectionUtils::addDistinct(Ref<ListBase> container, Value newItems)
{
    // The list is searched again for each item, including those just added, so repeats within the
    // new items are dropped too: adding 2 and 2 to a list of 1 gives 1, 2.
    for (Value item : valuesIn(newItems))
        if (indexOf(container, item) < 0)
            container->setValueAt(container->size(), item);
    return container;
}

void CollectionUtils::removeItem(Ref<ListBase> collection, Value item)
{
    // Only the first equal element is removed; later ones stay.
    int at = indexOf(collection, item);
    if (at < 0)
        return;
    // Moves the later elements one place to the left, then cuts off the last place. Removing 6
    // from 5, 6, 7 gives 5, 7, 7 and leaves `at` at 2, the new size.
    for (; at + 1 < collection->size(); ++at)
        collection->setValueAt(at, collection->valueAt(at + 1));
    collection->resize(at);
}

void CollectionUtils::addPropertyToItems(Value array, Text propertyName, Value propertyValue)
{
    for (Value item : valuesIn(array))
        item.to<Ref<Object>>()->setReflectedProperty(propertyName, propertyValue);
}

void CollectionUtils::updateOrAdd(Ref<ListBase> vector, Value item, Text path)
{
    // The values are compared by areEqual(), so an item with the id 7 replaces an element with the
    // id "7".
    int at = indexOfByProperty(vector, path, valueAtPath(item, path));
    vector->setValueAt(at < 0 ? vector->size() : at, item);
}

// ---- Texts ----

Text CollectionUtils::join(Value iterable, Text delimiter)
{
    std::string all;
    // Empty for the first value, so the text doesn't begin with a delimiter. It is a view into
    // `delimiter`, which lives until the function returns.
    std::string_view between;
    for (Value value : valuesIn(iterable)) {
        all.append(between).append(value.toText().view());
        between = delimiter.view();
    }
    return all;
}

Text CollectionUtils::joinDictionaryKeys(Ref<MapBase> dictionary, Text delimiter)
{
    return join(dictionary->keyValues(), delimiter);
}

Text CollectionUtils::joinToLines(Value iterable, Text linePrefix)
{
    Text lines = "";
    int number = 0;
    // No line break is added: the prefix "{i}. " turns "a" and "b" into "1. a2. b". A break must
    // be part of the prefix.
    for (Value value : valuesIn(iterable))
        lines += linePrefix.replace("{i}", Text::of(++number)) + value.toText();
    return lines;
}

Ref<List<Text>> CollectionUtils::tokenize(Text text, Text delimeter)
{
    auto pieces = make<List<Text>>();
    // Only a delimiter of exactly one blank drops empty pieces. With ",", the text "a,,b" gives
    // three pieces, the middle one empty.
    for (auto& piece : text.split(delimeter))
        if (Text trimmed = piece.trim(); trimmed || delimeter != " ")
            pieces->push(trimmed);
    return pieces;
}

Ref<List<double>> CollectionUtils::parseStringToNumberVector(Text numbersAsString)
{
    auto numbers = make<List<double>>();
    // A null text gives an empty list. Since unreadable pieces are skipped, later numbers move up:
    // "1,x,3" gives 1 and 3, so an index in the result may differ from the place in the text.
    for (auto& piece : Text(numbersAsString.orEmpty()).split(","))
        if (double number = leadingNumber(piece.trim().view()); !std::isnan(number))
            numbers->push(number);
    return numbers;
}

// ---- Random choices ----

int CollectionUtils::randomIndex(int arrayLength) { return toInt32(Clock::the().random() * arrayLength); }

Value CollectionUtils::randomValue(Ref<ListBase> vec)
{
    // The size is checked first because randomIndex(0) returns 0, which lies outside an empty
    // list.
    return vec->size() == 0 ? nullptr : vec->valueAt(randomIndex(vec->size()));
}

void CollectionUtils::shuffleVector(Ref<ListBase> vector)
{
    for (int i = vector->size() - 1; i > 0; --i)
        swapItems(vector, i, randomIndex(vector->size()));
}

Ref<List<int>> CollectionUtils::shuffleIndexes(int arrayLength)
{
    // The list starts as 0, 1, 2 and so on, and is then changed only by swaps, so each index stays
    // in it exactly once.
    auto indexes = make<List<int>>();
    for (int i = 0; i < arrayLength; ++i)
        indexes->push(i);
    for (int i = 0; i < arrayLength; ++i) {
        int first = randomIndex(arrayLength);
        swapItems(indexes, first, randomIndex(arrayLength));
    }
    return indexes;
}

// ---- Search ----

int CollectionUtils::indexOfByProperty(Ref<ListBase> vector, Text path, Value target)
{
    for (int i = 0; i < vector->size(); ++i)
        if (areEqual(valueAtPath(vector->valueAt(i), path), target))
            return i;
    return -1;
}

Value CollectionUtils::findByProperty(Ref<ListBase> vector, Text path, Value target)
{
    // If nothing matches, the index is -1, which rangeSafe() turns into null.
    return rangeSafe(vector, indexOfByProperty(vector, path, target));
}

bool CollectionUtils::containsIEquals(Value collection, Value item)
{
    // A null item has no function to ask, so it matches only null values. Any other item must be
    // an object with a function "equals", which is looked up once and called with one value at a
    // time.
    auto equals = item.isNull() ? nullptr : item.to<Ref<Object>>()->getReflectedProperty("equals").as<Callable>();
    for (Value value : valuesIn(collection))
        if (item.isNull() ? value.isNull() : equals->call({&value, 1}).toBoolean())
            return true;
    return false;
}

bool CollectionUtils::isIdenticalCellsArray(Value iterable)
{
    // Comparing neighbours is enough: if each text equals the one before, all are equal. Empty
    // collections and single values give true, and the number 1 matches the text "1".
    auto values = valuesIn(iterable);
    for (int i = 1; i < values->size(); ++i)
        if (values[i].toText() != values[i - 1].toText())
            return false;
    return true;
}

Value CollectionUtils::rangeSafe(Ref<ListBase> list, int i)
{
    return i >= 0 && i < list->size() ? list->valueAt(i) : nullptr;
}

Value CollectionUtils::getValue(Ref<MapBase> map, Text key, Value defaultValue)
{
    // The presence of the key decides, not its value: a key that is stored with null gives null,
    // not the default.
    return map->hasKey(key) ? map->valueOf(key) : defaultValue;
}

// Null is treated as an empty text, so both compare as equal.
int CollectionUtils::stringCompare(Text string1, Text string2) { return string1.orEmpty().compare(string2.orEmpty()); }

void CollectionUtils::sortIntegerVectorAsc(Ref<List<int>> indicesOrder) { indicesOrder->sort(std::less()); }
