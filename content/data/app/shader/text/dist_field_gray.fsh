varying lowp vec4 v_color;
varying vec2 v_texCoord;
varying vec4 v_ttfData;

uniform float u_grayContrast;

vec3 toGrey(vec3 color) {
    float light = dot(color, vec3(0.299, 0.587, 0.114));
    return vec3((light - 0.5) * u_grayContrast + 0.5);
}

void main() {
    float smoothing = v_ttfData.x;
    float fill = smoothstep(0.5 - smoothing, 0.5 + smoothing, texture2D(CC_Texture0, v_texCoord).a);
    gl_FragColor = vec4(toGrey(v_color.rgb), v_color.a * fill);
}
