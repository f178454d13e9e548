#pragma once

#include "common/utils/HashMap.h"

// What scripts and screens do with lists and maps of any kind. A collection is either, and stands for its
// values in their order. A path such as "user.id" leads from an element to the value that counts.
class CollectionUtils : public Object {
    CLASS()
public:
    // ---- New lists and maps ----
    static Ref<List<int>> toIntVector(Value collection);
    static Ref<List<double>> toNumberVector(Value collection);
    // A text is a list of one.
    static Ref<List<Text>> toStringVector(Value collectionOrString);
    static Ref<Array> toArray(Ref<ListBase> vector);
    static Ref<Array> createEmptyArray(int size);
    static Ref<Dictionary> toDictionary(Ref<MapBase> dynamicObject) { return cloneDictionary(dynamicObject); }
    static Ref<Dictionary> cloneDictionary(Ref<MapBase> dictionary);
    static Ref<Array> getDictionaryKeys(Ref<MapBase> dictionary) { return dictionary->keyValues(); }
    // The members prefix0, prefix1 ... as far as there are any.
    static Ref<Array> extractObjectProperties(Ref<Object> o, Text propertyPrefix, int startIndex = 0);
    static Ref<List<Text>> mapToStringProperty(Value vector, Text propertyName);
    static Ref<List<Text>> mapToProgramName(Value vector) { return mapToStringProperty(vector, "programName"); }
    // The lists of those for which the mapper gives the same key; null, "", 0 and false are none.
    static Ref<HashMap> groupBy(Value collection, Function<Value(Value)> mapper);

    // ---- Changing a list; each gives it back ----
    static Ref<ListBase> toVector(Ref<ListBase> vector, Ref<ListBase> source) { return addAll(vector, source); }
    static Ref<ListBase> cloneVector(Ref<ListBase> newVector, Ref<ListBase> existingVector);
    static Ref<ListBase> addAll(Ref<ListBase> collection, Value newItems);
    // Only what the list does not hold yet.
    static Ref<ListBase> addDistinct(Ref<ListBase> container, Value newItems);
    static void removeItem(Ref<ListBase> collection, Value item);
    static void addPropertyToItems(Value array, Text propertyName, Value propertyValue);
    // In the place of the first element with the same value at the path, else at the end.
    static void updateOrAdd(Ref<ListBase> vector, Value item, Text path);

    // ---- Texts ----
    static Text join(Value iterable, Text delimiter = ", ");
    static Text joinDictionaryKeys(Ref<MapBase> dictionary, Text delimiter = ", ");
    // "{i}" in the prefix is the number, from 1.
    static Text joinToLines(Value iterable, Text linePrefix);
    // Pieces without white space around them; a blank as the delimiter drops the empty ones.
    static Ref<List<Text>> tokenize(Text text, Text delimeter);
    // "1, 2.5" as numbers; what is none is passed over.
    static Ref<List<double>> parseStringToNumberVector(Text numbersAsString);

    // ---- Chance ----
    static int randomIndex(int arrayLength);
    // Null for an empty list.
    static Value randomValue(Ref<ListBase> vec);
    static void shuffleVector(Ref<ListBase> vector);
    static Ref<List<int>> shuffleIndexes(int arrayLength);

    // ---- Search ----
    static int indexOfByProperty(Ref<ListBase> vector, Text path, Value target);
    static Value findByProperty(Ref<ListBase> vector, Text path, Value target);
    // By the item's own operation "equals".
    static bool containsIEquals(Value collection, Value item);
    static bool isIdenticalCellsArray(Value iterable);
    // Null outside the list.
    static Value rangeSafe(Ref<ListBase> list, int i);
    static Value getValue(Ref<MapBase> map, Text key, Value defaultValue);
    static bool isArrayOrVector(Value object) { return bool(object.as<ListBase>()); }
    static bool isVector(Value object) { return isArrayOrVector(object) && !object.as<Array>(); }

    // ---- Order ----
    static int compareNumbers(double x1, double x2) { return (x1 > x2) - (x1 < x2); }
    static double sortNumeric(double num1, double num2) { return num1 - num2; }
    static int stringCompare(Text string1, Text string2);
    static void sortIntegerVectorAsc(Ref<List<int>> indicesOrder) { indicesOrder->sort(std::less()); }
    static void sortIntegerVectorDesc(Ref<List<int>> indicesOrder) { indicesOrder->sort(std::greater()); }
};
