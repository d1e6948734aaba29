// Figures, pickups and ramps: painted corners in sun, sky light and fog, bent away with the distance.
bends
slide _Displacement
casts

vertex
include Paint

void main() {
    vec3 world = WorldPosition();
    v_color = InFog(Rounded(world), Fog(world));
    gl_Position = ToClip(world);
}

fragment
include Plain
