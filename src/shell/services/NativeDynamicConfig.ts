import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { FieldPathTools, type JsonObject } from '#core/records/FieldPathTools';
import { DynamicConfigProvider, type NativeConfigSource } from './DynamicConfigProvider';

/** The dynamic configuration as the phone's services read it, beside the client. */
export class NativeDynamicConfig {
  private data: JsonObject | undefined;
  private readonly provider = inject(DynamicConfigProvider);

  get configSource(): NativeConfigSource {
    return this.provider.getConfigSource();
  }

  async initialize() {
    this.data = await this.provider.getConfig();
  }

  /** A stage never falls back to the common values. A missing key gives nothing; a missing section or stage fails. */
  get(section: string, key: string, stage?: string): unknown {
    const path = stage ? ['stage_specific', stage, section] : ['common', section];
    const values = path.reduce<unknown>((data, name) => FieldPathTools.getField(data, name), this.data);
    return FieldPathTools.hasField(values, key) ? (values as JsonObject)[key] : undefined;
  }

  /** Returns nothing before `initialize` has ended. */
  getAll(): JsonObject | undefined {
    return this.data;
  }
}

export class SettingsPopupConfiguration {
  readonly dynamicConfig = inject(NativeDynamicConfig);
}

/** A developer's build binds its own settings under this. */
export type IDevConfig = object;
export const IDevConfig = service<IDevConfig>('IDevConfig');
