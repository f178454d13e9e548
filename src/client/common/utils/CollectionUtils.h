#pragma once

#include "common/utils/HashMap.h"

// Functions for lists and maps of any kind, used by scripts and screens. A collection is a list or a map; of a map,
// only the values count. A path such as "user.id" leads from an element to one of its values.
class CollectionUtils : public Object {
    CLASS()
public:
    // ---- New lists and maps ----
    static Ref<List<int>> toIntVector(Value collection);
    static Ref<List<double>> toNumberVector(Value collection);
    // Returns the texts of a collection as a list. A single text becomes a list with one element.
    static Ref<List<Text>> toStringVector(Value collectionOrString);
    static Ref<Array> toArray(Ref<ListBase> vector);
    static Ref<Array> createEmptyArray(int size);
    static Ref<Dictionary> toDictionary(Ref<MapBase> dynamicObject) { return cloneDictionary(dynamicObject); }
    static Ref<Dictionary> cloneDictionary(Ref<MapBase> dictionary);
    static Ref<Array> getDictionaryKeys(Ref<MapBase> dictionary) { return dictionary->keyValues(); }
    // Returns the members of the object whose names are the prefix and a number, such as "item0" and "item1", up to the
    // first number that is missing.
    static Ref<Array> extractObjectProperties(Ref<Object> o, Text propertyPrefix, int startIndex = 0);
    static Ref<List<Text>> mapToStringProperty(Value vector, Text propertyName);
    static Ref<List<Text>> mapToProgramName(Value vector) { return mapToStringProperty(vector, "programName"); }
    // Returns a map of lists. Each list contains the values for which `mapper` returns the same key. Values whose key
    // is null, "", 0 or false are left out.
    static Ref<HashMap> groupBy(Value collection, Function<Value(Value)> mapper);

    // ---- Changing a list. Functions with a result return the list itself ----
    static Ref<ListBase> toVector(Ref<ListBase> vector, Ref<ListBase> source) { return addAll(vector, source); }
    static Ref<ListBase> cloneVector(Ref<ListBase> newVector, Ref<ListBase> existingVector);
    static Ref<ListBase> addAll(Ref<ListBase> collection, Value newItems);
    // Adds those of the new items that aren't in the list yet.
    static Ref<ListBase> addDistinct(Ref<ListBase> container, Value newItems);
    static void removeItem(Ref<ListBase> collection, Value item);
    static void addPropertyToItems(Value array, Text propertyName, Value propertyValue);
    // Replaces the first element that has the same value at the path, for example the same "id". If there is none, adds
    // the item at the end.
    static void updateOrAdd(Ref<ListBase> vector, Value item, Text path);

    // ---- Texts ----
    static Text join(Value iterable, Text delimiter = ", ");
    static Text joinDictionaryKeys(Ref<MapBase> dictionary, Text delimiter = ", ");
    // Joins the values to one text, with the prefix before each of them. "{i}" in the prefix is replaced with the
    // number of the value, counted from 1.
    static Text joinToLines(Value iterable, Text linePrefix);
    // Splits the text at the delimiter, and removes white space around the pieces. If the delimiter is a blank, empty
    // pieces are left out.
    static Ref<List<Text>> tokenize(Text text, Text delimeter);
    // Reads a text such as "1, 2.5". Pieces that aren't numbers are ignored.
    static Ref<List<double>> parseStringToNumberVector(Text numbersAsString);

    // ---- Random choices ----
    static int randomIndex(int arrayLength);
    // Returns an element that is chosen at random, or null if the list is empty.
    static Value randomValue(Ref<ListBase> vec);
    static void shuffleVector(Ref<ListBase> vector);
    static Ref<List<int>> shuffleIndexes(int arrayLength);

    // ---- Search ----
    static int indexOfByProperty(Ref<ListBase> vector, Text path, Value target);
    static Value findByProperty(Ref<ListBase> vector, Text path, Value target);
    // Returns true if the item's own function "equals" returns true for one of the values.
    static bool containsIEquals(Value collection, Value item);
    // Returns true if all values have the same text.
    static bool isIdenticalCellsArray(Value iterable);
    // Returns the element at this index, or null if the index is outside the list.
    static Value rangeSafe(Ref<ListBase> list, int i);
    static Value getValue(Ref<MapBase> map, Text key, Value defaultValue);
    static bool isArrayOrVector(Value object) { return bool(object.as<ListBase>()); }
    static bool isVector(Value object) { return isArrayOrVector(object) && !object.as<Array>(); }

    // ---- Order ----
    static int compareNumbers(double x1, double x2) { return (x1 > x2) - (x1 < x2); }
    static double sortNumeric(double num1, double num2) { return num1 - num2; }
    static int stringCompare(Text string1, Text string2);
    static void sortIntegerVectorAsc(Ref<List<int>> indicesOrder);
    static void sortIntegerVectorDesc(Ref<List<int>> indicesOrder) { indicesOrder->sort(std::greater()); }
};
