import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { NavigationSettings } from '#app/ui/screen/NavigationSettings';
import { Signal } from '#core/signals/Signal';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { placeImage } from '../common/store/placeImage';
import * as scenes from './NewStore.scene';
import { type NewStoreResult, NewStoreUpgradeType } from './storeRecords';

const GAP = 8;
/** The ribbons stand out over the upper edge of an item. */
const HEADROOM = 8;
const upgradeTexts = { Default: 'Explore Elite', Elite: 'Compare to VIP', Vip: 'Back to store' };

export class NewStoreMainScreen extends ui(PopupV3Layout<NewStoreResult>, scenes.newStoreMain, {
  onCloseBtnClick: 'closeBtn',
  upgrade: 'upgradeBtn',
  tooltipAreaClicked: 'tooltipArea',
}) {
  override readonly navigationSettings = new NavigationSettings(true);
  readonly navigatedBack = new Signal();
  readonly mainLine = this.nodes.mainLine;

  override onNavigateBack() {
    this.navigatedBack.emit();
  }

  setCloseBtn(image: AbstractNode) {
    placeImage(this.nodes.closeImageHolder, image);
  }

  setSecurePayment(image: AbstractNode) {
    placeImage(this.nodes.securePaymentHolder, image);
  }

  setUpperDecor(image: AbstractNode | undefined) {
    placeImage(this.nodes.upperDecorHolder, image);
  }

  setLowerDecor(image: AbstractNode | undefined) {
    placeImage(this.nodes.lowerDecorHolder, image);
  }

  setPreview(tier: NewStoreUpgradeType) {
    const name = NewStoreUpgradeType[tier] as keyof typeof upgradeTexts;
    this.nodes.upgradeStates.postStateMachineEvent(name);
    this.nodes.upgradeText.text = upgradeTexts[name];
  }
}

/** The scrolling grid of the options. It does not own the items. */
export class NewStoreOptionsUiControl extends ui(LayoutElementUiControl, scenes.newStoreOptions) {
  private items: readonly SceneUiControlBase[] = [];

  override initializeComponents() {
    const { list, moreBtn } = this.nodes;
    list.scroll.add(this.showWhetherMoreFollows, this);
    moreBtn.clicked.add(() => list.scrollTo(list.maxOffset), this);
  }

  setItems(items: readonly SceneUiControlBase[]) {
    this.items = items;
    for (const { rootNode } of items) this.nodes.list.addContent(rootNode);
  }

  /** Lays the items out, within the height that the main line has left. */
  updateScrollArea(height: number) {
    const { list } = this.nodes;
    const { width } = this.rootNode.boundingRect;
    let bottom = 0;
    for (const [index, { rootNode }] of this.items.entries()) {
      const item = rootNode.boundingRect;
      const columns = Math.floor((width + GAP) / (item.width + GAP));
      const left = (width + GAP - columns * (item.width + GAP)) / 2;
      const top = HEADROOM + Math.floor(index / columns) * (item.height + GAP);
      rootNode.transformModel.setPosition(left + (index % columns) * (item.width + GAP), top);
      bottom = top + item.height;
    }
    this.rootNode.boundingRect = Rectangle.fromSize({ width, height });
    list.viewportSize = { width, height };
    list.contentSize = { width, height: bottom };
    this.showWhetherMoreFollows();
  }

  /** Returns a share of the way, from 0 to 1. */
  getRelativeScrollPosition() {
    const { contentOffset, maxOffset } = this.nodes.list;
    return maxOffset.y > 0 ? contentOffset.y / maxOffset.y : 0;
  }

  scrollTo(relativePosition: number) {
    const { list } = this.nodes;
    list.contentOffset = { x: 0, y: relativePosition * list.maxOffset.y };
  }

  scrollToItem(index: number) {
    const item = this.items[index];
    if (item) this.nodes.list.scrollTo({ x: 0, y: item.rootNode.transformModel.position.y - HEADROOM });
  }

  toggleContentVisibility(visible: boolean) {
    this.nodes.list.contentView.visible = visible;
  }

  private showWhetherMoreFollows() {
    const { list, moreStates } = this.nodes;
    moreStates.postStateMachineEvent(list.maxOffset.y - list.contentOffset.y > GAP ? 'Show' : 'Hide');
  }
}

export class NewStoreStampIndicatorUiControl extends ui(SceneUiControlBase, scenes.newStoreStampIndicator, {
  stampButtonClick: 'stampBtn',
}) {}

export class NewStoreQlmIndicatorUiControl extends ui(SceneUiControlBase, scenes.newStoreQlmIndicator, {
  qlmButtonClick: 'qlmBtn',
}) {}

export class NewStoreTierTooltip extends ui(SceneUiControlBase, scenes.newStoreTierTooltip) {
  show(status: string, points: number) {
    this.nodes.statusText.text = status;
    this.nodes.bonusText.text = `Up to ${points} points for a package`;
  }
}
