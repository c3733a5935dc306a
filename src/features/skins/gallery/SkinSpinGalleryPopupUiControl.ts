import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { Signal } from '#core/signals/Signal';
import { Rectangle } from '#engine/graphics/math/Rectangle';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { ScrollAreaNode } from '#engine/nodes/controls/scrolling/ScrollAreaNode';
import type { ScrollBehaviour } from '#engine/nodes/controls/scrolling/ScrollBehaviour';
import type { ScrollToBehavior } from '#engine/nodes/controls/scrolling/ScrollToBehavior';
import {
  itemSize,
  itemsInScroll,
  skinSpinGalleryDot,
  skinSpinGalleryItem,
  skinSpinGalleryPopup,
} from '../entrance/Skins.scene';
import type { ISelectableSkin } from './SkinSelectionGroup';

export class SkinSpinGalleryDotUiControl extends ui(SceneUiControlBase, skinSpinGalleryDot) {
  post(state: 'idle' | 'active-dot-appear' | 'active-dot-disappear' | 'dot-disappear') {
    this.rootNode.postStateMachineEvent(state);
  }
}

export class SkinSpinGalleryItemUiControl
  extends ui(SceneUiControlBase, skinSpinGalleryItem, { skinClicked: 'skinBtn' })
  implements ISelectableSkin
{
  readonly onSelected = new Signal<[id: number]>();
  id = 0;

  initialize(id: number, name: string, icon: SceneUiControlBase) {
    this.id = id;
    this.nodes.skinNameText.text = name;
    this.nodes.iconHolder.addChild(icon.rootNode);
  }

  select() {
    this.wearing_On();
    this.onSelected.emit(this.id);
  }

  deselect() {
    this.wearing_Off();
  }

  setNew(isNew: boolean) {
    if (isNew) this.novelty_Show();
    else this.novelty_Hide();
  }

  /** A new skin draws the eye once it has come into sight. */
  setInSight(isInSight: boolean) {
    if (!this.nodes.novelty.isInState('Hide')) this.nodes.novelty.postStateMachineEvent(isInSight ? 'Shine' : 'Show');
  }
}

const smallestStep = 0.1;

/** The skins side by side, with arrows, and a dot for each page. */
export class SkinSpinGalleryPopupUiControl extends ui(PopupV3Layout<boolean>, skinSpinGalleryPopup, {
  onLeftButtonClicked: 'leftBtn',
  onRightButtonClicked: 'rightBtn',
  onInfoButtonClicked: 'infoBtn',
}) {
  /** True when the strip has moved back towards its start. */
  readonly onContentScrolled = new Signal<[isBackwards: boolean]>();
  readonly onScrollFinished = new Signal();
  readonly onScrollToFinished = new Signal();
  readonly itemsInScroll = itemsInScroll;
  readonly singleItemWidth = itemSize.width;
  contentScrollNode!: ScrollAreaNode;
  dotsScrollNode!: ScrollAreaNode;
  itemCount = 0;
  override defaultResult = false;
  private lastOffset = 0;

  get contentOffset() {
    return this.contentScrollNode.contentOffset.x;
  }

  override initializeComponents() {
    super.initializeComponents();
    const { contentHolder, itemsLayout, paginatorHolder, paginatorLayout, closeBtn } = this.nodes;
    this.contentScrollNode = this.wrapInScroll(contentHolder, itemsLayout);
    this.dotsScrollNode = this.wrapInScroll(paginatorHolder, paginatorLayout);
    this.dotsScrollNode.touchableArea = Rectangle.EMPTY;
    this.contentScrollNode.scroll.add(this.onScroll, this);
    closeBtn.clicked.add(this.dismiss, this);
  }

  setScrollBehaviors(scrollBehaviour: ScrollBehaviour, scrollToBehaviour: ScrollToBehavior) {
    this.contentScrollNode.scrollBehaviour = scrollBehaviour;
    this.contentScrollNode.scrollToBehaviour = scrollToBehaviour;
    scrollBehaviour.scrollFinished.add(() => this.onScrollFinished.emit(), this);
    scrollToBehaviour.scrollFinished.add(() => this.onScrollToFinished.emit(), this);
  }

  setItems(items: readonly SkinSpinGalleryItemUiControl[]) {
    const { contentScrollNode: area, singleItemWidth: width } = this;
    this.itemCount = items.length;
    const start = Math.max(0, ((itemsInScroll - items.length) * width) / 2);
    for (const [index, { rootNode }] of items.entries()) {
      rootNode.transformModel.x = start + index * width;
      this.nodes.itemsLayout.addChild(rootNode);
    }
    area.contentSize = { width: Math.max(items.length, itemsInScroll) * width, height: itemSize.height };
  }

  setDots(dots: readonly SkinSpinGalleryDotUiControl[]) {
    const { dotsScrollNode: area } = this;
    const width = dots[0]?.rootNode.boundingRect.width ?? 0;
    const start = Math.max(0, (area.viewportSize.width - dots.length * width) / 2);
    for (const [index, { rootNode }] of dots.entries()) {
      rootNode.transformModel.x = start + index * width;
      this.nodes.paginatorLayout.addChild(rootNode);
    }
    area.contentSize = { width: Math.max(area.viewportSize.width, dots.length * width), height: width };
  }

  setPreviousEnabled(isEnabled: boolean) {
    if (isEnabled) this.leftBtn_Up();
    else this.leftBtn_Dis();
  }

  setNextEnabled(isEnabled: boolean) {
    if (isEnabled) this.rightBtn_Up();
    else this.rightBtn_Dis();
  }

  protected override onDisposing() {
    for (const signal of [this.onContentScrolled, this.onScrollFinished, this.onScrollToFinished]) signal.clear();
    super.onDisposing();
  }

  private wrapInScroll(holder: ContainerNode, layout: ContainerNode) {
    const area = new ScrollAreaNode(this.game);
    area.viewportSize = holder.boundingRect.size;
    (layout.parent as ContainerNode).removeChild(layout);
    area.addContent(layout);
    holder.addChild(area);
    return area;
  }

  private onScroll() {
    const { contentOffset, lastOffset } = this;
    if (Math.abs(contentOffset - lastOffset) < smallestStep) return;
    this.lastOffset = contentOffset;
    this.onContentScrolled.emit(contentOffset < lastOffset);
  }
}
