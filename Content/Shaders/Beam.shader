// The light that a train throws on the rails before it, stronger by night. For flat strips that begin at z 0 and are 80
// long.
bends
slide _Displacement

vertex
uniform float _Lamps;
out mediump vec2 v_place;
out mediump float v_strength;

void main() {
    vec3 world = WorldPosition();
    v_place = vec2(a_position.x / 13.0, -a_position.z / 80.0);
    v_strength = (0.25 + 0.6 * _Lamps) * clamp(1.0 - Fog(world), 0.0, 1.0);
    gl_Position = ToClip(world);
}

fragment
in mediump vec2 v_place;
in mediump float v_strength;
out lowp vec4 f_color;

void main() {
    float aside = v_place.x / (0.55 + 0.45 * v_place.y);
    float fall = 1.0 - v_place.y;
    f_color = vec4(1.0, 0.86, 0.5, v_strength * fall * max(0.0, 1.0 - aside * aside));
}
