uniform sampler2D texture;
uniform sampler2D colorTexture;

varying vec2 v_texCoord;

// The grey picture gives the light, the other one the colour: an overlay of the two.
void main() {
    vec4 ground = texture2D(texture, v_texCoord);
    vec3 color = texture2D(colorTexture, v_texCoord).rgb;
    vec3 dark = 2.0 * ground.rgb * color;
    vec3 bright = 1.0 - 2.0 * (1.0 - ground.rgb) * (1.0 - color);
    gl_FragColor = vec4(mix(dark, bright, step(0.5, ground.rgb)), ground.a);
}
