#pragma once

#include "runtime/Runtime.h"

class ITextField;
class RaraClip;

// Values that artists set in a clip's frame labels: "@KMB=2" is the property "@KMB". "{Platform}" in a name is
// "Web" or "Mobile".
class ClipUtils : public Object {
    CLASS()
public:
    // Null when the field stands in no clip.
    static Ref<RaraClip> clipAround(Ref<ITextField> textField);

    static bool hasLabelStartWith(Ref<RaraClip> mc, Text labelName);
    static Text readLabelPropertyString(Ref<RaraClip> mc, Text propertyName, Text defaultValue);
    // 0 for a text that begins with no number.
    static int readLabelPropertyInt(Ref<RaraClip> mc, Text labelNamePrefix, int defaultValue);
    static double readLabelPropertyNumber(Ref<RaraClip> mc, Text labelNamePrefix, double defaultValue);
};
