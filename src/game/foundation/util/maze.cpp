#include "game/foundation/util/maze.h"

#include <algorithm>
#include <cstdlib>

std::shared_ptr<RGPoint> RGMaze::FindPath(std::shared_ptr<RGPoint> start, const RGPoint& end) {
    const auto at = [](int x, int y) { return [=](const Point& p) { return p->X == x && p->Y == y; }; };
    OpenList.push_back(start);
    if (start->X == end.X && start->Y == end.Y) return start;
    while (!OpenList.empty()) {
        const auto least = std::min_element(OpenList.begin(), OpenList.end(), [](const Point& a, const Point& b) { return a->F < b->F; });
        const Point n = *least;
        OpenList.erase(least);
        for (const auto& [dx, dy] : {std::pair(1, 0), {-1, 0}, {0, 1}, {0, -1}}) {
            const int x = n->X + dx, y = n->Y + dy;
            if (x < 0 || y < 0 || x >= int(maze_map.size()) || y >= int(maze_map[x].size()) || maze_map[x][y] != 0) continue;
            const auto known = std::find_if(OpenList.begin(), OpenList.end(), at(x, y));
            const int g = n->G + 1;
            if (known != OpenList.end()) {
                if (g < (*known)->G) (*known)->ParentPoint = n, (*known)->G = g, (*known)->F = g + (*known)->H;
                continue;
            }
            const int h = std::abs(x - end.X) + std::abs(y - end.Y);
            OpenList.push_back(std::make_shared<RGPoint>(RGPoint{n, g + h, g, h, x, y}));
        }
        if (++times > most) return n;
        if (const auto there = std::find_if(OpenList.begin(), OpenList.end(), at(end.X, end.Y)); there != OpenList.end()) return *there;
    }
    return nullptr;
}
