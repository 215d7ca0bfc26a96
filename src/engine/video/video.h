#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

// A short film in memory: Ogg Theora, perhaps with Vorbis sound. It is known by its content, never by a name.
class Video {
public:
    static std::unique_ptr<Video> Read(const std::string& bytes);  // none if it is of another format, or cut short
    virtual ~Video() = default;

    int width = 0, height = 0, frames = 0;
    double rate = 0;                  // frames a second
    std::vector<std::int16_t> sound;  // mono, at the mixer's rate

    virtual bool NextFrame(std::vector<std::uint8_t>* rgba) = 0;  // false at the end; without `rgba` it only moves on
};

}  // namespace engine
