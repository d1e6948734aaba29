// What stands beside the track, and the ground: painted. In the evening, a mast in the middle of each piece lights it.
bends

vertex
include Paint

void main() {
    vec3 world = WorldPosition();
    vec3 normal = WorldNormal();
    vec3 toMast = vec3(abs(a_position.x + i_row0.w) - 30.0, a_position.y + i_row1.w, a_position.z - 45.0);
    float near = max(0.0, 1.0 - dot(toMast, toMast) * 0.0009);
    vec3 light = Light(normal) + vec3(0.7, 0.45, 0.15) * (_Lamps * near * near * (0.6 + 0.4 * normal.y));
    v_color = InFog(Painted(light), Fog(world));
    gl_Position = ToClip(world);
}

fragment
include Plain
