import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { awaitedLater, withCancellation } from '#core/tasks/tasks';
import { ColorTools } from '#engine/graphics/math/ColorTools';
import { type IPoint, Vector2D } from '#engine/graphics/math/Vector2D';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { Animator } from '#engine/scene/actions/Animator';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import type { PalaceRoomItemDto } from '#framework/api/palace/palaceRecords';
import type { PalaceRoomSheet } from '../data/palaceArt';
import { glintSide, palaceItemEffect, palaceLevel } from './PalaceBuilding.scene';

export class PalaceItemEffectUiControl extends ui(SceneUiControlBase, palaceItemEffect) {}

/** How an item comes into its room. */
export class PalaceItemAnimationParams {
  constructor(
    readonly itemData: PalaceRoomItemDto,
    readonly animationContainer: ContainerNode,
    /** It flashes behind the item. */
    readonly flameEffect: PalaceItemEffectUiControl,
  ) {}
}

const growTime = 550;
/** What is still to be built shows its shape on the wall. */
const ghost = ColorTools.fromRgb(0x2a1840, 56);
/** Runs a little beyond the end and comes back. */
const overshoot = (part: number) => 1 + 2.7 * (part - 1) ** 3 + 1.7 * (part - 1) ** 2;

/** One room. Coordinates of items are those of the room's sheet. */
export class PalaceLevelUiControl extends ui(SceneUiControlBase, palaceLevel) {
  private readonly growing = this.owns(new Animator(this.framePulse));

  get roomContentHolder() {
    return this.nodes.roomContentHolder;
  }

  /** Fits the measures of the sheet into the room. */
  setSheet({ width }: PalaceRoomSheet) {
    const { itemsGrid } = this.nodes;
    if (width > 0) itemsGrid.transformModel.setScale(itemsGrid.boundingRect.width / width);
  }

  /** Turns the sheet's measures into those of the room. */
  toRoom({ x, y }: IPoint): Vector2D {
    const { scaleX, scaleY } = this.nodes.itemsGrid.transformModel;
    return new Vector2D(x * scaleX, y * scaleY);
  }

  /** What stands further to the front covers what is behind it. */
  addItemToGridCoords(x: number, y: number, layer: number, node: AbstractNode) {
    node.transformModel.setPosition(x, y);
    node.drawOrder = layer;
    this.nodes.itemsGrid.addChild(node);
  }

  /** The points are those of the room's sheet. */
  showGlints(points: readonly IPoint[]) {
    for (const [index, glint] of this.nodes.glints.entries()) {
      const point = points[index];
      glint.hidden = !point;
      if (!point) continue;
      const { x, y } = this.toRoom(point);
      glint.transformModel.setPosition(x - glintSide / 2, y - glintSide / 2);
    }
  }

  showGhost({ transformModel }: AbstractNode) {
    transformModel.color = ghost;
  }

  async animateItemAsync(params: PalaceItemAnimationParams, token: CancellationToken) {
    const { animationContainer: item, flameEffect } = params;
    const { width, height } = item.boundingRect;
    const { x, y } = item.transformModel;
    const { transformModel: flash, boundingRect: flashArea } = flameEffect.rootNode;
    flash.setPosition(x + (width - flashArea.width) / 2, y + (height - flashArea.height) / 2);
    const flashing = awaitedLater(flameEffect.flashStates_Flash_Async(token));
    // It grows from its foot.
    item.transformModel.setOrigin(width / 2, height);
    item.transformModel.setPosition(x + width / 2, y + height);
    try {
      const grow = (part: number) => item.transformModel.setScale(Math.max(0.01, overshoot(part)));
      await withCancellation(this.growing.linearInterpolationAsync(growTime, 0, 1, grow), token);
      await flashing;
    } finally {
      if (!item.isDisposed) item.transformModel.setScale(1);
    }
  }

  /** The coins are those that the chapter pays, if they are known. */
  setLockedState(coins: number | undefined) {
    this.nodes.lockedCoinsText.text = coins === undefined ? '' : TypeExtensions.toCommaSeparatedString(coins);
    this.lockStates_Locked();
  }

  playUnlockAnimation(token: CancellationToken) {
    return this.lockStates_Open_Async(token);
  }
}
