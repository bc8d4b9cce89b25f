// One pass of a Gaussian blur: along blurStep, which is the way between two of its points. Twice, across and up, makes the whole.
uniform vec2 blurStep;

varying lowp vec4 v_color;
varying vec2 v_texCoord;

void main() {
    vec4 sum = texture2D(CC_Texture0, v_texCoord) * 0.1178;
    for (int i = 1; i <= 7; ++i) {
        vec2 way = blurStep * float(i);
        float weight = 0.1178 * exp(-float(i * i) / 24.5);
        sum += (texture2D(CC_Texture0, v_texCoord + way) + texture2D(CC_Texture0, v_texCoord - way)) * weight;
    }
    gl_FragColor = v_color * sum;
}
