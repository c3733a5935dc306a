import { DynamicComponentLoadingStatus } from '../enums/DynamicComponentLoadingStatus';

/** How far the dynamic components of each machine are loaded. */
export class SlotPreloadingStatusProvider {
  private readonly statuses = new Map<number, DynamicComponentLoadingStatus>();

  setStatus(machineId: number, status: DynamicComponentLoadingStatus) {
    this.statuses.set(machineId, status);
  }

  contains(machineId: number) {
    return this.statuses.has(machineId);
  }

  getPreloadingStatus(machineId: number) {
    return this.statuses.get(machineId) ?? DynamicComponentLoadingStatus.NotSupported;
  }

  isPreloadingCompleted(machineId: number) {
    return this.getPreloadingStatus(machineId) === DynamicComponentLoadingStatus.Completed;
  }
}
export { SlotPreloadingStatusProvider as ISlotPreloadingStatusProvider };
