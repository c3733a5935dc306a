import { ColorF } from '../../../graphics/math/ColorF';
import { Vector2D } from '../../../graphics/math/Vector2D';

/** How a particle looks at one moment of its life. */
export class ParticleLook {
  time = 0;
  readonly color = new ColorF();
  size = 0;
  rotate = 0;
  frame = 0;
  /** Whether the frame moves on to that of the next key frame, instead of at the particle's frame speed. */
  leadsFrame = false;
}

/** Its places count from the reference position of its system, in the directions and units of the world. */
export class Particle {
  elapsedTime = 0;
  lifeTime = 0;
  /** The index of the key frame that it is heading for. */
  keyFrameIndex = 0;
  /** Where the forces have brought it. */
  readonly position = new Vector2D();
  /** This is the position after the layer's curve, blend position and turbulence. */
  readonly shownPosition = new Vector2D();
  readonly velocity = new Vector2D();
  readonly directionOrigin = new Vector2D();
  radialAccel = 0;
  tangentialAccel = 0;
  frameSpeed = 0;
  readonly inheritedColor = new ColorF();
  inheritedSize = 1;
  from = new ParticleLook();
  to = new ParticleLook();
  readonly look = new ParticleLook();
  /** The emitter that its birth has started. */
  trail: EmitterContext | undefined = undefined;
}

/** One running emitter of a layer: the layer's own, or one that a particle of another layer has started. */
export class EmitterContext {
  elapsedTime = 0;
  duration = 0;
  /** Particles that are due; a fraction waits for the next step. */
  due = 0;
  /** The particle that it moves with. */
  leader: Particle | undefined = undefined;
  readonly position = new Vector2D();
  readonly velocity = new Vector2D();
  readonly color = new ColorF();
  size = 1;

  follow(particle: Particle) {
    this.position.copyFrom(particle.shownPosition);
    this.velocity.copyFrom(particle.velocity);
    this.color.copyFrom(particle.look.color);
    this.size = particle.look.size;
  }
}
