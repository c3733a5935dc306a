import type { IPoint } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ContainerNode } from '#engine/nodes/ContainerNode';
import { TouchableNode } from '#engine/nodes/TouchableNode';
import type { Game } from '#engine/scene/Game';

export const childrenOf = (node: AbstractNode): AbstractNode[] =>
  node instanceof ContainerNode ? [...node.drawnChildren] : [];

/** The node itself first, then depth first. */
export const subtreeOf = (node: AbstractNode): AbstractNode[] => [node, ...childrenOf(node).flatMap(subtreeOf)];

/** It stands in the game's scene, and nothing on the way to it is switched off. */
export const isShown = (node: AbstractNode | undefined): boolean =>
  !!node && node.visible && !node.hidden && (node === node.game.root || isShown(node.parent));

export const isWithin = (node: AbstractNode | undefined, ancestor: AbstractNode): boolean =>
  !!node && (node === ancestor || isWithin(node.parent, ancestor));

/** Its class first, then the bases. */
export function classNamesOf(object: object): string[] {
  const prototype = Object.getPrototypeOf(object) as object | null;
  return prototype ? [prototype.constructor.name, ...classNamesOf(prototype)] : [];
}

/** Returns nothing for a node that is no text node. */
export function ownTextOf(node: AbstractNode): string | undefined {
  return 'textRenderer' in node ? (node.getPropertyMap().getPropertyHolder('Text')?.get(node) as string) : undefined;
}

/** The point of the scene at these shares of the node's area: (0.5, 0.5) is its middle. */
export function pointIn(node: AbstractNode, across = 0.5, down = 0.5): IPoint {
  const hasTouchArea = node instanceof TouchableNode && !node.touchableArea.isEmpty;
  const { x, y, width, height } = hasTouchArea ? node.touchableArea : node.measureBounds();
  return node.calculateLocalToWorld({ x: x + width * across, y: y + height * down });
}

export const isOnScreen = (game: Game, point: IPoint): boolean => game.input.touchTranslator.viewPort.contains(point);

/** Where the page shows a point of the scene, in the units of its mouse events. */
export function toPagePoint(game: Game, point: IPoint): IPoint {
  const { x, y } = game.input.sceneToCanvas(point);
  const canvas = globalThis.document?.getElementById('gameview') as HTMLCanvasElement | null | undefined;
  if (!canvas) return { x, y };
  const box = canvas.getBoundingClientRect();
  return { x: box.left + (x * box.width) / canvas.width, y: box.top + (y * box.height) / canvas.height };
}
