uniform float u_brightness;
uniform float u_saturation;
uniform float u_contrast;

varying lowp vec4 v_color;
varying vec2 v_texCoord;

void main() {
    vec4 color = v_color * texture2D(CC_Texture0, v_texCoord);
    vec3 grey = vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114)));
    vec3 saturated = mix(grey, color.rgb, u_saturation) * u_brightness;
    gl_FragColor = vec4(clamp((saturated - 0.5 * color.a) * u_contrast + 0.5 * color.a, 0.0, color.a), color.a);
}
