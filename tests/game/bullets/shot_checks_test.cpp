// What the packer says of shots that were put together wrongly.
#include "engine/content/checks.h"
#include "gallery.h"

namespace {

// Keeps just the name of the asset or table and drops the message, so a test can compare exactly
// who was complained of, and how often.
struct Complaints : ContentReport {
    std::vector<std::string> about;
    void Wrong(const std::string& asset, const std::string&) override { about.push_back(asset); }
    void Wrong(const std::string& table, int, const std::string&) override { about.push_back(table); }
};

std::vector<std::string> Check() {
    Complaints complaints;
    std::ranges::find(ContentChecks(), "shots", &ContentCheck::name)->run(complaints);
    return complaints.about;
}

TEST_F(Gallery, ThePackerRefusesAWeaponThatFiresACloudOrWhatCantBeSplit) {
    // A reference into the loaded template itself, which other tests share. That is why the
    // original is copied first and put back at the end.
    Template& shot = ResourcesUtil::Load<RGWeapon>("weapon_000")->bulletsInfo[0].bulletProto;
    const Template own = shot;
    for (const char* wrong : {"gas", "black_hole_pull"}) {
        shot = ResourcesUtil::Load(wrong);
        EXPECT_EQ(Check(), std::vector<std::string>{"weapon_000"}) << wrong;
    }
    shot = own;
}

}  // namespace
