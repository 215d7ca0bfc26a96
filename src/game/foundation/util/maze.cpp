/*
 * Searches for a way by always going on from the waiting cell with the smallest F. FindPath takes
 * that cell out of OpenList, rates its free neighbours, and adds them or improves their entries.
 * It ends when the goal is waiting in the list or the count runs out. The list and the count
 * belong to the object and begin empty with it.
 */
#include "game/foundation/util/maze.h"

#include <algorithm>
#include <cstdlib>

std::shared_ptr<RGPoint> RGMaze::FindPath(std::shared_ptr<RGPoint> start, const RGPoint& end) {
    OpenList.push_back(start);
    if (start->X == end.X && start->Y == end.Y) return start;
    while (!OpenList.empty()) {
        const Point best = FindMinFPoint();
        std::erase(OpenList, best);
        for (const Point& next : SurrroundPoints(best)) {
            next->G = CalcG(*next);
            next->H = CalcH(end, *next);
            next->CalcF();
            if (const Point known = Waiting(*next); !known)
                OpenList.push_back(next);
            else if (next->G < known->G)
                *known = *next;
        }
        // With most at 50, the 51st cell taken out is handed back as it is.
        if (++times > most) return best;
        if (const Point there = Waiting(end)) return there;
    }
    return nullptr;
}

RGMaze::Point RGMaze::FindMinFPoint() const { return *std::ranges::min_element(OpenList, {}, &RGPoint::F); }

std::vector<RGMaze::Point> RGMaze::SurrroundPoints(const Point& point) const {
    std::vector<Point> around;
    for (const auto& [dx, dy] : {std::pair(1, 0), {-1, 0}, {0, 1}, {0, -1}}) {
        const int x = point->X + dx, y = point->Y + dy;
        // x is checked before maze_map[x] is read, and y against that column's own length.
        if (x >= 0 && y >= 0 && x < int(maze_map.size()) && y < int(maze_map[x].size()) && maze_map[x][y] == 0)
            around.push_back(std::make_shared<RGPoint>(RGPoint{.ParentPoint = point, .X = x, .Y = y}));
    }
    return around;
}

RGMaze::Point RGMaze::Waiting(const RGPoint& cell) const {
    const auto found = std::ranges::find_if(OpenList, [&](const Point& open) { return open->X == cell.X && open->Y == cell.Y; });
    return found == OpenList.end() ? nullptr : *found;
}

// Steps if nothing were in the way: from (1, 2) to (4, 0) it is 3 + 2 = 5.
int RGMaze::CalcH(const RGPoint& end, const RGPoint& point) { return std::abs(point.X - end.X) + std::abs(point.Y - end.Y); }
