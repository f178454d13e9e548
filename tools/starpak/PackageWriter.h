#pragma once

#include "tools/starpak/RecordWriter.h"

// Puts records together into a package file, in any version of the format from 4.0.0 on:
//
//     PackageWriter writer;
//     auto coin = make<BitmapDataDefinition>();
//     coin->setLinkageName("com.orvanta.fish.Coin");
//     writer.add(coin);
//     auto pak = RaraPak::readPak(writer.write(), PakReadLevel::Full);
//
// What is added without an id gets the next one. A clip shows only what was added before it.
class PackageWriter {
public:
    // At first the newest layout.
    void setVersion(int x, int y, int z) { _version = make<RaraPakVersion>(x, y, z); }

    Text name = "";
    Text publishId = "";

    // Answers the id.
    int add(Ref<MediaDefinition> definition);
    int addBytes(Ref<Bytes> bytes);
    // All classes of a source (ScriptCompiler.h).
    void addScript(const std::string& source, const std::string& file = "script");
    // From version 12 on the record stands in the file once, however often it is used.
    void share(Ref<IRaraPakSerializationObject> record) { _shared.push_back(record); }

    Ref<Bytes> write() const;
    // The file as it is downloaded: what it says of itself, then the packed whole. From version 7 on.
    Ref<Bytes> writeCompressed() const;

private:
    void writeHead(PackageOutput& out, bool compressed) const;

    Ref<RaraPakVersion> _version = make<RaraPakVersion>(14, 0, 0);
    std::vector<Ref<IRaraPakSerializationObject>> _binary, _media, _shared;
    int _lastId = 0;
};
