uniform vec4 u_strokeColor;

varying lowp vec4 v_color;
varying vec2 v_texCoord;
varying vec4 v_ttfData;

void main() {
    float smoothing = v_ttfData.x;
    float edge = 0.5 - v_ttfData.y;
    float fill = smoothstep(0.5 - smoothing, 0.5 + smoothing, texture2D(CC_Texture0, v_texCoord).a);
    vec2 strokePlace = v_texCoord + vec2(-v_ttfData.z, v_ttfData.w);
    float stroke = smoothstep(edge - smoothing, edge + smoothing, texture2D(CC_Texture0, strokePlace).a) * u_strokeColor.a;
    float alpha = fill + stroke * (1.0 - fill);
    vec3 color = (v_color.rgb * fill + u_strokeColor.rgb * stroke * (1.0 - fill)) / max(alpha, 0.001);
    gl_FragColor = vec4(color, alpha * v_color.a);
}
