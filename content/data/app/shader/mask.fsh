uniform sampler2D texture;
uniform sampler2D mask;
uniform float strength;

varying lowp vec4 v_color;
varying vec2 v_texCoord;

void main() { gl_FragColor = v_color * texture2D(texture, v_texCoord) * min(texture2D(mask, v_texCoord).a * strength, 1.0); }
