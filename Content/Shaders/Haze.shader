// The horizon: hills and towers, so far away that they have the fog's colour, only darker.
vertex
uniform float _Lamps;
out lowp vec4 v_color;

void main() {
    vec3 dark = a_color.rgb * i_color.rgb * u_fog.rgb;
    v_color = vec4(mix(dark, vec3(1.0, 0.82, 0.45), 0.8 * _Lamps * (1.0 - a_color.a)), 1.0);
    gl_Position = ToClip(WorldPosition());
}

fragment
include Plain
