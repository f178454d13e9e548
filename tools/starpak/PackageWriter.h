#pragma once

#include "tools/starpak/RecordWriter.h"

// Writes records into a package file. All versions of the format from 4.0.0 on are supported:
//
//     PackageWriter writer;
//     auto coin = make<BitmapDataDefinition>();
//     coin->setLinkageName("com.orvanta.fish.Coin");
//     writer.add(coin);
//     auto pak = RaraPak::readPak(writer.write(), PakReadLevel::Full);
//
// Records without an id get the next free one. A clip can only show what was added before it.
class PackageWriter {
public:
    // By default, the package has the latest version of the format.
    void setVersion(int x, int y, int z) { _version = make<RaraPakVersion>(x, y, z); }

    Text name = "";
    Text publishId = "";

    // add() and addBytes() return the id of the new record.
    int add(Ref<MediaDefinition> definition);
    int addBytes(Ref<Bytes> bytes);
    // Adds all classes of a script (see ScriptCompiler.h).
    void addScript(const std::string& source, const std::string& file = "script");
    // From version 12 on, a shared record is in the file only once, however often it is used.
    void share(Ref<IRaraPakSerializationObject> record) { _shared.push_back(record); }

    Ref<Bytes> write() const;
    // Returns the file in the form that the client downloads: information about the package, followed by the compressed
    // package. Throws an Error for versions before 7.
    Ref<Bytes> writeCompressed() const;

private:
    void writeHead(PackageOutput& out, bool compressed) const;

    Ref<RaraPakVersion> _version = make<RaraPakVersion>(14, 0, 0);
    std::vector<Ref<IRaraPakSerializationObject>> _binary, _media, _shared;
    int _lastId = 0;
};
