#pragma once

#include "runtime/Runtime.h"

// An item in a WeightList.
class HasWeight : public Interface {
    INTERFACE()
    PROPERTY virtual int weight() = 0;
};

// Any value with a weight, to be put into a WeightList.
class WeightListValue : public Object, public virtual HasWeight {
    CLASS()
public:
    explicit WeightListValue(Value value = nullptr, int weight = 0) : _value(std::move(value)), _weight(weight) {}

    PROPERTY const Value& value() const { return _value; }
    PROPERTY int weight() override { return _weight; }

private:
    Value _value;
    int _weight;
};

// Chooses items at random. An item of weight 2 is chosen twice as often as one of weight 1.
class WeightList : public Object {
    CLASS()
public:
    explicit WeightList(Value list = nullptr);

    void addItem(Ref<HasWeight> item);
    void addItems(Value items);

    int randomIndex();
    Ref<HasWeight> randomValue();

    // The list of items itself, not a copy. The first random choice sorts it by weight.
    PROPERTY Ref<List<Ref<HasWeight>>> list() const { return _list; }

private:
    double totalWeight();

    Ref<List<Ref<HasWeight>>> _list = make<List<Ref<HasWeight>>>();
    // The sum of all weights; NaN if it has to be computed.
    double _totalWeight = NaN;
};
