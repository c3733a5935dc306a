import { inject } from '#core/di/inject';
import type { Signal } from '#core/signals/Signal';
import type { Handle } from '#core/tasks/Handle';
import type { PalaceBuildingController } from '../building/PalaceBuildingController';
import { IPalaceExceptionHandler } from '../data/PalaceExceptionHandler';
import {
  type PalaceNavigationCommander,
  PalaceScrollSource,
  PalaceSectionVisibilityChangeDirection,
} from '../data/palaceTypes';

/** Something with which the player asks for the room above or below. */
export interface IPalaceNavigationCommander {
  readonly upScrollRequested: Signal;
  readonly downScrollRequested: Signal;
  /** Tells where there is a room. */
  setAvailableDirections(isUpAvailable: boolean, isDownAvailable: boolean): void;
}

const { None, Top, Bottom } = PalaceSectionVisibilityChangeDirection;

/** Leads the requests of all commanders to the building, one at a time. */
export class PalaceNavigationCommandersController {
  private readonly commanders = new Map<PalaceNavigationCommander, IPalaceNavigationCommander>();
  private readonly subscriptions = new Map<PalaceNavigationCommander, readonly Handle[]>();
  private readonly blockingFactors = new Set<string>();
  private processedDirection = None;
  private building: PalaceBuildingController | undefined;
  private readonly palaceExceptionHandler = inject(IPalaceExceptionHandler);

  /** From now on, requests move this building. */
  initialize(building: PalaceBuildingController) {
    this.building = building;
    this.update();
  }

  attachCommander(kind: PalaceNavigationCommander, commander: IPalaceNavigationCommander) {
    if (this.commanders.has(kind)) return;
    this.commanders.set(kind, commander);
    this.subscriptions.set(kind, [
      commander.upScrollRequested.add(() => this.scrollAsync(Top), this),
      commander.downScrollRequested.add(() => this.scrollAsync(Bottom), this),
    ]);
    this.update();
  }

  detachCommander(kind: PalaceNavigationCommander) {
    for (const subscription of this.subscriptions.get(kind) ?? []) subscription.dispose();
    this.subscriptions.delete(kind);
    this.commanders.delete(kind);
  }

  /** While one factor is left, all requests are ignored. */
  setBlocked(factor: string, isBlocked: boolean) {
    if (isBlocked) this.blockingFactors.add(factor);
    else this.blockingFactors.delete(factor);
    this.update();
  }

  update() {
    const { building, blockingFactors } = this;
    const isFree = !!building && !blockingFactors.size;
    const level = building?.currentFocusedLevel ?? 0;
    for (const commander of this.commanders.values()) {
      commander.setAvailableDirections(isFree && level < building.highestRoomLevel, isFree && level > 1);
    }
  }

  private async scrollAsync(direction: PalaceSectionVisibilityChangeDirection) {
    const { building } = this;
    if (!building || this.blockingFactors.size || this.processedDirection !== None) return;
    this.processedDirection = direction;
    try {
      const level = building.currentFocusedLevel + (direction === Top ? 1 : -1);
      await building.scrollToLevelAsync(level, PalaceScrollSource.NavigationButtons);
    } catch (error) {
      await this.palaceExceptionHandler.handleExceptionInFeature(error, 'Could not show the next room');
    } finally {
      this.processedDirection = None;
      this.update();
    }
  }
}
