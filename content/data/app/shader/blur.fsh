uniform vec2 blurSize;

varying lowp vec4 v_color;
varying vec2 v_texCoord;

vec4 blurred() {
    vec4 sum = texture2D(CC_Texture0, v_texCoord) * 0.16;
    for (int i = 1; i <= 4; ++i) {
        vec2 step = blurSize * float(i) * 0.0025;  // sizes are hundredths of the picture
        float weight = 0.15 - 0.03 * float(i);
        sum += (texture2D(CC_Texture0, v_texCoord + vec2(step.x, 0.0)) + texture2D(CC_Texture0, v_texCoord - vec2(step.x, 0.0)) +
                texture2D(CC_Texture0, v_texCoord + vec2(0.0, step.y)) + texture2D(CC_Texture0, v_texCoord - vec2(0.0, step.y))) * weight * 0.7;
    }
    return sum;
}

void main() { gl_FragColor = v_color * blurred(); }
