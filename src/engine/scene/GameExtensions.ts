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
  /** Once, before the scene is next updated. */
  static executeOnFramePulse(game: Game, action: () => void) {
    game.pulserPass.add({ pulsate: () => action() });
  }
  /** Once, after the scene is next drawn. */
  static executeOnNextFrame(game: Game, action: () => void) {
    game.nextFrameActionPass.add(action);
  }
  /** Of its own children; the node itself and those deeper down stay as they are. */
  static setActive(node: ContainerNode, active: boolean) {
    for (const child of [...node.drawnChildren]) child.active = active;
  }
}
