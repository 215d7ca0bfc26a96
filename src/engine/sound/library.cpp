/*
 * Keeps a table of sounds by name, filled from the index of the shipped folder, and turns sound
 * files into samples. Effects are decoded whole to 16-bit mono by Recording::Load; tunes are
 * decoded bit by bit through a VorbisStream as they play. Either way the file is first read into
 * memory, so decoding itself touches no disk. One lock guards the table, while each recording
 * looks after itself by its atomic state. A file that can't be read or decoded is logged and stays
 * silent.
 */
#include "engine/sound/library.h"

#include <vorbis/vorbisfile.h>

#include <cmath>
#include <cstring>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/net/http.h"
#include "engine/storage/storage.h"

namespace engine {

namespace {

struct Library {
    std::mutex lock;  // bundles are read aside, and name sounds
    std::string folder;
    std::map<std::string, std::unique_ptr<SoundInfo>, std::less<>> sounds;
};
// Never destroyed: a file may still be read aside while the program ends.
Library& TheLibrary() {
    static Library& library = *new Library;
    return library;
}

// Entries are held by pointer and never removed, so a reference to one stays good while others are
// added. An unknown name gets an entry too, which a later index may fill.
SoundInfo& Entry(Library& library, const std::string& name) {
    auto& info = library.sounds[name];
    if (!info) {
        info = std::make_unique<SoundInfo>();
        info->name = name;
    }
    return *info;
}

void ReadIndex(Library& library) {
    const std::string folder = Files::Shipped("sounds");
    // A missing index leaves library.folder as it was, so the next call looks again. A broken one
    // is not parsed a second time, since the folder is noted before parsing.
    if (library.folder == folder) return;
    const auto text = Files::Read(folder + "/index.json");
    if (!text) return LogOnce(LogKind::warning, "There are no sounds in " + folder);
    library.folder = folder;
    try {
        const auto index = nlohmann::json::parse(*text);
        auto read = [&](const nlohmann::json& from) -> SoundInfo& {
            SoundInfo& info = Entry(library, from.at("name"));
            info.length = from.at("length");
            // Decibels to a factor: a level of -20 gives a tenth, no level gives 1.
            info.gain = std::pow(10.f, from.value("level", 0.f) / 20);
            return info;
        };
        for (auto& from : index.at("effects")) {
            SoundInfo& info = read(from);
            info.group = from.at("group");
            info.most = from.at("most");
            info.variants.clear();
            for (const std::string file : from.at("files")) info.variants.push_back(std::make_shared<Recording>(folder + "/" + file));
        }
        for (auto& from : index.at("tunes")) {
            SoundInfo& info = read(from);
            info.once = from.value("once", false);
            info.layers.clear();
            for (const std::string file : from.at("files")) info.layers.push_back(folder + "/" + file);
        }
    } catch (const nlohmann::json::exception& e) { LogError("The sounds' index can't be read: " + std::string(e.what())); }
}

// ---- Vorbis, from memory

class Vorbis {
public:
    // The callbacks hand vorbisfile this very object as its file, which is why it can't be copied.
    // They are used while it opens, so bytes must be filled by then.
    explicit Vorbis(std::string all) : bytes(std::move(all)) {
        const ov_callbacks calls{
            [](void* to, std::size_t size, std::size_t count, void* self) {
                auto* v = static_cast<Vorbis*>(self);
                const std::size_t got = std::min(size * count, v->bytes.size() - v->at);
                std::memcpy(to, v->bytes.data() + v->at, got);
                v->at += got;
                return got / size;
            },
            [](void* self, ogg_int64_t by, int from) {
                auto* v = static_cast<Vorbis*>(self);
                const ogg_int64_t to = by + (from == SEEK_CUR ? ogg_int64_t(v->at) : from == SEEK_END ? ogg_int64_t(v->bytes.size()) : 0);
                if (to < 0 || to > ogg_int64_t(v->bytes.size())) return -1;
                v->at = std::size_t(to);
                return 0;
            },
            nullptr, [](void* self) { return long(static_cast<Vorbis*>(self)->at); }};
        if (ov_open_callbacks(this, &file, nullptr, 0, calls) != 0) throw std::runtime_error("it is no Ogg Vorbis file");
        channels = ov_info(&file, -1)->channels;
        const long rate = ov_info(&file, -1)->rate;
        if (channels > 2 || rate != sound_rate) {
            // The destructor doesn't run when a constructor throws, so the decoder is freed here.
            ov_clear(&file);
            throw std::runtime_error("it has " + std::to_string(channels) + " channels and " + std::to_string(rate) + " samples a second");
        }
    }
    ~Vorbis() { ov_clear(&file); }
    Vorbis(const Vorbis&) = delete;

    // Answers how many frames pieces holds for each channel; 0 is the end, and errors other than a
    // hole count as the end too. The buffers belong to the decoder and last until the next read.
    long Read(float**& pieces, int most) {
        for (;;) {
            int section = 0;
            const long got = ov_read_float(&file, &pieces, most, &section);
            if (got != OV_HOLE) return std::max(got, 0l);  // a hole: some bytes are damaged, and skipped
        }
    }
    bool GoTo(double seconds) { return ov_pcm_seek(&file, ogg_int64_t(seconds * sound_rate)) == 0; }

