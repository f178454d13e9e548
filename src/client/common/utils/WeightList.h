#pragma once

#include "runtime/Runtime.h"

class HasWeight : public Interface {
    INTERFACE()
    PROPERTY virtual int weight() = 0;
};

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

// Draws items by chance: one of weight 2 comes twice as often as one of weight 1.
class WeightList : public Object {
    CLASS()
public:
    explicit WeightList(Value list = nullptr);

    void addItem(Ref<HasWeight> item);
    void addItems(Value items);

    int randomIndex();
    Ref<HasWeight> randomValue();

    // The items themselves. The first draw sorts them by weight.
    PROPERTY Ref<List<Ref<HasWeight>>> list() const { return _list; }

private:
    double totalWeight();

    Ref<List<Ref<HasWeight>>> _list = make<List<Ref<HasWeight>>>();
    // Not yet added up while it is NaN.
    double _totalWeight = NaN;
};
