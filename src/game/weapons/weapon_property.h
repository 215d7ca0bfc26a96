// What a weapon item may change about a weapon and its bullets.
#pragma once

enum class emWeaponProperty { Atk, Critic, Accuracy, WeaponSpeed, BulletSpeed, Consume, Through, Count, ShootCount };
