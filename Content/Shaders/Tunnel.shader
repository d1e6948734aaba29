// The ground in a tunnel, 90 units long: painted, and as dark at either end as its material says.
bends
value _DarkInFront
value _DarkBehind

vertex
include Paint

void main() {
    vec3 world = WorldPosition();
    float dark = mix(i_values.x, i_values.y, a_position.z / 90.0);
    v_color = InFog(Painted(Light(WorldNormal()) * (1.0 - dark)), Fog(world));
    gl_Position = ToClip(world);
}

fragment
include Plain
