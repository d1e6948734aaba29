// The lamps of trains: like Glowing, and the material's alpha tells whether they are on.
bends
slide _Displacement

vertex
include Paint
include Rocking

void main() {
    vec3 world = Rocking(WorldPosition());
    v_color = InFog(vec4(a_color.rgb * i_color.rgb * (0.2 + 0.8 * i_color.a), 1.0), Fog(world));
    gl_Position = ToClip(world);
}

fragment
include Plain
