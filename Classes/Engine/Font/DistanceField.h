#pragma once

#include <vector>

namespace vorlane {

// Turns the grey picture of a glyph into distances from its edge: 128 on the edge, 16 more for each pixel inside, 16 less for each
// outside. An anti-aliased Euclidean distance transform; it keeps its buffers from glyph to glyph.
class DistanceField {
public:
    // The result is larger than the picture by the spread on each side.
    const std::vector<unsigned char>& render(const unsigned char* bitmap, int width, int height, int rowLength, int spread);

private:
    struct Offset {
        short x, y;  // from the nearest edge pixel
    };

    void _computeGradient();
    void _computeDistances(std::vector<double>& distances);
    bool _sweep(std::vector<double>& distances, int firstRow, int lastRow, int step);
    bool _tryNeighbour(std::vector<double>& distances, int pixel, int dx, int dy);
    double _distanceFrom(int pixel, Offset offset, int dx, int dy) const;

    int _width = 0, _height = 0;
    std::vector<double> _coverage, _gradientX, _gradientY, _outside, _inside;
    std::vector<Offset> _offsets;
    std::vector<unsigned char> _result;
};

}  // namespace vorlane
