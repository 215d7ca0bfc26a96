/*
 * Steers a bullet through timed tasks that change its angle and speed. Tasks are added first, then
 * SetupTasks gives each the bullet and its seconds, without which ExecuteTask has nothing to work
 * on. While the bullet is awake, each physics step runs the unfinished ones in list order, and
 * each builds on what those before it did to the same bullet.
 */
#include "game/bullets/flight/task_bullet.h"

#include "game/bullets/simple_bullets.h"

void BulletTask::SetupTask(Ref<RGTaskBullet> steered) {
    bullet = steered;
    for (const auto& task : child_task) task->SetupTask(steered);
}

// Counts as finished unless a sub-task is still busy. Stop returns at once, so the sub-tasks after
// a waiting one do not run in that step.
TaskRunStatus BulletTask::ExecuteTask() {
    TaskFinished = true;
    for (const auto& task : child_task) {
        if (task->TaskFinished) continue;
        const TaskRunStatus status = task->ExecuteTask();
        if (status != TaskRunStatus::End) TaskFinished = false;
        if (status == TaskRunStatus::Stop) return status;
    }
    return TaskFinished ? TaskRunStatus::End : TaskRunStatus::Continue;
}

TaskRunStatus ChangeDirTask::ExecuteTask() {
    const float now = bullet->object()->Angle();
    float angle = task_param.Angle;
    if (task_param.RunType == BulletRunType::Absolute)
        angle = Lerp(now, task_param.Angle, Progress());
    else if (task_param.RunType == BulletRunType::Relative) {
        const float total = task_param.Angle * Progress();
        // Adds only what is new since the last step, so other turns are kept: for 90 degrees over
        // 3 seconds, total is 30 after one second.
        angle = now + total - std::exchange(last_angle, total);
    }
    bullet->UpdateBulletAngle(angle);
    return CountStep();
}

TaskRunStatus ChangeSpeedTask::ExecuteTask() {
    float gain = task_param.Speed;
    if (task_param.RunType == BulletRunType::Relative) {
        const float total = task_param.Speed * Progress();
        gain = total - std::exchange(last_speed, total);
    }
    bullet->UpdateBulletVelocity(bullet->speed + gain);
    return CountStep();
}

TaskRunStatus WaitTask::ExecuteTask() {
    // Once the time is up, Duration stays at or below 0 and the answer remains End.
    Duration -= Time::step;
    return Duration > 0 ? TaskRunStatus::Stop : TaskRunStatus::End;
}

void RGTaskBullet::WhenStarted() {
    SetUpTrail(object());
    OnTaken();
}

void RGTaskBullet::EveryStep() {
    if (!awake) return;
    for (const auto& task : task_list)
        if (!task->TaskFinished) task->ExecuteTask();
}

void RGTaskBullet::SetupTasks() {
    for (const auto& task : task_list) task->SetupTask(this);
}

void RGTaskBullet::UpdateBulletAngle(float target_angle) {
    object()->SetAngle(target_angle);
    if (rigid2d) rigid2d->SetVelocity(object()->Right() * speed);
}

CLASS(RGTaskBullet, RGBullet) { ONLY_ONCE; }
