// A bullet that whoever fires it gives tasks for its flight. They run side by side, a little in every physics step.
//
//     bullet->AddTask(std::make_shared<ChangeDirTask>(ChangeDirParam{BulletRunType::Relative, 90, 3}));
//     bullet->SetupTasks();
#pragma once

#include "game/bullets/bullet.h"

class RGTaskBullet;

enum class TaskRunStatus { Continue, End, Stop };  // Stop: it waits, and holds back the sub-tasks after it
enum class BulletRunType { None, Absolute, Relative, Sequence };

struct ChangeDirParam {
    BulletRunType RunType;
    float Angle;     // degrees
    float Duration;  // seconds
};
struct ChangeSpeedParam {
    BulletRunType RunType;
    float Speed;  // relative: in all; else in every step
    float Duration;
};
struct WaitTaskParam {
    float Duration;
};

// By itself it runs its sub-tasks.
class BulletTask {
public:
    std::vector<std::shared_ptr<BulletTask>> child_task;
    BulletTask* owner;  // whose sub-task it is
    Ref<RGTaskBullet> bullet;
    bool TaskFinished = false;

    explicit BulletTask(BulletTask* owner = nullptr) : owner(owner) {}
    virtual ~BulletTask() = default;
    virtual void SetupTask(Ref<RGTaskBullet> bullet);
    virtual TaskRunStatus ExecuteTask();
};

template <class Param> class TimedTask : public BulletTask {
public:
    Param task_param;
    float Duration = 0;  // seconds left

    explicit TimedTask(Param param, BulletTask* owner = nullptr) : BulletTask(owner), task_param(param) {}
    void SetupTask(Ref<RGTaskBullet> steered) override {
        BulletTask::SetupTask(steered);
        Duration = task_param.Duration;
    }

protected:
    float Progress() const { return task_param.Duration > 0 ? 1 - Duration / task_param.Duration : 1; }
    TaskRunStatus CountStep() {
        Duration -= Time::step;
        TaskFinished = Duration <= 0;
        return TaskFinished ? TaskRunStatus::End : TaskRunStatus::Continue;
    }
};

class ChangeDirTask : public TimedTask<ChangeDirParam> {
public:
    float last_angle = 0;  // turned so far

    using TimedTask::TimedTask;
    TaskRunStatus ExecuteTask() override;
};

class ChangeSpeedTask : public TimedTask<ChangeSpeedParam> {
public:
    float last_speed = 0;  // gained so far

    using TimedTask::TimedTask;
    TaskRunStatus ExecuteTask() override;
};

class WaitTask : public TimedTask<WaitTaskParam> {
public:
    using TimedTask::TimedTask;
    TaskRunStatus ExecuteTask() override;
};

class RGTaskBullet : public RGBullet {
public:
    std::vector<std::shared_ptr<BulletTask>> task_list;

    void WhenStarted() override;
    void EveryStep() override;
    void OnDestory() override { task_list.clear(); }

    void AddTask(std::shared_ptr<BulletTask> task) { task_list.push_back(std::move(task)); }
    void SetupTasks();
    void UpdateBulletAngle(float target_angle);
};
