/*
 * Lists, unpacks and creates zip archives with libzip, entirely in memory. Each operation holds
 * its archive in an OpenZip, which releases it on every way out, also when an Error is thrown.
 * Reading works directly on the caller's bytes, so these must stay unchanged until the OpenZip is
 * gone. Packing starts with an empty source, lets zip_close() write into it, and then copies the
 * result out.
 */
#include "platform/zip/Zip.h"

#include <zip.h>
#include <zlib.h>

// The text is built before zip_error_fini(), which can free the string that zip_error_strerror()
// returned.
[[noreturn]] static void refuse(const Text& what, zip_error_t* reason)
{
    Text text = what + ": " + zip_error_strerror(reason);
    zip_error_fini(reason);
    throw Error(text);
}

// Opens an archive, and closes it again in the destructor.
struct OpenZip {
    OpenZip(const void* bytes, size_t size, int flags)
    {
        zip_error_t error;
        zip_error_init(&error);
        source = zip_source_buffer_create(bytes, size, 0, &error);
        zip = source ? zip_open_from_source(source, flags, &error) : nullptr;
        // The destructor doesn't run if the constructor throws, so the source is freed here. A
        // failed open leaves it to the caller.
        if (!zip) {
            zip_source_free(source);
            refuse("the zip archive can't be read", &error);
        }
        // Closing the archive releases the source, which is still needed afterwards.
        zip_source_keep(source);
        zip_error_fini(&error);
    }
    ~OpenZip()
    {
        // pack() sets `zip` to null after closing it. Otherwise the archive is dropped without
        // writing changes.
        if (zip)
            zip_discard(zip);
        zip_source_free(source);
    }
    OpenZip(const OpenZip&) = delete;

    int count() const
    {
        zip_int64_t count = zip_get_num_entries(zip, 0);
        // Checked before the conversion, so that the number fits into an int.
        if (count > Zip::kMostEntries)
            throw Error("the zip archive has too many entries: " + Text::of(double(count)));
        return int(count);
    }
    Text nameOf(int entry) const
    {
        const char* name = zip_get_name(zip, zip_uint64_t(entry), 0);
        return name ? name : "";
    }

    zip_source_t* source;
    zip_t* zip;
};

Ref<List<Text>> Zip::names(Ref<Bytes> archive)
{
    OpenZip open(archive->data.data(), archive->data.size(), ZIP_RDONLY);
    auto names = make<List<Text>>();
    for (int entry = 0; entry < open.count(); ++entry)
        names->push(open.nameOf(entry));
    return names;
}

// Returns the first match. A null name skips folders, whose names end with a slash: with "a/" and
// "a/b.txt", the result is 1.
static int entryNamed(const OpenZip& open, const Text& name)
{
    for (int entry = 0; entry < open.count(); ++entry)
        if (name.isNull() ? !open.nameOf(entry).endsWith("/") : open.nameOf(entry) == name)
            return entry;
    throw Error("the zip archive has no " + (name.isNull() ? "file" : name));
}

Ref<Bytes> Zip::unpack(Ref<Bytes> archive, Text name, size_t mostBytes)
{
    OpenZip open(archive->data.data(), archive->data.size(), ZIP_RDONLY);
    int entry = entryNamed(open, name);
    Text what = open.nameOf(entry) + " in the zip archive";
    // Declared after `open`, so the entry is closed before its archive.
    std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(
        zip_fopen_index(open.zip, zip_uint64_t(entry), 0), zip_fclose);
    if (!file)
        throw Error(what + ": " + zip_strerror(open.zip));
    auto content = make<Bytes>();
    std::array<uint8_t, 16384> piece;
    for (auto& bytes = content->data;;) {
        zip_int64_t count = zip_fread(file.get(), piece.data(), piece.size());
        if (count < 0)
            throw Error(what + ": " + zip_file_strerror(file.get()));
        if (count == 0)
            return content;
        bytes.insert(bytes.end(), piece.data(), piece.data() + count);
        // Checked after each piece, so the buffer passes the limit by at most 16384 bytes. With a
        // limit of 20000, a first full piece is accepted, and a second one makes 32768 and throws.
        if (bytes.size() > mostBytes)
            throw Error(what + " has more than " + double(mostBytes) + " bytes");
    }
}

Ref<Bytes> Zip::pack(Ref<Map<Text, Ref<Bytes>>> files)
{
    OpenZip open(nullptr, 0, ZIP_CREATE | ZIP_TRUNCATE);
    for (auto [name, bytes] : files) {
        // The source only points to the bytes, which are read in zip_close(), so `files` must keep
        // them until then. Once added, it belongs to the archive; after a failure it must be freed
        // here.
        zip_source_t* source = zip_source_buffer(open.zip, bytes->data.data(), bytes->data.size(), 0);
        if (zip_file_add(open.zip, name.chars(), source, ZIP_FL_ENC_UTF_8) < 0) {
            zip_source_free(source);
            throw Error(name + " can't be packed: " + zip_strerror(open.zip));
        }
    }
    if (zip_close(open.zip) != 0)
        throw Error(Text("the zip archive can't be created: ") + zip_strerror(open.zip));
    // A successful zip_close() has freed the archive, so the destructor must not discard it again.
    open.zip = nullptr;

    zip_stat_t stat;
    zip_source_stat(open.source, &stat);
    auto archive = make<Bytes>(std::vector<uint8_t>(stat.size));
    zip_source_open(open.source);
    zip_source_read(open.source, archive->data.data(), stat.size);
    zip_source_close(open.source);
    return archive;
}

// crc32_z() takes the length as a size_t, so it isn't cut to 32 bits. Empty bytes give 0.
uint32_t crc32Of(const Ref<Bytes>& bytes) { return uint32_t(crc32_z(0, bytes->data.data(), bytes->data.size())); }
