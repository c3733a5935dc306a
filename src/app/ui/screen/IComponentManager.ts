import { service } from '#core/di/service';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { RemoveMode } from '#engine/nodes/nodeEnums';
import type { Mode } from '#framework/util/Mode';

export interface ComponentPlace {
  /** The layer; `Normal` by default. */
  readonly mode?: Mode;
  /** A modal component takes all touches below it, unless it is transparent. */
  readonly transparent?: boolean;
}

/** Keeps what is on the screen in its layers. Within a layer, what came last is on top. */
export interface IComponentManager {
  add(node: AbstractNode, option?: ComponentPlace): void;
  remove(node: AbstractNode, mode?: RemoveMode): void;
  contains(node: AbstractNode): boolean;
  /** Moves the node above the others of its layer. */
  raiseToTop(node: AbstractNode): void;
  /** Returns the layer of the component that contains the node. */
  modeOf(node: AbstractNode): Mode | undefined;
}
export const IComponentManager = service<IComponentManager>('IComponentManager');
