/*
 * At steady intervals a copy of the source's current sprite is left where the body stands, and
 * each step takes some alpha from the copies still showing. An image moves between two lists:
 * phantoms while it fades, fadePhantoms once it is hidden, and CreatePhantom draws on the second
 * before it makes a new object. The images hang under Hits::TempObjects() and not under the body,
 * so WhenDestroyed has to remove them itself.
 */
#include "game/characters/heroes/phantom_creator.h"

#include "game/bullets/hits.h"
#include "game/characters/controller.h"

void PhantomCreator::WhenStarted() {
    if (const Ref<RGController> hero = GetInParents<RGController>(); hero && !source) source = hero->bodyRenderer;
}

void PhantomCreator::EveryStep() {
    _time -= Time::Delta();
    if (_time < 0) {
        // Adding the interval instead of resetting to it carries the overshoot on, so the average
        // pace holds when steps don't divide it evenly.
        _time += interval;
        CreatePhantom();
    }
    // With the default numbers an image falls from .7 to .15 at 1.2 a second, about .46 seconds,
    // so four or five show at once.
    std::erase_if(phantoms, [&](const Ref<SpriteRenderer>& image) {
        if (!image) return true;
        image->colour.a -= fadeSpeed * Time::Delta();
        if (image->colour.a > endAlpha) return false;
        image->colour = sprite_color.Alpha(0);
        fadePhantoms.push_back(image);
        return true;
    });
}

void PhantomCreator::CreatePhantom() {
    if (!source) return;
    const Ref<Object> figure = source->object()->Parent();
    Ref<SpriteRenderer> image;
    if (!fadePhantoms.empty()) {
        image = fadePhantoms.back();
        fadePhantoms.pop_back();
    }
    // Reached with an empty pool, and also when the pooled image was destroyed in the meantime.
    if (!image) {
        image = Object::Make("phantom_" + std::to_string(phantoms.size()), Hits::TempObjects())->Add<SpriteRenderer>();
        image->SetSortingLayer(source->sorting_layer);
        image->order = source->order;
        image->object()->SetLocalScale(figure->LocalScale());
    }
    image->SetPosition(source->Position());
    image->object()->SetWorldRotation(figure->WorldRotation());
    image->sprite = source->sprite;
    image->colour = sprite_color.Alpha(.7f);
    phantoms.push_back(image);
}

void PhantomCreator::WhenDisabled() {
    // The hidden images stay in this list. Their alpha is then under endAlpha, so the first step
    // after enabling moves them to the pool.
    for (const Ref<SpriteRenderer>& image : phantoms)
        if (image) image->SetAlpha(0);
}

void PhantomCreator::WhenDestroyed() {
    for (const auto* images : {&phantoms, &fadePhantoms})
        for (const Ref<SpriteRenderer>& image : *images)
            if (image) Destroy(image->object());
}

CLASS(PhantomCreator, Behaviour) { FIELDS(interval, fadeSpeed, endAlpha, sprite_color); }
