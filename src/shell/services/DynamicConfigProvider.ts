import { DYN_CONFIG_SOURCE_KEY } from '#core/config/DynamicConfigSource';
import { inject } from '#core/di/inject';
import type { JsonObject } from '#core/records/FieldPathTools';
import { IConsistentKeyValueStorage } from '#core/storage/IConsistentKeyValueStorage';
import { ConfigReader, DynamicConfigException } from '#net/config/ConfigReader';
import { seedOf } from '#net/config/seedOf';
import { applicationVersion, configEndpoints, isDevMode } from '../buildSettings';
import { host } from '../envelope/host';
import { DeviceInfo } from './DeviceInfo';
import type { JsonRequestResult } from './JsonRequestLoader';
import { getJSONRequest } from './TimedLoader';

export enum NativeConfigSource {
  Prod = 'Prod',
  PreProd = 'PreProd',
  Stage = 'Stage',
  IncludedInBuildAsUserChoice = 'IncludedInBuildAsUserChoice',
}

/** Decides where the configuration comes from. Only a developer's build has a choice. */
export class DynamicConfigProvider {
  baseAddress = configEndpoints.production;
  private source = NativeConfigSource.Prod;
  private readonly storage = inject(IConsistentKeyValueStorage);
  private readonly deviceInfo = inject(DeviceInfo);

  identifyConfigSource() {
    const stored = this.getStoredConfigSrc();
    if (!isDevMode()) this.choose(NativeConfigSource.Prod, configEndpoints.production);
    else if (!stored) this.choose(NativeConfigSource.PreProd, configEndpoints.preProduction);
    else if (stored === 'IncludedInBuildAsUserChoice') this.choose(NativeConfigSource.IncludedInBuildAsUserChoice);
    else this.choose(NativeConfigSource.Stage, stored);
  }

  getConfigSource(): NativeConfigSource {
    return this.source;
  }

  /** What the client's developer command has stored. */
  getStoredConfigSrc(): string | undefined {
    return this.storage.get(DYN_CONFIG_SOURCE_KEY);
  }

  async getConfig(): Promise<JsonObject> {
    this.identifyConfigSource();
    const isIncluded = this.source === NativeConfigSource.IncludedInBuildAsUserChoice;
    const text = isIncluded ? JSON.stringify(host.client_settings?.dynamic_config ?? null) : await this.downloadAsync();
    const prefixes = [this.deviceInfo.getInfo().os];
    return new ConfigReader({ prefixes, applicationVersion, seed: seedOf(this.storage) }).read(text);
  }

  private choose(source: NativeConfigSource, baseAddress = this.baseAddress) {
    this.source = source;
    this.baseAddress = baseAddress;
  }

  private async downloadAsync(): Promise<string> {
    const result = await new Promise<JsonRequestResult>((answer) => getJSONRequest(this.baseAddress, answer).load());
    if (result.isSuccess()) return result.getData();
    throw new DynamicConfigException(`The configuration did not load: ${result.errorText ?? result.getStatus()}`);
  }
}
