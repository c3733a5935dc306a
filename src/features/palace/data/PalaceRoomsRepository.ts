import { listens, on } from '#core/bus/handles';
import { PalaceItemResult, PalaceItemResultDto, PalaceTrophyDto } from '#framework/api/palace/palaceRecords';
import { UserChangedEvent } from '#framework/services/session/sessionEvents';
import {
  PalaceProgressDataUpdated,
  PalaceRoomCompletedEventInternal,
  PalaceRoomItemPurchasedInternal,
} from './palaceMessages';
import { PalaceSectionConfiguration } from './palaceModels';
import { PalaceLevelType, PalaceRoomItemType, PalaceSectionState } from './palaceTypes';

/** Knows the levels of the building that were read so far, and keeps them current. */
export class PalaceRoomsRepository {
  private readonly sections = new Map<number, PalaceSectionConfiguration>();
  private orderedRoomIdList: readonly number[] = [];
  private readonly listening = listens(
    this,
    on(PalaceProgressDataUpdated, this.update),
    on(PalaceRoomItemPurchasedInternal, this.addItem),
    on(PalaceRoomCompletedEventInternal, this.completeRoom),
    on(UserChangedEvent, () => this.sections.clear()),
  );

  /** The foot and the top of the building are always known. */
  getSectionConfigurationByLevel(level: number): PalaceSectionConfiguration | undefined {
    const isRoom = level >= 1 && level <= this.orderedRoomIdList.length;
    return isRoom ? this.sections.get(level) : new PalaceSectionConfiguration(level, PalaceLevelType.Blocker);
  }

  getLevelByRoomId(roomId: number): number {
    return this.orderedRoomIdList.indexOf(roomId) + 1;
  }

  getMaxAvailableDefaultLevel(): number {
    const available = [...this.sections.values()].filter(
      ({ levelType, status }) => levelType === PalaceLevelType.Default && status !== PalaceSectionState.LOCKED,
    );
    return Math.max(0, ...available.map(({ level }) => level));
  }

  /** Each room must be read again before the player sees it the next time. */
  outdate() {
    for (const section of this.sections.values()) section.cacheIsDirty = true;
  }

  private update({ orderedRoomIdList, sectionsConfiguration }: PalaceProgressDataUpdated) {
    this.orderedRoomIdList = orderedRoomIdList;
    for (const section of sectionsConfiguration) this.sections.set(section.level, section);
  }

  private addItem({ roomId, itemId, itemType }: PalaceRoomItemPurchasedInternal) {
    const { items = [], trophies = [] } = this.sections.get(this.getLevelByRoomId(roomId)) ?? {};
    if (itemType === PalaceRoomItemType.Trophy) {
      trophies.push(Object.assign(new PalaceTrophyDto(), { id: itemId, position: trophies.length + 1 }));
    } else if (!items.some((item) => item.itemId === itemId)) {
      const result = itemType === PalaceRoomItemType.Special ? PalaceItemResult.WON : PalaceItemResult.BUILT;
      items.push(Object.assign(new PalaceItemResultDto(), { itemId, result }));
    }
  }

  private completeRoom({ roomId }: PalaceRoomCompletedEventInternal) {
    const section = this.sections.get(this.getLevelByRoomId(roomId));
    if (section) section.status = PalaceSectionState.COMPLETED;
  }
}
export { PalaceRoomsRepository as IPalaceRoomsRepository };
