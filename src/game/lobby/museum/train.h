// The little train that takes visitors along the aisles.
#pragma once

#include "game/companions/mount_controller.h"

// Its children "wait_clip_obj" and "run_clip_obj" sound for as long as they are active.
class CellerTrain : public RGMountController {
public:
    Sound raid_clip;  // the whistle, when somebody gets on

    void Mount(Ref<RGController> rider) override;
    void RoleMove(Vec2 direction, float weight) override;
    void Land() override;
    void OnDriveStatusChanged(bool isMount) override;
    void PlayWaitClipAfterRaid() { PlayWaitClip(!Get<Collider>()->Enabled()); }

private:
    void PlayWaitClip(bool play) const { PlayLoop("wait_clip_obj", play); }
    void PlayRunClip(bool play) const { PlayLoop("run_clip_obj", play); }
    void PlayLoop(const char* child, bool play) const;
};
