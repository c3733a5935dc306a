import { service } from '#core/di/service';
import type { MilestoneStatuses } from '#framework/enums/MilestoneStatuses';

export interface IMissionMilestone {
  readonly status: MilestoneStatuses;
  readonly tasks: readonly {
    readonly goal?: { readonly values: readonly { readonly propertyName?: string; readonly value?: unknown }[] };
  }[];
}

/** The mission map, as far as the lobby asks about it. */
export interface IZuviZezoravavGameDataService {
  getMilestonesInfo(): readonly IMissionMilestone[];
}
export const IZuviZezoravavGameDataService = service<IZuviZezoravavGameDataService>('IZuviZezoravavGameDataService');
