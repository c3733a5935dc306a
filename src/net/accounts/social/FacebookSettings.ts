import type { IDynamicConfig } from '#core/config/IDynamicConfig';
import { int } from '#core/records/fields';

/** Facebook's Limited Data Use. */
export class DataProcessingOptions {
  static NOT_LIMITED = new DataProcessingOptions([]);
  /** With both 0, Facebook finds the location itself. */
  static LIMITED_WITH_GEOLOCATION = DataProcessingOptions.createLimitedOptionsWithLocation(0, 0);

  constructor(
    readonly options: readonly string[],
    readonly country?: number,
    readonly state?: number,
  ) {}

  static createLimitedOptionsWithLocation(country: number, state: number) {
    return new DataProcessingOptions(['LDU'], country, state);
  }
}

export class FacebookSettings {
  constructor(
    readonly appId: string | undefined,
    readonly appName: string | undefined,
    readonly apiVersion: string | undefined,
    readonly responseTimeout: number,
    readonly friendsLimit: number,
    readonly dataProcessingOptions: DataProcessingOptions,
    readonly clientToken: string | undefined,
  ) {}
}

export class DynamicConfigFacebookSettings extends FacebookSettings {
  static readonly RESPONSE_TIMEOUT = 30_000;

  constructor(dynamicConfig: IDynamicConfig) {
    super(
      dynamicConfig.tryGetString('other:app_id'),
      dynamicConfig.tryGetString('other:app_name'),
      dynamicConfig.tryGetString('social:fb_api_version'),
      DynamicConfigFacebookSettings.RESPONSE_TIMEOUT,
      dynamicConfig.tryGet(int, 'social:fb_friends_page_size') ?? 0,
      DataProcessingOptions.LIMITED_WITH_GEOLOCATION,
      dynamicConfig.tryGetString('other:client_token'),
    );
  }
}
