/*
 * Turns the texts of effects and tunes into sound files and an index.json, and renders anew just
 * what has changed. Jobs are first collected in order, each with a fingerprint of all the text it
 * depends on; then they run in parallel, and each either takes its length from the old index or
 * renders and writes its files. The index is written after all of them, since it needs their
 * lengths. A second entrance, Hear, writes no files: it renders what fits a name and answers with
 * measurements.
 */
#include "pack/sounds.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <sstream>

#include "pack/files.h"
#include "pack/parallel.h"
#include "pack/sound/encode.h"
#include "pack/text/node.h"

using engine::Data;

namespace {

// Each sound's line, with the lines that it is like, and what its group says.
std::map<std::string, std::string> Recipes(const std::vector<std::string>& files) {
    std::map<std::string, std::string> recipes, groups;
    std::string text;
    // The added line break keeps the last line of one file from running into the first of the
    // next.
    for (const std::string& file : files) text += ReadFile(file) + '\n';
    std::istringstream lines(text);
    std::string group;
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string name, like, base;
        words >> name >> like >> base;
        if (name.empty() || name[0] == '#') continue;
        if (name[0] == '[')
            group = groups[name] += line;
        else
            recipes[name] = group + line + (like == "like" ? recipes[base] : "");
    }
    return recipes;
}

// sounds/effects.txt, then the files of sounds/effects/ in the order of their names.
std::vector<std::string> EffectFiles(const std::string& content) {
    std::vector<std::string> files;
    for (const std::string& file : FilesIn(content + "/sounds", ".txt"))
        if (file == "effects.txt" || file.starts_with("effects/")) files.push_back(content + "/sounds/" + file);
    return files;
}

// The entry is filled in two steps: all but the final length when the job is made, the length once
// it has run.
struct Job {
    Data entry;                      // for the index, with its "made"
    std::function<double()> render;  // answers the length
};

}  // namespace

std::set<std::string> PackSounds(const std::string& content, const std::string& out, Mistakes& mistakes) {
    const std::string index_file = out + "/sounds/index.json", folder = out + "/sounds/";
    std::map<std::string, Data> before;
    if (std::filesystem::exists(index_file)) {
        // Parsing without exceptions gives a value that is no object if the file is broken. Then
        // nothing is known from before, and everything is rendered.
        const Data old = Data::parse(ReadFile(index_file), nullptr, false);
        if (old.is_object())
            for (const char* kind : {"effects", "tunes"})
                for (const Data& entry : old.value(kind, Data::array())) before[entry.value("made", "")] = entry;
    }

    // What the texts get wrong comes with its file and line already.
    const auto tell = [&](const std::string& wrong) {
        std::istringstream lines(wrong);
        for (std::string line; std::getline(lines, line);) {
            // Shortens paths to begin at "sounds/", also in the middle of a sentence. Paths of
            // tunes are cut below, where they begin the line.
            for (std::size_t at; (at = line.find(content + "/sounds/")) != line.npos;) line.erase(at, content.size() + 1);
            mistakes.Add(line.starts_with(content + '/') ? line.substr(content.size() + 1) : line);
        }
    };
    const auto read = [&](const std::vector<std::string>& files) {
        synth::Sounds sounds = synth::read_sounds(files);
        tell(sounds.wrong);
        return std::move(sounds.right);
    };
    const std::vector<std::string> effect_files = EffectFiles(content);
    const std::string band_file = content + "/sounds/band.txt";
    const std::vector<synth::Sound> effects = read(effect_files);
    const std::vector<synth::Sound> band = std::filesystem::exists(band_file) ? read({band_file}) : std::vector<synth::Sound>();
    // A change in the synthesiser makes everything sound anew.
    const std::string voice = synthesiser_fingerprint, players = band.empty() ? "" : ReadFile(band_file);

    std::vector<Job> jobs;
    const auto add = [&](Data entry, const std::string& recipe, std::function<double()> render) {
        entry["made"] = Fingerprint(voice + recipe);
        jobs.push_back({entry, std::move(render)});
    };
    // The tunes come first: they take longest.
    for (const std::string& file : FilesIn(content + "/tunes", ".txt")) {
        // Without a band no tune can be read, so none is tried.
        if (band.empty()) break;
        try {
            const std::string path = content + "/tunes/" + file, name = std::filesystem::path(file).stem().string();
            const synth::Tune tune = synth::read_tune(path, band);
            const bool fights = std::any_of(tune.parts.begin(), tune.parts.end(), [](const auto& part) { return part.fight; });
            Data files = Data::array({name + ".ogg"});
            if (fights) files.push_back(name + "_fight.ogg");
            // The job runs after this loop has moved on, so it takes copies of the tune and the
            // names. The whole band file is part of the recipe: a change to one instrument renders
            // all tunes again.
            add({{"name", name}, {"length", tune.length}, {"once", tune.once}, {"files", files}}, players + ReadFile(path), [=] {
                const auto layers = synth::play(tune);
                // There are as many names as layers, because play() adds its second layer under
                // the same condition as the second name here.
                for (std::size_t i = 0; i < layers.size(); ++i)
                    WriteFile(folder + files[i].get<std::string>(), synth::Ogg(layers[i], !tune.once));
                return double(layers[0].left.size()) / synth::rate;
            });
        } catch (const std::runtime_error& e) { tell(e.what()); }
    }
    const std::size_t tunes = jobs.size();
    const auto recipes = Recipes(effect_files);
    for (const synth::Sound& e : effects) {
        Data files = Data::array();
        // The first take has no number: three takes of "hit" are hit.wav, hit.2.wav and hit.3.wav.
        for (int take = 0; take < e.takes; ++take) files.push_back(e.name + (take ? '.' + std::to_string(take + 1) : "") + ".wav");
        add({{"name", e.name}, {"group", e.group}, {"most", int(e.most)}, {"length", 0}, {"files", files}}, recipes.at(e.name), [=] {
            double length = 0;
            for (int take = 0; take < e.takes; ++take) {
                const synth::Samples samples = synth::play(e, take);
                if (!take) length = double(samples.size()) / synth::rate;
                WriteFile(folder + files[take].get<std::string>(), synth::Wav(samples));
            }
            return length;
        });
    }

    // An entry is reused only if its names match too, because a tune's fingerprint doesn't contain
    // its name: a renamed tune has the old one but needs new files. A file that was deleted also
    // brings its job back. Each job fills just its own entry, so they need no order.
    Parallel(jobs.size(), [&](std::size_t i) {
        Data& entry = jobs[i].entry;
        const auto old = before.find(entry["made"].get<std::string>());
        const bool there = old != before.end() && old->second["files"] == entry["files"] &&
                           std::all_of(entry["files"].begin(), entry["files"].end(),
                                       [&](const Data& file) { return std::filesystem::exists(folder + file.get<std::string>()); });
        entry["length"] = there ? old->second["length"].get<double>() : jobs[i].render();
    });
    Data index = {{"effects", Data::array()}, {"tunes", Data::array()}};
    // Tunes were added first, so their count divides the jobs into the two lists.
    for (std::size_t i = 0; i < jobs.size(); ++i) index[i < tunes ? "tunes" : "effects"].push_back(jobs[i].entry);
    WriteFile(index_file, index.dump(1));

    std::set<std::string> names;
    for (const Job& job : jobs) names.insert(job.entry["name"].get<std::string>());
    return names;
}

