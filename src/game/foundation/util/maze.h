// The way between two cells of a small grid.
#pragma once

#include <memory>
#include <vector>

struct RGPoint {
    std::shared_ptr<RGPoint> ParentPoint;  // where it was reached from
    int F = 0, G = 0, H = 0;               // steps so far, and at least so many more
    int X = 0, Y = 0;

    void CalcF() { F = G + H; }
};

class RGMaze {
public:
    static constexpr int most = 50;          // cells looked at
    std::vector<std::vector<int>> maze_map;  // [x][y]: 0 is free

    explicit RGMaze(std::vector<std::vector<int>> maze) : maze_map(std::move(maze)) {}
    // Its parents lead back to the start. The best one reached if the way is too long; none if there is no way.
    std::shared_ptr<RGPoint> FindPath(std::shared_ptr<RGPoint> start, const RGPoint& end);

private:
    using Point = std::shared_ptr<RGPoint>;
    Point FindMinFPoint() const;                                   // the first of equals
    std::vector<Point> SurrroundPoints(const Point& point) const;  // its free neighbours, reached from it
    Point Waiting(const RGPoint& cell) const;                      // its entry in the open list, if it has one
    static int CalcG(const RGPoint& point) { return point.ParentPoint ? point.ParentPoint->G + 1 : 1; }
    static int CalcH(const RGPoint& end, const RGPoint& point);

    std::vector<Point> OpenList;
    int times = 0;
};
