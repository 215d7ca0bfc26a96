// What the scripted player knows of one way to play. Each lies in a file of its own, mode_NAME.cpp, and makes itself known:
//
//     static const bool known = PlayedMode::Add<Race>("racing");
#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/game.h"

class CodePlayer;
class RGController;

class PlayedMode {
public:
    virtual ~PlayedMode() = default;

    virtual void Prepare() {}  // once, at the title: what the saved game must hold for it. The files are then the run's own
    virtual bool UsesSavedGames() const { return false; }
    virtual bool Aimless() const { return false; }      // it may linger, and fall as often as it likes
    virtual bool Newcomer() const { return false; }     // all others have heard the story, and have been at home before
    virtual bool Screen(CodePlayer&) { return false; }  // first in every frame, for story pages and pointers; true: that was all for now
    virtual void Enter(CodePlayer& player, const Ref<RGController>& hero) = 0;  // in the hero room
    virtual void Play(CodePlayer& player, const Ref<RGController>& hero) = 0;   // in a level, while the hero is alive and awake

    virtual std::string Counts() const { return "Level"; }  // what --until counts, and how many of them there are by now
    virtual int Reached() const;
    virtual std::string Progress() const { return {}; }  // changes whenever something moves on, besides Reached and kills
    // In place of Play, from when --until is reached. Whoever ends the run is led through the statement and ends in the hero room.
    virtual void Finish(CodePlayer& player, const Ref<RGController>& hero);
    virtual bool Won() const { return false; }  // asked at the statement: the run has come to its own good end
    virtual void Home(CodePlayer& player);      // back in the hero room after that: says the last line

    template <class Mode> static bool Add(const std::string& name) {
        Known()[name] = [] { return std::make_shared<Mode>(); };
        return true;
    }
    static std::shared_ptr<PlayedMode> Make(const std::string& name);  // none for an unknown one
    // Takes --mode NAME out of the words; "normal" without it. None, after a line on the error stream, for an unknown name.
    static std::shared_ptr<PlayedMode> Take(std::vector<char*>& words);

protected:
    static void UseGate(CodePlayer& player, const Ref<RGController>& hero, emGameMode mode);

private:
    static std::map<std::string, std::function<std::shared_ptr<PlayedMode>()>>& Known();
};
