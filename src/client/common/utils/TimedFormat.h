#pragma once

#include "runtime/Runtime.h"

// How a countdown looks while at least `minTime` is left: a text with placeholders such as "{hh}", and the label that
// its clip shows. A part of the text between two "|" is the id of a localized text.
class TimedFormat : public Object {
    CLASS()
public:
    explicit TimedFormat(double minTime = 0, Text format = "", Text frameLabel = "");

    // Returns the format for this remaining time, or the first one if there is none for it. The formats must be sorted
    // by `minTime`.
    static Ref<TimedFormat> find(Ref<List<Ref<TimedFormat>>> formats, double time);

    // The format is used while at least this much time is left, in milliseconds.
    PROPERTY double minTime() const { return _minTime; }
    PROPERTY const Text& pattern() const { return _pattern; }
    PROPERTY const Text& frameLabel() const { return _frameLabel; }
    PROPERTY bool hasDays() const { return hasOneOf({"{dd}", "{d}"}); }
    PROPERTY bool hasHours() const { return hasOneOf({"{hh}", "{h}", "{totalHours}"}); }
    PROPERTY bool hasMinutes() const { return hasOneOf({"{mm}", "{m}", "{totalMinutes}"}); }
    PROPERTY bool hasSeconds() const { return hasOneOf({"{ss}", "{s}", "{totalSeconds}"}); }
    PROPERTY bool textualDaysHours() const { return hasOneOf({"{textualDaysHours}"}); }
    PROPERTY bool textualDaysHoursCapitalUpperCase() const { return hasOneOf({"{textualDaysHoursUpperCase}"}); }
    // The ids of the localized texts in the pattern. Null if the pattern contains no "|".
    PROPERTY Ref<List<Text>> stringIds() const { return _stringIds; }

private:
    bool hasOneOf(std::initializer_list<const char*> places) const;

    double _minTime;
    Text _pattern;
    Text _frameLabel;
    Ref<List<Text>> _stringIds;
};
