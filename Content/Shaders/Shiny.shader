// Like Painted, with a glint that runs over it as it turns.
bends

vertex
include Paint

void main() {
    vec3 world = WorldPosition();
    v_color = InFog(Polished(world), Fog(world));
    gl_Position = ToClip(world);
}

fragment
include Plain
