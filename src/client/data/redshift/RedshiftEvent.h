#pragma once

#include "runtime/Runtime.h"

// Something that the analysts count.
class RedshiftEvent : public Object {
    CLASS()
public:
    explicit RedshiftEvent(Text name = nullptr) : name(std::move(name)) {}

    Ref<RedshiftEvent> logString(Text text)
    {
        texts->push(text);
        return this;
    }
    Ref<RedshiftEvent> logLongString(Text text)
    {
        longString = std::move(text);
        return this;
    }
    Ref<RedshiftEvent> logNumber(double number)
    {
        numbers->push(number);
        return this;
    }

    Text name, longString;
    Ref<List<Text>> texts = make<List<Text>>();
    Ref<List<double>> numbers = make<List<double>>();
};