static std::string Measured(const std::string& name, const synth::Samples& samples) {
    // A peak of 1 is 0 dB. Silence has no logarithm to show and comes out as minus infinity.
    float peak = 0;
    for (const float x : samples) peak = std::max(peak, std::abs(x));
    char text[160];
    std::snprintf(text, sizeof text, "%-18s%6.2f s   peak %5.1f dB   loud %5.1f dB\n", name.c_str(), double(samples.size()) / synth::rate,
                  20 * std::log10(peak), synth::loudness(samples));
    return text;
}

// Whoever fights hears it in every bar, also where the calm layer is loudest.
static std::string FightAdds(const synth::Tune& tune, const std::vector<synth::Stereo>& layers) {
    const synth::Samples &calm = layers[0].left, &fight = layers[1].left;
    double least = 1e9, sum = 0;
    std::size_t where = 0;
    for (std::size_t bar = 0; bar < tune.bars.size(); ++bar) {
        const auto begin = std::size_t(tune.bars[bar] * synth::rate);
        // The last bar has no next one to end it and goes on to the end of the samples, with
        // whatever rings out there.
        const auto end = bar + 1 < tune.bars.size() ? std::size_t(tune.bars[bar + 1] * synth::rate) : calm.size();
        synth::Samples alone(calm.begin() + begin, calm.begin() + end), both = alone;
        for (std::size_t i = begin; i < end; ++i) both[i - begin] += fight[i];
        // With a share of 1 the whole bar counts, not just its loudest moments. If the bar is at
        // -26 dB alone and at -22 with the fight, the fight adds 4.
        const double adds = synth::loudness(both, 1) - synth::loudness(alone, 1);
        sum += adds;
        if (adds < least) least = adds, where = bar + 1;
    }
    char text[100];
    std::snprintf(text, sizeof text, "The fight adds %.1f dB, in bar %zu only %.1f.\n", sum / double(tune.bars.size()), where, least);
    return text;
}

std::string Hear(const std::string& content, const std::string& name) {
    const synth::Sounds effects = synth::read_sounds(EffectFiles(content));
    std::string told = effects.wrong;
    // The name is a beginning: "step" also finds "step_stone", and an empty one finds everything.
    // Of each effect the first take is measured.
    for (const synth::Sound& e : effects.right)
        if (e.name.starts_with(name)) told += Measured(e.name, synth::play(e));
    const auto band = synth::read_sounds({content + "/sounds/band.txt"}).right;
    for (const std::string& file : FilesIn(content + "/tunes", ".txt")) {
        if (!file.starts_with(name)) continue;
        // A mistake in a tune is thrown on to the caller here, where PackSounds would note it and
        // go on with the next.
        const synth::Tune tune = synth::read_tune(content + "/tunes/" + file, band);
        told += synth::melodies(tune);
        const std::vector<synth::Stereo> layers = synth::play(tune);
        for (const auto& layer : layers) told += Measured(file, layer.left);
        if (layers.size() > 1) told += FightAdds(tune, layers);
    }
    return told;
}
