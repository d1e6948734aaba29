// What crosses the track high above: painted, and it lifts itself over a camera that comes flying.
bend _BendX _BendY

vertex
uniform float _Lamps;
out lowp vec4 v_color;
out mediump float v_fog;

void main() {
    vec3 world = WorldPosition();
    vec3 lit = a_color.rgb * i_color.rgb * mix(Light(WorldNormal()), vec3(1.0), 0.4 * _Lamps);
    v_color = vec4(mix(lit, vec3(1.0, 0.82, 0.45), _Lamps * (1.0 - a_color.a)), 1.0);
    v_fog = Fog(world);
    world.y += 1.5 * max(0.0, 60.0 - world.z + u_camera.z);
    gl_Position = ToClip(world);
}

fragment
in lowp vec4 v_color;
in mediump float v_fog;
out lowp vec4 f_color;

void main() {
    f_color = vec4(mix(v_color.rgb, u_fog.rgb, clamp(v_fog, 0.0, 1.0)), 1.0);
}
