import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { list } from '#core/records/fields';
import { get, restApi } from '#framework/api/pipeline/restApi';
import { UserChangedEvent } from '#framework/services/session/sessionEvents';

export class SuperWinResponse {
  supportedMachineIds = list(Number, []);
  /** The player's own groups that can have a super win. */
  eligibleGroups = list(String, []);
}

export class SuperWinApi extends restApi('SuperWin', { getSettingsAsync: get('settings', SuperWinResponse) }) {}

export class SuperWinSettings {
  readonly supportedMachineIds: readonly number[];
  readonly superWinEligibleGroups: readonly string[];

  constructor({ supportedMachineIds, eligibleGroups }: SuperWinResponse) {
    this.supportedMachineIds = supportedMachineIds;
    this.superWinEligibleGroups = eligibleGroups;
  }
}

/** Knows in which machines the player can have a super win. */
export class SuperWinService {
  private readonly api = inject(SuperWinApi);
  private readonly listening = listens(
    this,
    on(UserChangedEvent, () => (this.settings = undefined)),
  );
  private settings: SuperWinSettings | undefined;

  /** Reads the settings until they name a machine: the first levels may have none. */
  async isPossibleAsync(machineId: number): Promise<boolean> {
    if (!this.settings?.supportedMachineIds.length) {
      this.settings = new SuperWinSettings(await this.api.getSettingsAsync());
    }
    const { supportedMachineIds, superWinEligibleGroups } = this.settings;
    return superWinEligibleGroups.length > 0 && supportedMachineIds.includes(machineId);
  }
}
export { SuperWinService as ISuperWinService };
