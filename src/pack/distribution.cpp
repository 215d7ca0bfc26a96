/*
 * Writes the files that stand beside the game's bundles. Channel records are read from YAML, each
 * offered to one collection shared by all of them, and saved as two files for a build, with
 * mistakes caught file by file. Drawings are sorted by name: those for the server become pictures
 * or videos at once, and the rest go back to the caller.
 */
#include "pack/distribution.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "game/foundation/content/build_settings.h"
#include "game/sdk/sdk_config.h"
#include "pack/files.h"
#include "pack/picture.h"
#include "pack/video.h"

namespace {

constexpr int picture_zoom = 4, video_rate = 12;

template <class Record>
Record ReadRecord(const std::string& content, const std::string& file, const std::function<void(const Record&)>& check = {}) {
    // Errors in converting or checking the record are raised again through the node, so that they
    // tell the file. Fail must not return, as nothing is answered after it.
    const Node node = ReadYaml(content + '/' + file, file);
    try {
        const Record record = FromData<Record>(node.ToData());
        if (check) check(record);
        return record;
    } catch (const std::runtime_error& error) { node.Fail(error.what()); }
}

// The lamplighter's four notes, on small bells.
synth::Samples Jingle(double seconds) {
    synth::Samples samples(std::size_t(seconds * synth::rate));
    // The notes begin at .2, .7, 1.2 and 1.7 seconds, and each rings on to the end under the later
    // ones. In a shorter video the notes that would begin after its end are left out.
    for (double begins = .2; const double hz : {440., 587.33, 698.46, 659.26}) {
        for (std::size_t i = std::size_t(begins * synth::rate); i < samples.size(); ++i) {
            const double age = double(i) / synth::rate - begins;
            samples[i] += float(.12 * std::sin(2 * pi * hz * age) * std::exp(-3 * age));
        }
        begins += .5;
    }
    return samples;
}

}  // namespace

void PackChannels(const std::string& content, const std::string& out, Mistakes& mistakes) {
    const std::vector<std::string> files = FilesIn(content + "/channels", ".yaml");
    // The settings are loaded before any path is asked for or config saved below.
    if (!files.empty()) BuildSettings::Load(out + "/settings.json");
    AllSdkConfigs all;
    for (const std::string& file : files)
        mistakes.Catch([&] {
            using Manager = SdkConfigManager_RunTime;
            const std::string build = file.substr(0, file.rfind('.'));
            // The project's record is shared by the builds and is no build itself.
            if (build == "project") return;
            const SdkConfig config = ReadRecord<SdkConfig>(content, "channels/" + file, [&](const SdkConfig& read) { all.Add(read); });
            WriteFile(Manager::FilePath(build), Manager::SaveConfig(config));
            WriteFile(Manager::ProjectFilePath(build),
                      Manager::SaveProjectConfig(ReadRecord<ProjectConfig>(content, "channels/project.yaml")));
        });
}

art::Sprites PackServerDrawings(const art::Sprites& sprites, const std::string& out) {
    art::Sprites others;
    for (const auto& [name, frames] : sprites) {
        if (!name.starts_with("server/"))
            others.emplace_back(name, frames);
        else if (name.ends_with(".mp4"))
            WriteFile(out + '/' + name, EncodeVideo(frames, video_rate, Jingle(double(frames.size()) / video_rate)));
        else {
            // Only the first frame counts for a picture: one of 32 by 16 becomes 128 by 64.
            Picture picture(frames[0].w * picture_zoom, frames[0].h * picture_zoom);
            picture.Draw(frames[0], 0, 0, picture_zoom);
            WriteFile(out + '/' + name, picture.Png());
        }
    }
    return others;
}
