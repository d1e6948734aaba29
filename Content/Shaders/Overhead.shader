// What crosses the track high above: painted, and it lifts itself over a camera that comes flying. What is low goes below
// him instead, or it would bar his view, and lets who runs pass through.
bends
value _IsLow

vertex
include Paint
include Overhead

const float OnGround = 30.0;  // heights of the camera
const float InFlight = 79.0;

void main() {
    vec3 world = WorldPosition();
    v_color = InFog(Painted(TrackLight(WorldNormal())), Fog(world));
    float ahead = world.z - u_camera.z;
    float sunk = smoothstep(HighestJump, InFlight, u_camera.y);
    // A near one changes sides at once: on its way through the picture it would fill it.
    sunk = i_values.x * mix(step(0.5, sunk), sunk, smoothstep(60.0, 120.0, ahead));
    world.y *= 1.0 - 0.55 * sunk;
    float lifted = (1.0 - sunk) * mix(1.0, smoothstep(OnGround, OnRoofs, u_camera.y), i_values.x);
    world.y += LiftOverCamera(ahead) * lifted;
    gl_Position = ToClip(world);
}

fragment
include Plain
