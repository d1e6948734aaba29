// What stands beside the track, and the ground: painted corners in sun, sky light and fog. Colours with a low alpha are
// windows and lamps: they light up in the evening.
bend _BendX _BendY

vertex
uniform float _Lamps;
out lowp vec4 v_color;
out mediump float v_fog;

void main() {
    vec3 world = WorldPosition();
    vec3 lit = a_color.rgb * i_color.rgb * Light(WorldNormal());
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
