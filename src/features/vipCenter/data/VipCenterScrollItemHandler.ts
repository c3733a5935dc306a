import { Signal } from '#core/signals/Signal';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import type { VipCenterGroupType } from '../VipCenterOpenParams';
import type { VipCenterItemModelBase } from './vipCenterItems';

/** Knows the items of the shown group and which of them is current. Feed and sidebar list them alike. */
export class VipCenterScrollItemHandler {
  readonly currentItemChanged = new Signal();
  contentItems: readonly VipCenterItemModelBase[] = [];
  currentItemIndex = 0;
  previousItemIndex = -1;
  checkedItem: VipCenterItemModelBase | undefined;
  private all: readonly VipCenterItemModelBase[] = [];
  private readonly attached = new Set<VipCenterItemModelBase>();

  get sidebarItems() {
    return this.contentItems;
  }

  get currentSidebarItemIndex() {
    return this.currentItemIndex;
  }

  get previousSidebarItemIndex() {
    return this.previousItemIndex;
  }

  get currentContentItem(): VipCenterItemModelBase | undefined {
    return this.contentItems[this.currentItemIndex];
  }

  get currentSidebarItem() {
    return this.currentContentItem;
  }

  get previousSidebarItem(): VipCenterItemModelBase | undefined {
    return this.contentItems[this.previousItemIndex];
  }

  get isCurrentItemFirst() {
    return this.currentItemIndex === 0;
  }

  get isCurrentItemLast() {
    return this.currentItemIndex >= this.contentItems.length - 1;
  }

  setItems(items: readonly VipCenterItemModelBase[]) {
    this.all = items;
    this.attached.clear();
    this.checkedItem = undefined;
  }

  setGroupType(groupType: VipCenterGroupType) {
    this.contentItems = this.all.filter((item) => item.groupType === groupType);
    this.currentItemIndex = 0;
    this.previousItemIndex = -1;
  }

  /** At an end of the feed it stays where it is. */
  next() {
    this.setSidebarItem(this.currentItemIndex + 1);
  }

  previous() {
    this.setSidebarItem(this.currentItemIndex - 1);
  }

  setSidebarItem(index: number) {
    const last = Math.max(0, this.contentItems.length - 1);
    this.previousItemIndex = this.currentItemIndex;
    this.currentItemIndex = MathHelper.clamp(index, 0, last);
    this.currentItemChanged.emit();
  }

  makeCurrentSidebarItemChecked() {
    this.checkedItem = this.currentSidebarItem;
  }

  /** Adds an item that only an action of the current one leads to. */
  attach(item: VipCenterItemModelBase) {
    this.attached.add(item);
    this.contentItems = this.contentItems.toSpliced(this.currentItemIndex + 1, 0, item);
  }

  removeAttached() {
    this.contentItems = this.contentItems.filter((item) => !this.attached.has(item));
    this.attached.clear();
  }

  /** Returns where the item stood, or -1. The item in focus stays in focus, unless it is the one that goes. */
  remove(id: string) {
    const index = this.contentItems.findIndex((item) => item.id === id);
    if (index < 0) return index;
    this.all = this.all.filter((item) => item.id !== id);
    this.contentItems = this.contentItems.toSpliced(index, 1);
    if (index < this.currentItemIndex || this.currentItemIndex === this.contentItems.length) {
      this.currentItemIndex = Math.max(0, this.currentItemIndex - 1);
    }
    this.previousItemIndex = -1;
    return index;
  }
}
export { VipCenterScrollItemHandler as IVipCenterScrollItemHandler };
