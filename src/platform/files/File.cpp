#include "platform/files/File.h"
#include "platform/files/Directories.h"

#include "platform/worker/Worker.h"

#include <atomic>
#include <charconv>
#include <csignal>
#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

// ---- For any thread: these functions use no objects -----------------------------------------------------

// A file is written under this extension first, followed by the id of the process, and then renamed.
constexpr std::string_view kUnfinished = ".unfinished";

// Returns a time before which this process can't have created any unfinished file. It is a second early, because a disk
// may round the times of its files down.
static fs::file_time_type startOfWriting()
{
    static const auto start = fs::file_time_type::clock::now() - std::chrono::seconds(1);
    return start;
}

static std::string unfinished(const std::string& path, const std::string& name)
{
    startOfWriting();
    return path + std::string(kUnfinished) + std::to_string(::getpid()) + "-" + name;
}

// Returns the unfinished file's path. Each thread has its own.
static std::string unfinished(const std::string& path)
{
    static std::atomic<int> threads;
    thread_local int number = threads++ % 10;
    return unfinished(path, "thread" + std::to_string(number));
}

static bool isUnfinished(const fs::path& path) { return path.extension().string().starts_with(kUnfinished); }

// Returns whether the process that created an unfinished file is still running.
static bool isOfRunningProcess(const fs::path& path)
{
    std::string ending = path.extension().string();
    const char *from = ending.data() + kUnfinished.size(), *end = ending.data() + ending.size();
    pid_t process = 0;
    auto [behind, error] = std::from_chars(from, end, process);
    // Earlier versions wrote names without a process id.
    if (error != std::errc() || behind == end || *behind != '-' || process <= 0)
        return false;
    // An earlier process may have had the same id as this one.
    std::error_code gone;
    if (process == ::getpid())
        return fs::last_write_time(path, gone) >= startOfWriting();
    return ::kill(process, 0) == 0 || errno != ESRCH;
}

[[noreturn]] static void refuse(const std::string& path, const char* deed, int reason = errno)
{
    throw Error(path + " can't be " + deed + ": " + std::generic_category().message(reason));
}

// Runs an operation of the standard library. Its errors are thrown again with the path and what should be done.
template <class F> static auto tried(const std::string& path, const char* deed, F&& operation)
{
    try {
        return operation();
    } catch (const fs::filesystem_error& error) {
        refuse(path, deed, error.code().value());
    }
}

