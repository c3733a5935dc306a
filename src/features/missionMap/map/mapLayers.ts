import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { ZuviZezoravavAssetsMapConstant } from '../data/ZuviZezoravavAssetsProvider';
import { type layerFactors, mapSize, zuviZezoravavParallaxItem } from '../MissionMap.scene';

export type LayerName = keyof typeof layerFactors;

const { ITEM_GROUP_NAME_SKY, ITEM_GROUP_NAME_BACKGROUND, ITEM_GROUP_NAME_FOREGROUND, ITEM_GROUP_NAME_FRONT } =
  ZuviZezoravavAssetsMapConstant;
/** They stand from the back to the front. */
export const layerGroups: Readonly<Record<string, LayerName>> = {
  [ITEM_GROUP_NAME_SKY]: 'sky',
  [ITEM_GROUP_NAME_BACKGROUND]: 'background',
  [ITEM_GROUP_NAME_FOREGROUND]: 'foreground',
  [ITEM_GROUP_NAME_FRONT]: 'front',
};

/** One layer of the landscape. */
export class ZuviZezoravavParallaxItemUiControl extends ui(SceneUiControlBase, zuviZezoravavParallaxItem) {
  /** Draws the picture as wide as it has to be, and as high as the screen. */
  setImage(image: AbstractNode, width: number) {
    image.boundingRect = new Rectangle(0, 0, width, mapSize.height);
    this.nodes.holder.addChild(image);
  }
}
