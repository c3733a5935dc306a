import { Transform2D } from '../../../graphics/math/Transform2D';
import { Vector2D } from '../../../graphics/math/Vector2D';

/** Where an emitter stands in one step: from its own coordinates to those of the particles. */
export class ParticleSpace extends Transform2D {
  /** The lengths of its two axes. */
  readonly scale = new Vector2D(1, 1);
  /** The length of the step in seconds. */
  elapsedTime = 0;
  hasBlendPosition = false;
}
