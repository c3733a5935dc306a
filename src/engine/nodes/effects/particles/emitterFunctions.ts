import type { Random } from '#core/Random';
import { Vector2D } from '../../../graphics/math/Vector2D';
import type { EmitterFunctionParameters } from './particleParameters';

/** The shape on which particles are born. */
export interface IEmitterFunction {
  /** Runs after each change of the parameters. */
  prepare?(parameters: EmitterFunctionParameters): void;
  /** The position counts from the emitter. */
  emit(random: Random, parameters: EmitterFunctionParameters, position: Vector2D): void;
}

/** A point, which the emitter's position variance makes a rectangle. */
export class DefaultEmitterFunction implements IEmitterFunction {
  emit(_random: Random, _parameters: EmitterFunctionParameters, position: Vector2D) {
    position.set(0, 0);
  }
}

/** The lines of a grid around the emitter, its border included; equally dense on all of them. */
export class GridEmitterFunction implements IEmitterFunction {
  emit(random: Random, parameters: EmitterFunctionParameters, position: Vector2D) {
    const { width, height } = parameters.gridEmitterSize;
    const rows = parameters.gridRowCount + 2;
    const columns = parameters.gridColumnCount + 2;
    position.x = -0.5 * width;
    position.y = -0.5 * height;
    if (random.nextDouble() < (width * rows) / (width * rows + height * columns)) {
      position.y += (random.next(rows) * height) / (rows - 1);
      position.x += width * random.nextDouble();
    } else {
      position.x += (random.next(columns) * width) / (columns - 1);
      position.y += height * random.nextDouble();
    }
  }
}

/** Segments, each as often as it is long. */
export class PolylineEmitterFunction implements IEmitterFunction {
  /** The fraction of the whole length up to the end of each segment. */
  normalizedLengths = new Float64Array();

  prepare({ pointLines }: EmitterFunctionParameters) {
    const count = pointLines.length >> 1;
    if (this.normalizedLengths.length !== count) this.normalizedLengths = new Float64Array(count);
    const lengths = this.normalizedLengths;
    let total = 0;
    for (let segment = 0; segment < count; segment++) {
      total += Vector2D.distance(pointLines[2 * segment]!, pointLines[2 * segment + 1]!);
      lengths[segment] = total;
    }
    for (let segment = 0; segment < count; segment++) lengths[segment] = total ? lengths[segment]! / total : 1;
  }

  emit(random: Random, { pointLines }: EmitterFunctionParameters, position: Vector2D) {
    const lengths = this.normalizedLengths;
    if (!lengths.length) {
      position.set(0, 0);
      return;
    }
    const fraction = random.nextDouble();
    let segment = 0;
    while (segment < lengths.length - 1 && lengths[segment]! <= fraction) segment++;
    Vector2D.linearInterpolation(pointLines[2 * segment]!, pointLines[2 * segment + 1]!, random.nextDouble(), position);
  }
}
