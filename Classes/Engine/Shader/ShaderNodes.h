/*
 * Wraps a node class in templates whose setters only store values and whose draw() hands them to
 * the node's GL program before the node draws itself. Every draw compares the program on the node
 * with the one the template is written for; if they differ, the node just draws. Since a program
 * is shared between nodes, the values are sent again at each draw and not when they are set. Most
 * templates keep uniform locations in Uniform objects, while ShaderGreyBlur, which serves several
 * programs, asks for them each time.
 */
#pragma once

#include "Shader/ShaderPrograms.h"
#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/gl/CCGLProgram.h"

// Nodes that send values to a program of the game before they draw: ShaderGrey<CCSprite> and its siblings. They do so only while
// that program is set on them. Values stay in the program, so what is drawn after them with it takes them too.
namespace vorlane {

// A uniform of one program, found by name on first use.
class Uniform {
public:
    // The name isn't copied, so it must outlive this object; string literals do.
    explicit Uniform(const char* name) : _name(name) {}
    int in(CCGLProgram* program) {
        // The location is kept for the first program that has one, so an instance must not be
        // shared between programs. While the result is negative, the search is repeated.
        if (_location < 0) _location = program->getUniformLocationForName(_name);
        return _location;
    }

private:
    const char* _name;
    int _location = -1;
};

// Base has to provide getShaderProgram(), setShaderProgram() is up to the creator of the node, and
// draw() must be virtual there.
template <class Base>
class ShaderGrey : public Base {
public:
    void setGreyContrast(float contrast) { _contrast = contrast; }

    void draw() override {
        CCGLProgram* program = this->getShaderProgram();
        // The getter returns null when its program can't be built. Without the first test, a node
        // without a program would then match it and null would be used.
        if (program && program == getShaderGrey()) {
            // GL sets uniforms on the program in use, so this has to come before the values.
            program->use();
            program->setUniformLocationWith1f(_contrastUniform.in(program), _contrast);
        }
        Base::draw();
    }

private:
    float _contrast = 1;
    Uniform _contrastUniform{"u_grayContrast"};
};

template <class Base>
class ShaderBrightSatCont : public Base {
public:
    void setBrightness(float factor) { _brightness = factor; }
    float getBrightness() const { return _brightness; }
    void setSaturation(float factor) { _saturation = factor; }
    void setContrast(float factor) { _contrast = factor; }

    void draw() override {
        CCGLProgram* program = this->getShaderProgram();
        if (program && program == getShaderBrightSatCont()) {
            program->use();
            // All three are sent even if one changed, as another node may have left its own values
            // in the program.
            program->setUniformLocationWith1f(_brightnessUniform.in(program), _brightness);
            program->setUniformLocationWith1f(_saturationUniform.in(program), _saturation);
            program->setUniformLocationWith1f(_contrastUniform.in(program), _contrast);
        }
        Base::draw();
    }

private:
    float _brightness = 1, _saturation = 1, _contrast = 1;
    Uniform _brightnessUniform{"u_brightness"}, _saturationUniform{"u_saturation"}, _contrastUniform{"u_contrast"};
};

template <class Base>
class ShaderColorize : public Base {
public:
    void setColorize(const ccColor3B& color) { _tint = color; }

    void draw() override {
        CCGLProgram* program = this->getShaderProgram();
        if (program && program == getShaderColorize()) {
            program->use();
            // Turns components of 0 to 255 into 0 to 1: 51 is sent as 0.2.
            program->setUniformLocationWith3f(_tintUniform.in(program), _tint.r / 255.0f, _tint.g / 255.0f, _tint.b / 255.0f);
        }
        Base::draw();
    }

private:
    ccColor3B _tint;
    Uniform _tintUniform{"u_colorize"};
};

template <class Base>
class ShaderFlashTint : public Base {
public:
    void setTintMultiplier(const ccColor4B& color) { _multiplier = color; }
    const ccColor4B& getTintMultiplier() const { return _multiplier; }
    void setTintOffset(const ccColor4B& color) { _offset = color; }
    const ccColor4B& getTintOffset() const { return _offset; }

    void draw() override {
        CCGLProgram* program = this->getShaderProgram();
        if (program && program == getShaderFlashTint()) {
            program->use();
            _send(program, _multiplierUniform, _multiplier);
            _send(program, _offsetUniform, _offset);
        }
        Base::draw();
    }

private:
    // Sends all four components, alpha included, scaled from 0 to 255 down to 0 to 1.
    static void _send(CCGLProgram* program, Uniform& uniform, const ccColor4B& c) {
        program->setUniformLocationWith4f(uniform.in(program), c.r / 255.0f, c.g / 255.0f, c.b / 255.0f, c.a / 255.0f);
    }

    // The multiplier starts as 1.0 in each component once scaled.
    ccColor4B _multiplier{255, 255, 255, 255}, _offset;
    Uniform _multiplierUniform{"u_tintMultiplier"}, _offsetUniform{"u_tintOffset"};
};

template <class Base>
class ShaderBlur : public Base {
public:
    void setBlurSize(const CCSize& size) { _size = size; }

    void draw() override {
        CCGLProgram* program = this->getShaderProgram();
        if (program && program == getShaderBlur()) {
            program->use();
            program->setUniformLocationWith2f(_sizeUniform.in(program), _size.width, _size.height);
        }
        Base::draw();
    }

private:
    CCSize _size;
    Uniform _sizeUniform{"blurSize"};
};

// Blurs, greys or does both, as the program on it can.
template <class Base>
class ShaderGreyBlur : public Base {
public:
    void setBlurSize(const CCSize& size) { _size = size; }
    // Sets both values at once; setBlurSize leaves the contrast as it was.
    void setFlashbackBlur(const CCSize& size, float contrast) {
        _size = size;
        _contrast = contrast;
    }

    void draw() override {
        CCGLProgram* program = this->getShaderProgram();
        const bool both = program && program == getShaderGreyAndBlur();
        // Each flag includes the test for null, so program is valid wherever one of them is true.
        const bool blurs = both || (program && program == getShaderBlur()), greys = both || (program && program == getShaderGrey());
        if (blurs || greys) program->use();
        // Looked up by name at each draw: the node may change between three programs, and a
        // location is valid only for the program it came from.
        if (blurs) program->setUniformLocationWith2f(program->getUniformLocationForName("blurSize"), _size.width, _size.height);
        if (greys) program->setUniformLocationWith1f(program->getUniformLocationForName("u_grayContrast"), _contrast);
        Base::draw();
    }

private:
    CCSize _size;
    float _contrast = 1;
};

}  // namespace vorlane
