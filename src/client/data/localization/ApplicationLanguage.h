#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A language into which the game is translated.
class ApplicationLanguage : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    // The countries in which this is the default language.
    RECEIVED Ref<List<Text>> countries = make<List<Text>>();
    // Codes for the language that devices use, such as "en-US" and "en".
    RECEIVED Ref<List<Text>> synonyms = make<List<Text>>();

    bool isUsedByCountry(Text country);

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class AppLoginLocalizationData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ApplicationLanguage>>> supportedLanguages = make<List<Ref<ApplicationLanguage>>>();

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};
