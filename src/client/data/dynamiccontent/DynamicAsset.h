#pragma once

#include "common/utils/HashMap.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class RaraClip;

// Content that the server schedules, with a package of its own.
class DynamicAsset : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    // By which the program and its art know it.
    RECEIVED Text programName;
    // Of the package, which is registered under it.
    RECEIVED Text url;
    RECEIVED Text extraData = "";

    PROPERTY Ref<List<Text>> pakNames() const { return make<List<Text>>(std::initializer_list<Text>{url}); }
    PROPERTY Ref<List<Text>> pakNamesForPreload() const { return pakNames(); }
    // With its decorator. Null as long as nothing decorates clips.
    virtual Ref<RaraClip> createRaraClip(Text) { return nullptr; }

    // Packages of such content that exist in compressed textures; a restart forgets them.
    static bool isKnownDynamicContentCtexUrl(Text url) { return _ctexUrls && _ctexUrls->containsKey(url); }
    static void addKnownDynamicContentCtexUrl(Text url)
    {
        if (!_ctexUrls)
            _ctexUrls = make<HashMap>()->clearOnApplicationRestart();
        _ctexUrls->put(url, true);
    }

private:
    static inline Ref<HashMap> _ctexUrls;
};

// Takes the place of a package that the program has built in.
class StaticAssetOverrideDynamicAsset : public DynamicAsset {
    CLASS()
public:
    // With "${brand_or_core}" in it.
    RECEIVED Text overriddenStaticAssetUrl;
};
