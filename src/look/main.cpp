/*
 * Turns the wishes into one picture file: it finds the matching templates, stages each in a fresh
 * studio and copies a capture of every wished moment into a grid. The game is started twice, since
 * the templates can be counted only once content is loaded, and their count may decide the size of
 * the screen. An exception ends as a message on the error stream and exit code 1.
 */
#include <fnmatch.h>

#include <cstdio>
#include <cstring>
#include <nlohmann/json.hpp>

#include "engine/graphics/texture.h"
#include "game/startup/start.h"
#include "look/kinds.h"

namespace {

constexpr double warm_up = .1;  // trails and particles move only while they are drawn

// Pictures of one size, in rows.
class Sheet {
public:
    // The wishes must have been through LayOut, or columns could be 0 and the division fail. Rows
    // round up: 5 pictures in 3 columns give (5 + 2) / 3 = 2. Cells that stay empty are white.
    Sheet(int count, const Wishes& wishes)
        : width(wishes.width),
          height(wishes.height),
          columns(wishes.columns),
          rows((count + columns - 1) / columns),
          pixels(std::size_t(width) * height * columns * rows * 4, 255) {}

    void Add(const Texture& picture) {
        const Texture::Pixels from = picture.Read();
        // Cells fill from left to right, then downwards. With 3 columns of 640x360, the fifth
        // picture (added is 4) lands at left 640, top 360.
        const std::size_t left = std::size_t(added % columns) * width, top = std::size_t(added / columns) * height;
        for (int y = 0; y < height; ++y)
            std::memcpy(&pixels[((top + y) * width * columns + left) * 4], &from[std::size_t(y) * width * 4], std::size_t(width) * 4);
        ++added;
    }
    bool Save(const std::string& file) const { return SavePicture(pixels, width * columns, height * rows, file); }

private:
    // The order matters: members are initialised as declared, so rows can use columns, and pixels
    // can use all the sizes.
    int width, height, columns, rows, added = 0;
    Texture::Pixels pixels;
};

void StartGame(const Wishes& wishes) {
    Options options;
    options.headless = true;
    options.seed = wishes.seed;
    options.scene = wishes.scene.empty() ? "Scene_Game" : wishes.scene;
    // On the first start the width may still be 0, which leaves the default size of the options.
    if (wishes.width > 0) options.width = wishes.width, options.height = wishes.height;
    PrepareGame(options);
    Application::Start(options);
    const Data manifest = Data::parse(Files::Read(Files::Shipped("manifest.json")).value());
    for (const Data& bundle : manifest.at("bundles")) Content::LoadNow(bundle.at("name"));
    Application::Run(.2);
}

std::vector<std::string> Subjects(const SubjectKind& kind, const std::vector<std::string>& names) {
    std::vector<std::string> found;
    for (const std::string& wish : names.empty() ? std::vector<std::string>{"*"} : names) {
        // "boss_koi:atk_3" splits into "boss_koi" and ":atk_3"; without a colon the state is
        // empty. The state is put back behind each name found, for Look to split again.
        const std::string pattern = wish.substr(0, wish.find(':')), state = wish.substr(pattern.size());
        const std::size_t before = found.size();
        for (const std::string& name : Content::Templates())
            if (name == pattern || (fnmatch(pattern.c_str(), name.c_str(), 0) == 0 && kind.holds(Content::FindTemplate(name))))
                found.push_back(name + state);
        // Every wish has to find something, even if others did. An exact name counts without the
        // kind's test, while a pattern takes only templates that pass it.
        if (found.size() == before) throw std::runtime_error("There is no " + kind.name + " \"" + pattern + "\".");
    }
    return found;
}

void LayOut(int count, Wishes& wishes) {
    if (wishes.columns <= 0)
        wishes.columns = wishes.at.size() > 1 ? int(wishes.at.size()) : count == 1 ? 1 : count <= 4 ? 2 : count <= 12 ? 3 : 4;
    if (wishes.width > 0) return;
    wishes.width = wishes.columns == 1 ? 1280 : std::max(320, 1920 / wishes.columns);
    wishes.height = wishes.width * 9 / 16;
}

void Caption(const std::string& words) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Ref<TextRenderer> text = Object::Make("caption", camera->object())->Add<TextRenderer>();
    text->text = words;
    text->SetSortingLayer("WallFont");
    // Scale and offset grow with the camera's size, so the caption looks the same at any zoom: at
    // size 2.5 the scale is .5 and the text lies 2.2 below the centre.
    text->object()->SetLocalScale(camera->size / 5);
    text->object()->SetLocalPosition({0, camera->size * -.88f});
}

int Look(Wishes wishes) {
    const auto kind = std::ranges::find(SubjectKinds(), wishes.kind, &SubjectKind::name);
    if (kind == SubjectKinds().end()) throw std::runtime_error("There is no kind \"" + wishes.kind + "\"; --help lists them.");
    if (wishes.at.empty()) wishes.at = {kind->at};
    if (wishes.zoom <= 0) wishes.zoom = kind->zoom;

    StartGame(wishes);
    const std::vector<std::string> subjects = Subjects(*kind, wishes.names);
    const int count = int(subjects.size() * wishes.at.size());
    LayOut(count, wishes);
    StartGame(wishes);  // the screen's size is known only now

    Sheet sheet(count, wishes);
    const std::string one = Files::Folder() + "/one.png";
    for (const std::string& wish : subjects) {
        const std::string name = wish.substr(0, wish.find(':'));
        // The studio works on its own copy, so what one subject changes in the wishes doesn't
        // reach the next.
        Studio studio(wishes);
        if (name != wish) studio.wishes.state = wish.substr(name.size() + 1);
        const Ref<Object> subject = kind->show(studio, name);
        studio.PutBeside();
        for (const std::string& method : wishes.calls) subject->Send(method);
        if (count > 1 && kind->name != "window") Caption(name);
        for (const double moment : wishes.at) {
            // Two captures go to the same file: the first only gets things drawn .1 seconds early,
            // and the second overwrites it. For a moment of .5 they fall on frames 24 and 30, and
            // the last run goes on to 31 before the file is read. The moments must ascend, as the
            // studio can't go back.
            studio.RunUntil(moment - warm_up);
            Screen::Capture(one);
            studio.RunUntil(moment);
            Screen::Capture(one);
            studio.RunUntil(moment + .01);
            const std::shared_ptr<Texture> picture = LoadTexture(one);
            if (!picture) return 1;
            sheet.Add(*picture);
        }
    }
    return sheet.Save(wishes.out) ? 0 : 1;
}

}  // namespace

int main(int argc, char** argv) {
    Wishes wishes;
    if (const auto ended = ReadWishes(argc, argv, wishes)) return *ended;
    int code = 1;
    try {
        code = Look(wishes);
    } catch (const std::exception& error) { std::fprintf(stderr, "%s\n", error.what()); }
    // Reached after an exception too. Only the early return above skips it, and then no game was
    // started.
    Application::Stop();
    return code;
}
