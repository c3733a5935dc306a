import type { ContainerNode } from '../nodes/ContainerNode';
import type { Game } from './Game';

export class GameExtensions {
  /** The part of the scene's coordinates that the screen shows. */
  static getCurrentProjection(game: Game) {
    return game.renderSupport.defaultProjectionState.description.planes;
  }

  static getCurrentViewPort(game: Game) {
    return game.renderSupport.defaultRasterizerContext.viewPort;
  }

  /** Runs the action once, before the scene's next update. */
  static executeOnFramePulse(game: Game, action: () => void) {
    game.pulserPass.add({ pulsate: () => action() });
  }

  /** Runs the action once, after the scene is next drawn. */
  static executeOnNextFrame(game: Game, action: () => void) {
    game.nextFrameActionPass.add(action);
  }

  /** Sets `active` on the node's direct children. The node itself and deeper descendants are not changed. */
  static setActive(node: ContainerNode, active: boolean) {
    for (const child of [...node.drawnChildren]) child.active = active;
  }
}
