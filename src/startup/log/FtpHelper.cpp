#include "startup/log/FtpHelper.h"

#include <curl/curl.h>
#include <fmt/format.h>
#include <lzma.h>
#include <zlib.h>

#include <filesystem>
#include <fstream>

#include "engine/Format.h"
#include "engine/system/Application.h"
#include "engine/system/File.h"
#include "startup/basics/TimeHelper.h"
#include "startup/log/LogFile.h"
#include "startup/log/Logger.h"

namespace fs = std::filesystem;

namespace {

std::string ReadWhole(const std::string& path) {
    auto bytes = engine::ReadFile(path);
    if (!bytes) throw std::runtime_error("cannot read " + path);
    return std::move(*bytes);
}

// Makes a character's name safe as a folder's name: a player chose it, and it must not lead anywhere else.
std::string FolderName(const std::string& characterName) {
    std::string name = characterName;
    for (char& letter : name)
        if (static_cast<unsigned char>(letter) < ' ' || letter == 0x7F || letter == '/' || letter == '\\') letter = '_';
    if (name.starts_with('.')) name[0] = '_';
    return name.empty() ? "0000" : name;
}

std::string Encoded(std::string_view path) {
    std::string encoded;
    for (const char letter : path) {
        if (std::isalnum(static_cast<unsigned char>(letter)) ||
            std::string_view("-._~/").find(letter) != std::string_view::npos)
            encoded += letter;
        else
            encoded += fmt::format("%{:02X}", static_cast<unsigned char>(letter));
    }
    return encoded;
}

}  // namespace

// A connection for one request to the server.
class FtpHelper::Connection {
public:
    Connection(const FtpHelper& owner, const std::string& url) : mHandle(curl_easy_init(), &curl_easy_cleanup) {
        Set(CURLOPT_URL, url.c_str());
        Set(CURLOPT_PROTOCOLS_STR, "ftp");
        Set(CURLOPT_USERNAME, owner.mUsername.c_str());
        Set(CURLOPT_PASSWORD, owner.mPassword.c_str());
        Set(CURLOPT_USE_SSL, static_cast<long>(owner.mOptions.enableSsl ? CURLUSESSL_ALL : CURLUSESSL_TRY));
        Set(CURLOPT_TRANSFERTEXT, owner.mOptions.useBinary ? 0L : 1L);
        if (!owner.mOptions.usePassive) Set(CURLOPT_FTPPORT, "-");
        if (!owner.mOptions.proxy.empty()) Set(CURLOPT_PROXY, owner.mOptions.proxy.c_str());
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_CONNECTTIMEOUT, 30L);
        Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        Set(CURLOPT_LOW_SPEED_TIME, 60L);
        Set(CURLOPT_NOPROGRESS, 0L);
        Set(CURLOPT_XFERINFODATA, &owner.mEnding);
        Set(CURLOPT_XFERINFOFUNCTION, &Ending);
    }
    template <class T>
    void Set(CURLoption option, T value) {
        curl_easy_setopt(mHandle.get(), option, value);
    }
    bool Run() {
        const CURLcode result = curl_easy_perform(mHandle.get());
        if (result != CURLE_OK) Logger::LogWarningFormat("ftp: {0}", curl_easy_strerror(result));
        return result == CURLE_OK;
    }

private:
    static int Ending(void* ending, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
        return *static_cast<const std::atomic<bool>*>(ending) ? 1 : 0;
    }
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> mHandle;
};

FtpHelper::FtpHelper(std::string host, std::string username, std::string password, Options options)
    : mHost(std::move(host)),
      mUsername(std::move(username)),
      mPassword(std::move(password)),
      mOptions(std::move(options)) {
    constexpr std::string_view scheme = "ftp://";
    const bool named =
        std::equal(scheme.begin(), scheme.end(), mHost.begin(), mHost.begin() + std::min(scheme.size(), mHost.size()),
                   [](char a, char b) { return a == std::tolower(static_cast<unsigned char>(b)); });
    if (!named) mHost.insert(0, scheme);
}

FtpHelper::~FtpHelper() {
    Logger::RemoveLogger(mLog);
    mEnding = true;
    if (mSender.joinable()) mSender.join();
}

void FtpHelper::SetRemotePath(std::string_view path) {
    while (path.starts_with('/')) path.remove_prefix(1);
    while (path.ends_with('/')) path.remove_suffix(1);
    mRemotePath = path.empty() ? "/" : "/" + std::string(path) + "/";
}

std::string FtpHelper::UrlCombine(std::string_view file) const {
    std::string host = mHost;
    while (host.ends_with('/')) host.pop_back();
    return host + Encoded(mRemotePath) + Encoded(file);
}

