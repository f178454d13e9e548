#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A language that the game speaks.
class ApplicationLanguage : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    // Whose players get it first.
    RECEIVED Ref<List<Text>> countries = make<List<Text>>();
    // What devices call it: "en-US", "en".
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
