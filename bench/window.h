/*
 * Gives the drawing benchmarks an offscreen window of 1024 by 768 and a frame start that sets
 * viewport and projection and clears colour and stencil.
 */
#pragma once

#include "cocos2d/cocos2d.h"
#include "system/Application.h"

constexpr int kWidth = 1024, kHeight = 768;

inline bool openWindow() {
    static os::ApplicationDelegate delegate;
    os::WindowOptions window;
    window.width = kWidth;
    window.height = kHeight;
    window.offscreen = true;
    return os::open(window, {}, delegate);
}

inline void beginFrame() {
    glViewport(0, 0, kWidth, kHeight);
    cocos2d::ccGLSetProjection(kWidth, kHeight);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}