void FtpHelper::Attach() {
    if (mLog) return;
    mFolder = engine::Application::TemporaryCachePath();
    mLog = std::make_shared<LogFile>(mFolder + "/log.txt");
    Logger::AddLogger(mLog);
}

void FtpHelper::Upload(const std::string& characterName) {
    if (!mLog || mSending.exchange(true)) return;
    if (mSender.joinable()) mSender.join();
    const std::string folder = FolderName(characterName);
    const DateTime now = DateTime::Now();
    const std::string file = engine::Format("{0}/{1}{2}{3}{4}{5}{6}.zip", folder, now.Year(), now.Month(), now.Day(),
                                            now.Hour(), now.Minute(), now.Second());
    mSender = std::thread([this, folder, file] {
        try {
            SendLog(folder, file);
        } catch (const std::exception& error) {
            Logger::LogWarningFormat("the log was not sent: {0}", error.what());
        }
        mSending = false;
    });
}

void FtpHelper::SendLog(const std::string& folder, const std::string& remoteFile) {
    // What is logged from here on goes into a new file and waits for the next upload.
    const std::string unsent = mFolder + "/log.unsent.txt", packed = unsent + ".zip";
    if (!mLog->MoveTo(unsent)) return;
    FtpMakeDir(folder);  // fails when the folder exists, which does no harm
    CompressFileLZMA(unsent, packed);
    const bool sent = Upload(packed, remoteFile);
    fs::remove(packed);
    if (sent) fs::remove(unsent);
}

bool FtpHelper::Upload(const std::string& localFile, const std::string& remoteFile) {
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(localFile.c_str(), "rb"), &std::fclose);
    if (!file) return false;
    Connection connection(*this, UrlCombine(remoteFile));
    connection.Set(CURLOPT_UPLOAD, 1L);
    connection.Set(CURLOPT_READDATA, file.get());
    return connection.Run();
}

bool FtpHelper::Download(const std::string& remoteFile, const std::string& localFile) {
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(localFile.c_str(), "ab"), &std::fclose);
    if (!file) return false;
    Connection connection(*this, UrlCombine(remoteFile));
    connection.Set(CURLOPT_RESUME_FROM_LARGE, static_cast<curl_off_t>(fs::file_size(localFile)));
    connection.Set(CURLOPT_WRITEDATA, file.get());
    return connection.Run() && std::fflush(file.get()) == 0;
}

bool FtpHelper::FtpMakeDir(const std::string& folder) {
    // The server looks for the new folder's name below the folder where a login begins, as for all names in addresses.
    Connection connection(*this, mHost + "/");
    const std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> commands(
        curl_slist_append(nullptr, ("MKD " + mRemotePath.substr(1) + folder).c_str()), &curl_slist_free_all);
    connection.Set(CURLOPT_NOBODY, 1L);
    connection.Set(CURLOPT_QUOTE, commands.get());
    return connection.Run();
}

void FtpHelper::CompressFile(const std::string& source, const std::string& destination) {
    const std::string bytes = ReadWhole(source);
    const gzFile file = gzopen(destination.c_str(), "wb");
    const bool written = file && (bytes.empty() || gzfwrite(bytes.data(), bytes.size(), 1, file) == 1);
    if (!file || gzclose(file) != Z_OK || !written) throw std::runtime_error("cannot write " + destination);
}

void FtpHelper::CompressFileLZMA(const std::string& source, const std::string& destination) {
    const std::string bytes = ReadWhole(source);
    lzma_options_lzma options{};
    lzma_lzma_preset(&options, LZMA_PRESET_DEFAULT);
    options.ext_size_low = static_cast<uint32_t>(bytes.size());
    options.ext_size_high = static_cast<uint32_t>(uint64_t{bytes.size()} >> 32);
    const std::array<lzma_filter, 2> filters{{{LZMA_FILTER_LZMA1EXT, &options}, {LZMA_VLI_UNKNOWN, nullptr}}};

    std::string packed(13 + lzma_stream_buffer_bound(bytes.size()), '\0');
    auto* out = reinterpret_cast<uint8_t*>(packed.data());
    size_t end = 13;
    const lzma_filter properties{LZMA_FILTER_LZMA1, &options};
    if (lzma_properties_encode(&properties, out) != LZMA_OK ||
        lzma_raw_buffer_encode(filters.data(), nullptr, reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size(),
                               out, &end, packed.size()) != LZMA_OK)
        throw std::runtime_error("cannot compress " + source);
    for (size_t i = 0; i < 8; ++i) out[5 + i] = static_cast<uint8_t>(uint64_t{bytes.size()} >> 8 * i);
    engine::WriteFile(destination, {packed.data(), end});
}
