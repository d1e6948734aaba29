// Fire, sparkles, and whatever else keeps its colour in any light.
bends
slide _Displacement

vertex
include Paint

void main() {
    vec3 world = WorldPosition();
    v_color = InFog(a_color * i_color, Fog(world));
    gl_Position = ToClip(world);
}

fragment
include Plain
