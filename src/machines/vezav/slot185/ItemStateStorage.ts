import { inject } from '#core/di/inject';
import { int, list } from '#core/records/fields';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import { IGameSession } from '#framework/services/session/IGameSession';

export class StoredItemState {
  itemId = int();
  pageId = int();
  /** The last growth of the item. */
  state = int();
  stateWasShowed = false;
}

/** Remembers on the device which changes of the market the player has seen. */
export class ItemStateStorage {
  private readonly storage = inject(IConsistentKeyValueStorage);
  private readonly key = `FarmMarket_${inject(IGameSession).sessionInfo?.userDbId}`;
  private readonly items = this.storage.get(list.of(StoredItemState), this.key, []);

  getStoreItemInfo(itemId: number, pageId: number): Readonly<StoredItemState> | undefined {
    return this.items.find((item) => item.itemId === itemId && item.pageId === pageId);
  }

  setItemState(itemId: number, pageId: number, state: number) {
    this.itemOf(itemId, pageId).state = state;
  }

  setItemStateWasShowed(itemId: number, pageId: number, wasShowed: boolean) {
    this.itemOf(itemId, pageId).stateWasShowed = wasShowed;
  }

  /** Writes the changes. */
  flush() {
    this.storage.set(list.of(StoredItemState), this.key, this.items);
  }

  private itemOf(itemId: number, pageId: number) {
    const known = this.items.find((item) => item.itemId === itemId && item.pageId === pageId);
    if (known) return known;
    const item = Object.assign(new StoredItemState(), { itemId, pageId, state: -1 });
    this.items.push(item);
    return item;
  }
}
