uniform vec2 blurSize;

varying lowp vec4 v_color;
varying vec2 v_texCoord;

// Rings of points, each turned against the one inside it, so that no edge shows steps.
vec4 blurred() {
    vec4 sum = texture2D(CC_Texture0, v_texCoord) * 0.1;
    for (int ring = 1; ring <= 4; ++ring) {
        float weight = (0.325 - 0.04 * float(ring)) / 8.0;
        for (int i = 0; i < 8; ++i) {
            float angle = 0.7854 * float(i) + 0.39 * float(ring);
            vec2 way = vec2(cos(angle), sin(angle)) * blurSize * float(ring) * 0.0025;  // sizes are hundredths of the picture
            sum += texture2D(CC_Texture0, v_texCoord + way) * weight;
        }
    }
    return sum;
}

void main() { gl_FragColor = v_color * blurred(); }
