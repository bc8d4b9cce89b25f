uniform vec3 u_colorize;

varying lowp vec4 v_color;
varying vec2 v_texCoord;

void main() {
    vec4 color = v_color * texture2D(CC_Texture0, v_texCoord);
    float light = dot(color.rgb, vec3(0.299, 0.587, 0.114));
    gl_FragColor = vec4(min(light * 2.0 * u_colorize, vec3(color.a)), color.a);
}
