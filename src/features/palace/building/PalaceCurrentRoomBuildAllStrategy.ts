import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { IPalaceService } from '../data/PalaceService';
import { PalaceBuildAllRoomSelectionStrategy } from '../data/palaceTypes';

/** Tells which room "build all" builds. */
export interface IPalaceBuildAllRoomStrategy {
  readonly strategyType: PalaceBuildAllRoomSelectionStrategy;
  defineRoomForBuildAllExecutionAsync(): Promise<number>;
}
export const IPalaceBuildAllRoomStrategy = service<IPalaceBuildAllRoomStrategy>('IPalaceBuildAllRoomStrategy');

export class PalaceCurrentRoomBuildAllStrategy implements IPalaceBuildAllRoomStrategy {
  readonly strategyType = PalaceBuildAllRoomSelectionStrategy.CurrentRoom;
  private readonly palaceService = inject(IPalaceService);

  async defineRoomForBuildAllExecutionAsync() {
    return (await this.palaceService.getConfigurationWithCacheAsync()).currentRoomLevel;
  }
}
