// What stands beside the track, and the ground: painted corners in sun, sky light and fog. Colours with a low alpha are
// windows and lamps: they light up in the evening, and the masts in the middle of each piece light its ground.
bend _BendX _BendY

vertex
uniform float _Lamps;
out lowp vec4 v_color;
out mediump float v_fog;

void main() {
    vec3 world = WorldPosition();
    vec3 normal = WorldNormal();
    vec3 toMast = vec3(abs(a_position.x + i_row0.w) - 30.0, a_position.y + i_row1.w, a_position.z - 45.0);
    float near = max(0.0, 1.0 - dot(toMast, toMast) * 0.0009);
    vec3 light = Light(normal) + vec3(0.7, 0.45, 0.15) * (_Lamps * near * near * (0.6 + 0.4 * normal.y));
    vec3 lit = a_color.rgb * i_color.rgb * light;
    v_color = vec4(mix(lit, vec3(1.0, 0.82, 0.45), _Lamps * (1.0 - a_color.a)), 1.0);
    v_fog = Fog(world);
    gl_Position = ToClip(world);
}

fragment
in lowp vec4 v_color;
in mediump float v_fog;
out lowp vec4 f_color;

void main() {
    f_color = vec4(mix(v_color.rgb, u_fog.rgb, clamp(v_fog, 0.0, 1.0)), 1.0);
}
