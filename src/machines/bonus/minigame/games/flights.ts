import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { MoveToNodeAction } from '#engine/scene/actions/transformActions';

/** Returns the flight of a particle, which is out of sight before and after it. Art without these nodes has none. */
export function flyAction(
  particle: AbstractNode | undefined,
  from: AbstractNode | undefined,
  to: AbstractNode | undefined,
  duration: number,
) {
  if (!particle || !from || !to) return undefined;
  const park = () => particle.transformModel.setPosition(-2000, -2000);
  return new SequenceInterval([
    new MoveToNodeAction(particle, from),
    new MoveToNodeAction(particle, to, duration),
    new FuncIntervalAction(park),
  ]);
}
