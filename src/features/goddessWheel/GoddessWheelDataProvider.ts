import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import {
  GoddessWheelApi,
  type GoddessWheelConfiguration,
  type GoddessWheelSpinResult,
  type GoddessWheelStatus,
} from './GoddessWheelApi';

export interface IWheelDataProvider {
  getStatusAsync(token?: CancellationToken): Promise<GoddessWheelStatus>;
  getWheelConfigurationAsync(token?: CancellationToken): Promise<GoddessWheelConfiguration>;
  /** Spins the wheel. A repeat with the same id answers as the first call did. */
  snipAsync(requestGUID: string, token?: CancellationToken): Promise<GoddessWheelSpinResult>;
}
export const IWheelDataProvider = service<IWheelDataProvider>('IWheelDataProvider');

export class GoddessWheelDataProvider implements IWheelDataProvider {
  private readonly api = inject(GoddessWheelApi);

  getStatusAsync(token?: CancellationToken) {
    return this.api.getStatusAsync(token);
  }

  getWheelConfigurationAsync(token?: CancellationToken) {
    return this.api.getWheelConfigurationAsync(token);
  }

  snipAsync(requestGUID: string, token?: CancellationToken) {
    return this.api.snipAsync(requestGUID, token);
  }
}
