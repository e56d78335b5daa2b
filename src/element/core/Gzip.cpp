#include "element/core/Gzip.h"

#include <zlib.h>

namespace ElementFramework {

namespace {

constexpr int kGzip = 15 + 16;  // the largest window, with the stream's head and end

// Runs a coder over all of the input.
template <class Code>
std::string Run(z_stream& stream, std::string_view input, size_t most, Code code) {
    constexpr size_t kStep = 64 * 1024;
    std::string output;
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(input.data()));
    stream.avail_in = static_cast<uInt>(input.size());
    for (int state = Z_OK; state != Z_STREAM_END;) {
        if (output.size() > most) throw std::runtime_error("the file holds too much");
        const size_t before = output.size();
        output.resize(before + kStep);
        stream.next_out = reinterpret_cast<Bytef*>(output.data() + before);
        stream.avail_out = kStep;
        state = code(&stream);
        output.resize(output.size() - stream.avail_out);
        if (state != Z_OK && state != Z_STREAM_END) throw std::runtime_error("the file is damaged");
    }
    return output;
}

}  // namespace

std::string Gzip(std::string_view text) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, kGzip, 9, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::runtime_error("no memory to compress with");
    const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, deflateEnd);
    return Run(stream, text, std::string::npos - 1, [](z_stream* at) { return deflate(at, Z_FINISH); });
}

std::string Gunzip(std::string_view bytes, size_t most) {
    z_stream stream{};
    if (inflateInit2(&stream, kGzip) != Z_OK) throw std::runtime_error("no memory to decompress with");
    const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);
    return Run(stream, bytes, most, [](z_stream* at) { return inflate(at, Z_NO_FLUSH); });
}

}  // namespace ElementFramework
