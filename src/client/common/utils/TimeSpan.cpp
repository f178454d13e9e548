/*
 * Measures the time left until a date against the game clock and writes durations as text. Most
 * texts for a countdown come from getTimeString(), which chooses a writer by length and format.
 * For a text field, the format is looked up in the clip around it, first for that field and then
 * for the whole clip. Parts and totals are cut to whole units, not rounded.
 */
#include "common/utils/TimeSpan.h"

#include "GameClock.h"
#include "common/utils/ClipUtils.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"

// ---- Until a date ----

Ref<TimeSpan> TimeSpan::computeTimeLeftUntilDate(double targetTime, double fromTime)
{
    // A start of 0 or less stands for the current time of the game clock.
    double left = targetTime - (fromTime > 0 ? fromTime : GameClock::instance->nowTime());
    // Exactly 0 left still gives a span, so a countdown can show its zero. Null begins below that.
    return left < 0 ? nullptr : make<TimeSpan>(left);
}

Text TimeSpan::formatTimeLeftUntilDate(double targetDate, Ref<TimeSpanFormat> timeSpanFormat)
{
    auto left = computeTimeLeftUntilDate(targetDate);
    return left ? getTimeString(left, timeSpanFormat) : nullptr;
}

Ref<List<int>> TimeSpan::findTimeLeftUntilDate_DayHourMinuteSecond(double targetDate)
{
    auto left = computeTimeLeftUntilDate(targetDate);
    return left ? left->toDayHourMinuteSecondParts() : nullptr;
}

double TimeSpan::computeMillisLeft(double targetDate) { return targetDate - GameClock::instance->nowTime(); }

// ---- Formatting ----

Text TimeSpan::getTimeString(Ref<TimeSpan> timeSpan, Ref<TimeSpanFormat> timeSpanFormat)
{
    if (timeSpan->days() >= 1)
        return timeSpan->toDayHourMinuteSecond();
    if (timeSpanFormat == TimeSpanFormat::MinutesSeconds)
        return timeSpan->toMinuteSecondsString();
    if (timeSpanFormat == TimeSpanFormat::OnlySeconds)
        return timeSpan->toTotalSecondsString();
    if (timeSpanFormat == TimeSpanFormat::OnlySecondsWithS)
        return timeSpan->toTotalSecondsString() + "S";
    // Both HoursMinutesSeconds and a null format end up here.
    return timeSpan->toHourMinuteSecondsString();
}

Text TimeSpan::stringifyTimeUnit(int timeUnit, int digitsNumber)
{
    std::string text = std::to_string(timeUnit);
    // 7 becomes "07", and 123 stays as it is. The lower limit of 0 matters, because a negative
    // count would turn into a huge size_t. A minus sign counts as a character, so -5 gets no zero.
    return std::string(size_t(std::max(digitsNumber - int(text.size()), 0)), '0') + text;
}

Text TimeSpan::toMinuteSecondsString() const
{
    return stringifyTimeUnit(totalMinutes()) + ":" + stringifyTimeUnit(seconds());
}

Text TimeSpan::toHourMinuteSecondsString() const
{
    // Uses the total hours, so a direct call with 25 hours gives "25:00:00" and loses no day.
    return stringifyTimeUnit(totalHours()) + ":" + stringifyTimeUnit(minutes()) + ":" + stringifyTimeUnit(seconds());
}

Text TimeSpan::toDayHourMinuteSecond() const
{
    return Text::of(totalDays()) + ":" + stringifyTimeUnit(hours()) + ":" + stringifyTimeUnit(minutes()) + ":"
        + stringifyTimeUnit(seconds());
}

Ref<List<int>> TimeSpan::toDayHourMinuteSecondParts() const
{
    return make<List<int>>(std::vector{totalDays(), hours(), minutes(), seconds()});
}

static Text counted(int count, const char* unit) { return Text::of(count) + " " + unit + (count == 1 ? "" : "s"); }

Text TimeSpan::toTextualDaysHours() const
{
    // Minutes are dropped: 90 minutes give "1 hour", and 49 hours give "2 days and 1 hour". A
    // negative duration also reads "less than an hour".
    if (days() < 1)
        return hours() < 1 ? Text("less than an hour") : counted(hours(), "hour");
    return hours() < 1 ? counted(days(), "day") : counted(days(), "day") + " and " + counted(hours(), "hour");
}

// ---- Formats that the art defines ----

void TimeSpan::formatTextField(Ref<ITextField> textField)
{
    if (!textField)
        return;
    auto format = findNumberFormatType(ClipUtils::clipAround(textField), textField->name());
    textField->setText(getTimeString(this, format));
}

Ref<TimeSpanFormat> TimeSpan::findNumberFormatType(Ref<RaraClip> raraClip, Text childName)
{
    if (!raraClip)
        return nullptr;
    // A format for this child has priority over the format for all children.
    auto said = [&](const Text& ofWhom) -> Ref<TimeSpanFormat> {
        // For a child named "timer", this is the label "@TimeSpanFormat_timer", and the property
        // below is "timeSpanFormat_timer". The property is read only if there is no such label.
        Text label = "@TimeSpanFormat" + ofWhom;
        if (ClipUtils::hasLabelStartWith(raraClip, label))
            return TimeSpanFormat::fromPropertyName(ClipUtils::readLabelPropertyString(raraClip, label, "HMS"));
        Value property = raraClip->getClientProperty("timeSpanFormat" + ofWhom);
        // Null means that nothing was specified and lets the search go on. An unknown name gives
        // the default format instead, so for a child it still hides the clip's general format.
        return property.isNull() ? nullptr : TimeSpanFormat::fromPropertyName(property.toText());
    };
    auto ofChild = childName ? said("_" + childName) : nullptr;
    return ofChild ? ofChild : said("");
}

void TimeSpan::playTickSound(Ref<RaraClip> view) const
{
    if (!view)
        return;
    // The sounds are either a list with the seconds left as index or a map with them as text keys.
    // With 3.9 seconds left, that is item 3 or key "3".
    Value sounds = view->getClientProperty("json_tickSounds"), sound;
    if (auto list = sounds.as<ListBase>())
        sound = list->valueAt(totalSeconds());
    else if (auto table = sounds.as<MapBase>())
        sound = table->valueOf(Text::of(totalSeconds()));
    if (!sound.isNull())
        view->pak()->playSound(sound.toText());
}
