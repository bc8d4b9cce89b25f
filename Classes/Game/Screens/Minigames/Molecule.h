#pragma once

#include <vector>

#include "Shader/ShaderNodes.h"
#include "cocos2d/actions/CCAction.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

// A round thing below the microscope. The sheet of the clue holds its kinds: msc_mol1, msc_mol2 ...
class Molecule : public CCNodeRGBA {
public:
    static Molecule* create(int kind);

    int getKind() const { return _kind; }
    float getRadius() const { return _radius; }
    void turnTo(float degrees);  // its picture
    float getTurn() const;
    void turnUpright(float seconds, float delay);

    // --- its own motion, a frame at a time
    void startDrifting();
    void stopDrifting();
    void drift();
    const CCPoint& getVelocity() const { return _velocity; }
    void setVelocity(const CCPoint& velocity) { _velocity = velocity; }

    // --- colours. Strength 0 is its own colour, 255 that one alone.
    void setTint(const ccColor3B& color, int strength);
    void tintTo(float seconds, const ccColor3B& color, int strength, float delay = 0);

private:
    int _kind = 1;
    float _radius = 0, _spin = 0;
    CCPoint _velocity;
    ShaderFlashTint<CCNodeRGBA>* _body = nullptr;  // a child
};

// The part of the slide where molecules drift: an ellipse, without the place of the display at its lower edge. The middle of the
// window is its origin.
class MoleculeField {
public:
    static bool isInside(const CCPoint& middle, float radius);
    // Places on a grid that is as wide as the number allows. Fewer when there is no room for all.
    static std::vector<CCPoint> layOut(int count);
    static void move(const std::vector<RefPtr<Molecule>>& molecules);  // one frame, with all that they run into

private:
    static void _turnBack(Molecule* molecule);
    static void _bounce(Molecule* a, Molecule* b);
};

// One kind to find, in the bar of those to come or those that are found.
class MoleculeTile : public CCNodeRGBA {
public:
    static MoleculeTile* create(int kind, bool isDone);
};

}  // namespace vorlane
