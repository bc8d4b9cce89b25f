varying lowp vec4 v_color;
varying vec2 v_texCoord;
varying vec4 v_ttfData;

void main() {
    float smoothing = v_ttfData.x;
    float fill = smoothstep(0.5 - smoothing, 0.5 + smoothing, texture2D(CC_Texture0, v_texCoord).a);
    gl_FragColor = vec4(v_color.rgb, v_color.a * fill);
}
