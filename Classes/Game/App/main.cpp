/*
 * Hands os::run a controller that outlives it and returns its result.
 */
#include "App/AppController.h"

int main(int argc, char** argv) {
    vorlane::AppController controller;
    return os::run(argc, argv, controller);
}
