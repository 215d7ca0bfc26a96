// Makes windows and what stands in them, in the ready-made frames: for code, and for whoever reads windows from the content.
//
//     Ref<Object> window = Add(canvas, "window", "shop", "640x420");
//     Add(window, "heading", "title", "top 0,10 300x50", "THE PEDLAR");
//     Add(window, "gold_button", "buy", "bottom right -24,24 214x52", "BUY")->Get<Button>()->on_click.Add(this, &Shop::Buy);
#pragma once

#include <string>

#include "engine/core/data.h"
#include "engine/interface/widgets.h"

namespace engine {

Ref<Object> MakeCanvas(const std::string& name, int order = 0);

// A node as content files it: {name, components, children}. Adds to it, or replaces fields, before it is made.
//
// kind: node, panel, window, heading, slot, card, bar, image, icon, text, title, button, gold_button, red_button, close, tab, toggle,
//       slider, field, dropdown, scroll, row, column, grid, shade (darkens and blocks all below it)
// place: where it hangs (top, bottom, left, right, centre; none: centre), by how much it is moved ("-24,24"), its size ("214x52");
//        "fill 12" leaves a margin of 12 around; "fill" beside an edge stretches along it: "top fill 0,-10 0x60". Without a size it
//        has its usual one.
// what: the text on it, or the picture's name.
Data Node(const std::string& kind, const std::string& name, const std::string& place, const std::string& what = {});
Data PlaceOf(const std::string& written, Vec2 usual = {100, 100});  // the fields of a Place; raises an error with a sentence that helps
Data& Fields(Data& node, const std::string& class_name);            // of its component, which is added if it is missing
Data& Child(Data& node, const std::string& name);                   // raises an error if there is none

// Makes it below the parent. In a scroll view children belong below "view/content".
Ref<Object> Add(const Ref<Object>& parent, const std::string& kind, const std::string& name, const std::string& place = {},
                const std::string& what = {});

}  // namespace engine
