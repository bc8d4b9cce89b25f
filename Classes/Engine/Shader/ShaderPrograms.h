#pragma once

#include "vorlane.h"

// The game's GL programs. Each is built from its files on first use and kept in the shader cache.
namespace vorlane {

CCGLProgram* getShaderGrey();           // u_grayContrast
CCGLProgram* getShaderBrightSatCont();  // u_brightness, u_saturation, u_contrast
CCGLProgram* getShaderColorize();       // u_colorize
CCGLProgram* getShaderFlashTint();      // u_tintMultiplier, u_tintOffset
CCGLProgram* getShaderBlur();           // blurSize
CCGLProgram* getShaderBlurAlong();      // blurStep; one of two passes
CCGLProgram* getShaderGreyAndBlur();    // blurSize, u_grayContrast

// --- texts
CCGLProgram* getShaderDistanceField();
CCGLProgram* getShaderDistanceFieldGray();        // u_grayContrast
CCGLProgram* getShaderDistanceFieldStroke();      // u_strokeColor
CCGLProgram* getShaderDistanceFieldStrokeGray();  // u_strokeColor, u_grayContrast

// Sets a program on a node and everything below it.
void setShaderProgramRecursive(CCNode* node, CCGLProgram* program);

}  // namespace vorlane