struct OpenFile {
    OpenFile(const std::string& path, int flags) : handle(::open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    ~OpenFile()
    {
        if (handle >= 0)
            ::close(handle);
    }
    OpenFile(const OpenFile&) = delete;

    bool write(std::span<const uint8_t> bytes) const
    {
        while (!bytes.empty()) {
            ssize_t count = ::write(handle, bytes.data(), bytes.size());
            if (count < 0 && errno != EINTR)
                return false;
            bytes = bytes.subspan(size_t(std::max<ssize_t>(count, 0)));
        }
        return true;
    }

    int handle;
};

static std::vector<uint8_t> readFile(const std::string& path)
{
    OpenFile file(path, O_RDONLY);
    struct stat found{};
    if (file.handle < 0 || ::fstat(file.handle, &found) != 0)
        refuse(path, "read");
    if (S_ISDIR(found.st_mode))
        refuse(path, "read", EISDIR);
    // Read in pieces: a vector of the full size would be cleared first, and the file may have grown meanwhile. Files of
    // the system don't even report a size.
    std::vector<uint8_t> bytes;
    bytes.reserve(size_t(found.st_size));
    std::array<uint8_t, 16384> piece;
    for (;;) {
        ssize_t count = ::read(file.handle, piece.data(), piece.size());
        if (count == 0)
            return bytes;
        if (count < 0 && errno != EINTR)
            refuse(path, "read");
        bytes.insert(bytes.end(), piece.data(), piece.data() + std::max<ssize_t>(count, 0));
    }
}

// Only this user may read the folders, because they contain the ids by which the server recognises a guest.
static void makeFolders(const fs::path& folder)
{
    if (folder.empty() || fs::is_directory(folder))
        return;
    makeFolders(folder.parent_path());
    if (::mkdir(folder.c_str(), 0700) == 0)
        return;
    std::error_code reason(errno, std::generic_category());
    // Another thread may have created the folder meanwhile.
    if (!fs::is_directory(folder))
        throw fs::filesystem_error("mkdir", reason);
}

static void makeFolderOf(const std::string& path)
{
    tried(path, "written", [&] { makeFolders(fs::path(path).parent_path()); });
}

static void writeFile(const std::string& path, std::span<const uint8_t> bytes)
{
    makeFolderOf(path);
    std::string aside = unfinished(path);
    OpenFile file(aside, O_WRONLY | O_CREAT | O_TRUNC);
    if (file.handle < 0)
        refuse(path, "written");
    // Write to the disk before renaming. Otherwise, a power cut could leave an empty file in place of the old one.
    if (file.write(bytes) && ::fsync(file.handle) == 0 && ::rename(aside.c_str(), path.c_str()) == 0) {
        // The new name has to be written to the disk as well.
        ::fsync(OpenFile(fs::path(path).parent_path(), O_RDONLY).handle);
        return;
    }
    int reason = errno;
    ::unlink(aside.c_str());
    refuse(path, "written", reason);
}

// Moves `from` to `to`, and removes what was at `to` only afterwards. Returns 0 or the error number.
static int replaceBy(const std::string& from, const std::string& to)
{
    std::error_code none;
    std::string old = unfinished(to) + "old";
    bool isFolder = fs::is_directory(to, none);
    fs::remove_all(old, none);
    if (isFolder && ::rename(to.c_str(), old.c_str()) != 0)
        return errno;
    int reason = ::rename(from.c_str(), to.c_str()) == 0 ? 0 : errno;
    if (reason && isFolder)
        fs::rename(old, to, none);
    fs::remove_all(old, none);
    return reason;
}

// Checks that `from` can be moved or copied to `to`. Returns false if there is nothing to do.
static bool clearWay(const std::string& from, const std::string& to, bool overwrite, const char* deed)
{
    std::error_code none;
    if (!fs::exists(from, none))
        refuse(from, deed, ENOENT);
    if (fs::equivalent(from, to, none))
        return false;
    if (!overwrite && fs::exists(to, none))
        refuse(to, "replaced", EEXIST);
    auto inside = fs::weakly_canonical(to, none).lexically_relative(fs::weakly_canonical(from, none));
    if (!inside.empty() && *inside.begin() != "..")
        refuse(from, "moved or copied into itself", EINVAL);
    makeFolderOf(to);
    return true;
}

static void copyFile(const std::string& from, const std::string& to, bool overwrite)
{
    if (!clearWay(from, to, overwrite, "copied"))
        return;
    std::error_code none;
    std::string aside = unfinished(to);
    fs::remove_all(aside, none);
    try {
        tried(from, "copied", [&] { fs::copy(from, aside, fs::copy_options::recursive); });
        if (int reason = replaceBy(aside, to))
            refuse(to, "replaced", reason);
    } catch (const Error&) {
        fs::remove_all(aside, none);
        throw;
    }
}

static void moveFile(const std::string& from, const std::string& to, bool overwrite)
{
    if (!clearWay(from, to, overwrite, "moved"))
        return;
    int reason = replaceBy(from, to);
    if (reason == EXDEV) {
        copyFile(from, to, true);
        tried(from, "removed", [&] { fs::remove_all(from); });
    } else if (reason) {
        refuse(from, "moved", reason);
    }
}

// ---- The class File, on the main thread -----------------------------------------------------------------

Ref<File> File::application() { return make<File>(Directories::the().application); }
Ref<File> File::storage() { return make<File>(Directories::the().storage); }
Ref<File> File::cache() { return make<File>(Directories::the().cache); }
Ref<File> File::documents() { return make<File>(Directories::the().documents); }
Ref<File> File::user() { return make<File>(Directories::the().user); }

bool File::staysInside(const Text& path)
{
    std::string_view rest = path.view();
    bool hasDrive = rest.size() > 1 && rest[1] == ':';
    if (hasDrive || rest.starts_with('/') || rest.starts_with('\\') || rest.find('\0') != rest.npos)
        return false;
    while (!rest.empty()) {
        size_t end = std::min(rest.find_first_of("/\\"), rest.size());
        if (rest.substr(0, end) == "..")
            return false;
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    return true;
}

static std::string withoutEndingSlashes(const Text& path)
{
    std::string_view chars = path.view();
    while (chars.size() > 1 && chars.ends_with('/'))
        chars.remove_suffix(1);
    return std::string(chars);
}

Ref<File> File::resolve(Text path) const
{
    if (!staysInside(path))
        throw Error("\"" + path + "\" leads out of " + _path);
    std::string folder = withoutEndingSlashes(_path);
    return make<File>(folder + (folder == "/" ? "" : "/") + path.str());
}

Text File::name() const { return fs::path(withoutEndingSlashes(_path)).filename().string(); }

Text File::url() const
{
    // Don't escape the path: files of the program are known by plain names that start with "app:/".
    if (Directories::isThere()) {
        std::string application = withoutEndingSlashes(Directories::the().application) + "/";
        if (_path.startsWith(application))
            return Text("app:/") + _path.view().substr(application.size());
    }
    return "file://" + _path;
}

Ref<File> File::parent() const
{
    fs::path path = withoutEndingSlashes(_path);
    return path.has_relative_path() ? make<File>(path.parent_path().string()) : nullptr;
}

bool File::exists() const
{
    std::error_code none;
    return fs::exists(_path.str(), none);
}

bool File::isDirectory() const
{
    std::error_code none;
    return fs::is_directory(_path.str(), none);
}

double File::size() const
{
    return tried(_path.str(), "measured", [&] { return double(fs::file_size(_path.str())); });
}

double File::lastChangeTimeMs() const
{
    struct stat found{};
    if (::stat(_path.chars(), &found) != 0)
        return NaN;
    // The modification time would not do, as restoring a backup restores it too.
    return double(found.st_ctim.tv_sec) * 1000 + double(found.st_ctim.tv_nsec) / 1e6;
}

Ref<List<Ref<File>>> File::list() const
{
    std::vector<std::string> paths;
    tried(_path.str(), "listed", [&] {
        for (auto& entry : fs::directory_iterator(_path.str()))
            if (!isUnfinished(entry.path()))
                paths.push_back(entry.path().string());
    });
    std::sort(paths.begin(), paths.end());
    auto files = make<List<Ref<File>>>();
    for (auto& path : paths)
        files->push(make<File>(path));
    return files;
}

void File::createDirectory() const
{
    tried(_path.str(), "created", [&] { makeFolders(withoutEndingSlashes(_path)); });
}
void File::remove() const
{
    std::string path = withoutEndingSlashes(_path);
    std::error_code reason;
    // Others may create and delete files in the folder while it is being emptied, so try again.
    for (int i = 0; i < 100; ++i) {
        fs::remove_all(path, reason);
        if (reason != std::errc::no_such_file_or_directory && reason != std::errc::directory_not_empty)
            break;
    }
    if (reason && exists())
        refuse(path, "removed", reason.value());
}
void File::moveTo(Ref<File> target, bool overwrite) const
{
    moveFile(withoutEndingSlashes(_path), withoutEndingSlashes(target->_path), overwrite);
}
void File::copyTo(Ref<File> target, bool overwrite) const
{
    copyFile(withoutEndingSlashes(_path), withoutEndingSlashes(target->_path), overwrite);
}

Ref<File> File::aside(int number) const { return make<File>(unfinished(_path.str(), std::to_string(number))); }

void File::removeUnfinished() const
{
    std::error_code none;
    for (auto& entry : fs::directory_iterator(_path.str(), none))
        if (isUnfinished(entry.path()) && !isOfRunningProcess(entry.path()))
            fs::remove_all(entry.path(), none);
}

bool File::reserve() const
{
    makeFolderOf(_path.str());
    int handle = ::open(_path.chars(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (handle < 0)
        refuse(_path.str(), "written");
    // The system releases the lock when the process ends, even after a crash. Some disks don't support locks.
    if (::flock(handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK)
        return true;
    ::close(handle);
    return false;
}

Ref<Bytes> File::read() const { return make<Bytes>(readFile(_path.str())); }

Text File::readText() const
{
    auto bytes = readFile(_path.str());
    std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    return text.starts_with("\xEF\xBB\xBF") ? text.substr(3) : text;
}

static std::span<const uint8_t> bytesOf(const Text& text)
{
    return {reinterpret_cast<const uint8_t*>(text.chars()), text.view().size()};
}

void File::write(Ref<Bytes> bytes) const { writeFile(_path.str(), bytes->data); }
void File::writeText(Text text) const { writeFile(_path.str(), bytesOf(text)); }

void File::appendText(Text text) const
{
    makeFolderOf(_path.str());
    OpenFile file(_path.str(), O_WRONLY | O_CREAT | O_APPEND);
    if (file.handle < 0 || !file.write(bytesOf(text)))
        refuse(_path.str(), "written");
}

// ---- Asynchronous operations ------------------------------------------------------------------------------

Ref<FileWork> File::onWorker(std::function<std::vector<uint8_t>()> work)
{
    auto running = make<FileWork>();
    auto outcome = std::make_shared<FileWork::Outcome>();
    auto run = [work = std::move(work), outcome] {
        try {
            outcome->bytes = work();
        } catch (const std::exception& error) {
            outcome->failure = error.what();
        }
    };
    Worker::run(run, {running, [work = running, outcome] { work->end(*outcome); }});
    return running;
}

void FileWork::end(Outcome& outcome)
{
    if (_closed)
        return;
    _closed = true;
    if (!outcome.failure.empty()) {
        failed->dispatch(outcome.failure);
        return;
    }
    bytes = make<Bytes>(std::move(outcome.bytes));
    completed->dispatch();
}

Ref<FileWork> File::readLater() const
{
    return onWorker([path = _path.str()] { return readFile(path); });
}

Ref<FileWork> File::writeLater(Ref<Bytes> bytes, int offset) const
{
    if (offset < 0 || offset > bytes->size())
        throw RangeError("offset " + Text::of(offset) + " is outside of " + bytes->size() + " bytes");
    std::vector<uint8_t> copy(bytes->data.begin() + offset, bytes->data.end());
    return onWorker([path = _path.str(), copy = std::move(copy)] {
        writeFile(path, copy);
        return std::vector<uint8_t>();
    });
}

Ref<FileWork> File::moveLater(Ref<File> target, bool overwrite) const
{
    return onWorker([from = withoutEndingSlashes(_path), to = withoutEndingSlashes(target->_path), overwrite] {
        moveFile(from, to, overwrite);
        return std::vector<uint8_t>();
    });
}

Ref<FileWork> File::copyLater(Ref<File> target, bool overwrite) const
{
    return onWorker([from = withoutEndingSlashes(_path), to = withoutEndingSlashes(target->_path), overwrite] {
        copyFile(from, to, overwrite);
        return std::vector<uint8_t>();
    });
}
