#include "platform/http/curl/CurlHttp.h"

#include "platform/data/Uri.h"
#include "platform/loop/Loop.h"

#include <curl/curl.h>
#include <thread>

constexpr int kMostRedirects = 20;
constexpr size_t kMostBytes = 256 << 20;
// Limit for the answers to forms, which go to the game server. Its longest answers are much shorter, and reading an
// answer takes many times its size in memory.
constexpr size_t kMostBytesOfForm = 32 << 20;
// Progress events are sent at most this often, not for every packet.
constexpr auto kBetweenProgress = std::chrono::milliseconds(50);

// What the network thread reports to the main thread.
struct TransferNews {
    double loaded = 0, total = 0;
    bool over = false;
    int status = 0;
    std::string failure;
    std::vector<uint8_t> answer;
};

class CurlLoad final : public HttpLoad {
public:
    explicit CurlLoad(unsigned id) : _id(id) {}
    void close() override;
    void hear(TransferNews& news);

    void visitReferences(ReferenceVisitor& visitor) override { HttpLoad::visitReferences(visitor); }

private:
    unsigned _id;
    bool _closed = false;
    double _told = 0;
};

// One HTTP exchange, as the network thread handles it.
struct Exchange {
    unsigned id;
    std::string url, authorities;
    bool isPost;
    std::string form;
    size_t mostBytes = kMostBytes;

    CURL* handle = nullptr;
    char trouble[CURL_ERROR_SIZE] = "";
    int redirects = 0;
    std::chrono::steady_clock::time_point toldAt;
    TransferNews news;

    void start(CURLM* all);
    // Returns the address that the server redirects to, or "" if it doesn't.
    std::string nextUrl();
    bool take(const char* bytes, size_t count);
    std::string failureOf(CURLcode result) const;
};

class Network {
public:
    unsigned open(std::unique_ptr<Exchange> exchange);
    void close(unsigned id);
    void tell(unsigned id, TransferNews news);
    void end();

    // Only the main thread may use these, because they are objects.
    std::unordered_map<unsigned, Ref<CurlLoad>> loads;

private:
    void run();
    // Returns false when the thread should end.
    bool takeOrders();
    void finish(CURL* handle, CURLcode result);
    void drop(unsigned id);

    std::mutex _lock;
    std::vector<std::unique_ptr<Exchange>> _opened;
    std::vector<unsigned> _closed;
    bool _ending = false;

    unsigned _lastId = 0;
    std::unordered_map<unsigned, std::unique_ptr<Exchange>> _running;
    CURLM* _all = (curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init());
    std::thread _thread{[this] { run(); }};
};

static Network& network()
{
    static auto& network = *new Network;
    // Registered after the library was initialised, so that the thread ends before the library is shut down.
    static const int atEnd = std::atexit([] { ::network().end(); });
    (void)atEnd;
    return network;
}

// ---- On the network thread: these functions use no objects ------------------------------------------------

void Exchange::start(CURLM* all)
{
    handle = curl_easy_init();
    auto set = [this](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_URL, url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_ACCEPT_ENCODING, ""); // Accept every compression that the library supports.
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_ERRORBUFFER, trouble);
    if (!authorities.empty())
        set(CURLOPT_CAINFO, authorities.c_str());
    if (isPost) {
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(form.size()));
        set(CURLOPT_POSTFIELDS, form.data());
    }
    set(CURLOPT_WRITEDATA, this);
    set(
        CURLOPT_WRITEFUNCTION, +[](char* bytes, size_t, size_t count, void* self) {
            return static_cast<Exchange*>(self)->take(bytes, count) ? count : 0;
        });
    curl_multi_add_handle(all, handle);
}

static int statusOf(CURL* handle)
{
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    return int(status);
}

bool Exchange::take(const char* bytes, size_t count)
{
    if (news.answer.size() + count > mostBytes) {
        news.failure = "the answer has more than " + std::to_string(mostBytes >> 20) + " MB";
        return false;
    }
    news.answer.insert(news.answer.end(), bytes, bytes + count);

    curl_off_t loaded = 0, total = 0;
    curl_easy_getinfo(handle, CURLINFO_SIZE_DOWNLOAD_T, &loaded);
    curl_easy_getinfo(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &total);
    news.loaded = double(loaded);
    news.total = double(std::max<curl_off_t>(total, 0));
    auto now = std::chrono::steady_clock::now();
    if (statusOf(handle) / 100 == 2 && now - toldAt >= kBetweenProgress) {
        toldAt = now;
        network().tell(id, {news.loaded, news.total});
    }
    return true;
}

std::string Exchange::nextUrl()
{
    char* next = nullptr;
    curl_easy_getinfo(handle, CURLINFO_REDIRECT_URL, &next);
    if (!next)
        return "";
    if (++redirects > kMostRedirects) {
        news.failure = "too many redirects";
        return "";
    }
    if (url.starts_with("https:") && !std::string_view(next).starts_with("https:")) {
        news.failure = "redirected from https to an unencrypted address";
        return "";
    }
    // Higher codes than 303 ask to repeat the request with the same method.
    if (int status = statusOf(handle); status <= 303)
        isPost = false;
    return next;
}

