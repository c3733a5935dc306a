import { inject } from '#core/di/inject';
import { IFastSpinConfigurationProvider } from '#framework/api/slots/FastSpinConfigurationProvider';
import { SlotConfigurationProvider } from '#framework/api/slots/SlotConfigurationProvider';
import { IDynamicConfigProvider } from '#framework/assets/dynamic/IDynamicConfigProvider';

export class SlotConfigurationPreloader {
  private readonly provider = inject(SlotConfigurationProvider);
  private readonly dynamicConfig = inject.optional(IDynamicConfigProvider);

  async preloadConfigurationAsync() {
    const supported = await this.dynamicConfig?.getVezavSupportedBonusGamesAsync();
    if (supported?.slotBonuses) this.provider.setBonusGames(supported.slotBonuses);
  }
}

export class FastSpinConfigurationPreloader {
  private readonly provider = inject(IFastSpinConfigurationProvider);
  private readonly dynamicConfig = inject.optional(IDynamicConfigProvider);

  async preloadConfigurationAsync() {
    const byMachineId = await this.dynamicConfig?.getFastSpinConfigAsync();
    if (byMachineId) this.provider.setConfiguration(byMachineId);
  }
}