    int channels = 0;

private:
    const std::string bytes;
    std::size_t at = 0;
    OggVorbis_File file;
};

std::string ReadOrThrow(const std::string& file) {
    auto bytes = Files::Read(file);
    if (!bytes) throw std::runtime_error("it can't be read");
    return std::move(*bytes);
}

std::vector<std::int16_t> DecodeVorbis(std::string bytes) {
    Vorbis vorbis(std::move(bytes));
    std::vector<std::int16_t> samples;
    float** pieces = nullptr;
    while (const long got = vorbis.Read(pieces, 4096))
        for (long i = 0; i < got; ++i) {
            // Two channels become their average. Decoded peaks can pass 1 and would wrap round in
            // 16 bits, so they are clamped first: 1.2 becomes 32767, not a negative number.
            const float x = vorbis.channels == 2 ? (pieces[0][i] + pieces[1][i]) / 2 : pieces[0][i];
            samples.push_back(std::int16_t(std::lround(Clamp(x, -1, 1) * 32767)));
        }
    return samples;
}

// The packer's own kind: 16 bits, mono.
std::vector<std::int16_t> DecodeWave(const std::string& bytes) {
    // Little-endian on every machine: the bytes 44 AC in hex give 0xAC44, which is 44100.
    auto number = [&](std::size_t at, int size) {
        std::uint32_t value = 0;
        for (int i = 0; i < size; ++i) value |= std::uint32_t(std::uint8_t(bytes[at + i])) << 8 * i;
        return value;
    };
    bool known = false;
    for (std::size_t at = 12; at + 8 <= bytes.size();) {
        const std::size_t size = number(at + 4, 4), begin = at + 8;
        // The size comes from the file, so it is held against what is left before anything is read
        // by it.
        if (size > bytes.size() - begin) break;
        if (bytes.compare(at, 4, "fmt ") == 0 && size >= 16)
            known = number(begin, 2) == 1 && number(begin + 2, 2) == 1 && number(begin + 4, 4) == sound_rate && number(begin + 14, 2) == 16;
        if (bytes.compare(at, 4, "data") == 0 && known) {
            std::vector<std::int16_t> samples(size / 2);
            for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = std::int16_t(number(begin + 2 * i, 2));
            return samples;
        }
        // Chunks are padded to an even length: one of 5 bytes moves on by 6.
        at = begin + size + size % 2;
    }
    throw std::runtime_error("it is no mono wave file with 16 bits and " + std::to_string(sound_rate) + " samples a second");
}

class VorbisStream : public Stream {
public:
    explicit VorbisStream(std::string bytes) : vorbis(std::move(bytes)) {}
    int Read(float* stereo, int frames, bool loops) override {
        int done = 0;
        for (bool rewound = false; done < frames;) {
            float** pieces = nullptr;
            const long got = vorbis.Read(pieces, frames - done);
            if (got == 0) {
                if (!loops || rewound || !vorbis.GoTo(0)) break;  // an empty one would turn for ever
                rewound = true;
                continue;
            }
            // Only two rewinds with nothing read between them end the loop, so a tune shorter than
            // the buffer can go round several times.
            rewound = false;
            for (long i = 0; i < got; ++i, ++done)
                for (int side = 0; side < 2; ++side) stereo[2 * done + side] = pieces[side % vorbis.channels][i];
        }
        return done;
    }
    void GoTo(double seconds) override { vorbis.GoTo(seconds); }

private:
    Vorbis vorbis;
};

}  // namespace

void Recording::Want() {
    // The task holds a share of the recording, which therefore can't vanish while it is read.
    // Several calls may queue tasks before the first one starts; Load lets one through.
    if (state == untouched) RunAside([self = shared_from_this()] { self->Load(); });
}

void Recording::Load() {
    State is = untouched;
    // The exchange lets one caller in. Any other returns at once, even while the first still
    // reads.
    if (!state.compare_exchange_strong(is, loading)) return;
    try {
        std::string bytes = ReadOrThrow(file);
        samples = bytes.starts_with("RIFF") ? DecodeWave(bytes) : DecodeVorbis(std::move(bytes));
    } catch (const std::exception& e) { LogError("The sound " + file + " stays silent: " + e.what()); }
    // Set last, and after a failure too: from here on Samples shows the vector to other threads,
    // and an empty one lets a voice end instead of waiting.
    state = ready;
}

const SoundInfo& FindSound(const std::string& name) {
    Library& library = TheLibrary();
    const std::lock_guard hold(library.lock);
    ReadIndex(library);
    return Entry(library, name);
}

std::vector<std::shared_ptr<Recording>> AllRecordings() {
    Library& library = TheLibrary();
    const std::lock_guard hold(library.lock);
    ReadIndex(library);
    // Shares are copied out, so the caller can read files without holding the lock.
    std::vector<std::shared_ptr<Recording>> all;
    for (auto& [name, info] : library.sounds) all.insert(all.end(), info->variants.begin(), info->variants.end());
    return all;
}

std::unique_ptr<Stream> Stream::Open(const std::string& file) {
    try {
        return std::make_unique<VorbisStream>(ReadOrThrow(file));
    } catch (const std::exception& e) {
        LogError("The tune " + file + " stays silent: " + e.what());
        return nullptr;
    }
}

}  // namespace engine
