#pragma once

#include "runtime/Runtime.h"

// Where the bitmap font of an id and language is: "title.English".
class SharedOrvixTextFields : public Object {
    CLASS()
public:
    struct Entry {
        Text resourcePath;
        Text externalLinkageName;
    };

    // From {"fonts": {"title.latin": path}, "languageGroups": {"latin": ["English", "German"]}}; null gives none.
    static void init(Value configuration);
    PROPERTY static Ref<SharedOrvixTextFields> instance() { return _instance; }

    void registerFont(Text fontKey, Text resourcePath);
    // Null when there is none.
    Ref<Record> getDefinition(Text fontKey) const;

private:
    static inline Ref<SharedOrvixTextFields> _instance;
    Ref<Map<Text, Ref<Record>>> _fonts = make<Map<Text, Ref<Record>>>();
};
