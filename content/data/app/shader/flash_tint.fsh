uniform vec4 u_tintMultiplier;
uniform vec4 u_tintOffset;

varying lowp vec4 v_color;
varying vec2 v_texCoord;

void main() {
    vec4 color = v_color * texture2D(CC_Texture0, v_texCoord);
    vec4 tinted = color * u_tintMultiplier;
    gl_FragColor = vec4(min(tinted.rgb + u_tintOffset.rgb * tinted.a, vec3(tinted.a)), tinted.a);
}