std::string Exchange::failureOf(CURLcode result) const
{
    std::string reason = news.failure;
    if (reason.empty() && result != CURLE_OK)
        reason = *trouble ? trouble : curl_easy_strerror(result);
    if (reason.empty() && news.status >= 400)
        reason = "status " + std::to_string(news.status);
    // Leave out the query, which may contain secrets.
    return reason.empty() ? "" : reason + " (" + url.substr(0, url.find('?')) + ")";
}

void Network::run()
{
    while (takeOrders()) {
        int running = 0;
        curl_multi_perform(_all, &running);
        int waiting = 0;
        while (CURLMsg* message = curl_multi_info_read(_all, &waiting))
            if (message->msg == CURLMSG_DONE)
                finish(message->easy_handle, message->data.result);
        curl_multi_poll(_all, nullptr, 0, 10000, nullptr);
    }
}

bool Network::takeOrders()
{
    std::unique_lock held(_lock);
    auto opened = std::exchange(_opened, {});
    auto closed = std::exchange(_closed, {});
    if (_ending)
        return false;
    held.unlock();
    for (auto& exchange : opened) {
        exchange->start(_all);
        _running[exchange->id] = std::move(exchange);
    }
    for (unsigned id : closed)
        drop(id);
    return true;
}

void Network::drop(unsigned id)
{
    auto exchange = _running.extract(id);
    if (!exchange)
        return;
    curl_multi_remove_handle(_all, exchange.mapped()->handle);
    curl_easy_cleanup(exchange.mapped()->handle);
}

void Network::finish(CURL* handle, CURLcode result)
{
    Exchange* exchange = nullptr;
    curl_easy_getinfo(handle, CURLINFO_PRIVATE, &exchange);
    if (std::string next = result == CURLE_OK ? exchange->nextUrl() : ""; !next.empty()) {
        curl_multi_remove_handle(_all, handle);
        curl_easy_cleanup(handle);
        exchange->url = next;
        exchange->news = {};
        exchange->start(_all);
        return;
    }
    exchange->news.over = true;
    exchange->news.status = statusOf(handle);
    exchange->news.failure = exchange->failureOf(result);
    tell(exchange->id, std::move(exchange->news));
    drop(exchange->id);
}

void Network::tell(unsigned id, TransferNews news)
{
    auto told = std::make_shared<TransferNews>(std::move(news));
    Loop::the().laterFromThread([this, id, told] {
        if (auto load = loads.find(id); load != loads.end())
            Ref(load->second)->hear(*told);
    });
}

// ---- On the main thread -----------------------------------------------------------------------------------

unsigned Network::open(std::unique_ptr<Exchange> exchange)
{
    unsigned id = exchange->id = ++_lastId;
    {
        std::lock_guard held(_lock);
        _opened.push_back(std::move(exchange));
    }
    curl_multi_wakeup(_all);
    return id;
}

void Network::close(unsigned id)
{
    if (loads.erase(id) == 0)
        return;
    {
        std::lock_guard held(_lock);
        _closed.push_back(id);
    }
    curl_multi_wakeup(_all);
}

void Network::end()
{
    {
        std::lock_guard held(_lock);
        _ending = true;
    }
    curl_multi_wakeup(_all);
    _thread.join();
}

void CurlLoad::close()
{
    _closed = true;
    network().close(_id);
}

void CurlLoad::hear(TransferNews& news)
{
    if (news.failure.empty() && news.loaded > _told) {
        _told = news.loaded;
        progressed->dispatch(news.loaded, news.total);
    }
    if (!news.over || _closed)
        return;
    if (news.status > 0)
        statusReceived->dispatch(news.status);
    if (_closed)
        return;
    close();
    if (!news.failure.empty()) {
        failed->dispatch(news.failure);
        return;
    }
    answer = make<Bytes>(std::move(news.answer));
    completed->dispatch();
}

static Ref<HttpLoad> load(Exchange exchange)
{
    unsigned id = network().open(std::make_unique<Exchange>(std::move(exchange)));
    auto load = make<CurlLoad>(id);
    network().loads[id] = load;
    return load;
}

Ref<HttpLoad> CurlHttp::get(Text url)
{
    return load({.url = url.str(), .authorities = std::string(_authorities.orEmpty())});
}

Ref<HttpLoad> CurlHttp::post(Text url, Ref<Map<Text, Text>> fields)
{
    std::string form;
    for (auto [name, value] : fields)
        form += (form.empty() ? "" : "&") + encodeUriComponent(name).str() + "=" + encodeUriComponent(value).str();
    return load({.url = url.str(),
        .authorities = std::string(_authorities.orEmpty()),
        .isPost = true,
        .form = form,
        .mostBytes = kMostBytesOfForm});
}
