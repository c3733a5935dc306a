import { inject } from '#core/di/inject';
import { ArgumentException, InvalidOperationException } from '#core/errors';
import { applicationVersion } from '../buildSettings';
import { host } from '../envelope/host';
import { DeviceInfo } from './DeviceInfo';
import { EnvironmentsService } from './EnvironmentsService';
import { NativeDynamicConfig } from './NativeDynamicConfig';
import { ScriptLoader } from './ScriptLoader';
import { Settings } from './Settings';

export interface StageChoice {
  readonly stage: string;
  readonly resourcesHeight: number;
  readonly doNotAsk: boolean;
}

const clientFolder = 'casino';
const libraryFile = 'uitest.js';

/** What developers and the UI-test automation can call in a phone build. */
export class ExposedAPI {
  private readonly settings = inject(Settings);
  private readonly dynamicConfig = inject(NativeDynamicConfig);
  private readonly scriptLoader = inject(ScriptLoader);
  private readonly environmentsService = inject(EnvironmentsService);
  private readonly deviceInfo = inject(DeviceInfo);

  /** Loads it from the resources server of the chosen stage. The time in its address leads past all caches. */
  async uitest_load_library() {
    const base = this.settings.getItem('stage');
    if (!base) throw new InvalidOperationException('No stage is chosen');
    if (!this.dynamicConfig.getAll()) await this.dynamicConfig.initialize();
    const flag = this.dynamicConfig.get('other', 'enable_cid');
    const cid = flag === undefined || flag ? [`cid_${Date.now()}`] : [];
    await this.scriptLoader.loadSingle([base, clientFolder, 'ng_client', ...cid, 'release', libraryFile].join('/'));
  }

  async setConfig({ stage, resourcesHeight, doNotAsk }: StageChoice) {
    const environments = await this.environmentsService.getEnvironmentsInfo();
    const environment = this.environmentsService.getEnvironmentByName(environments, stage);
    if (!environment) throw new ArgumentException(`There is no environment "${stage}"`);
    this.settings.setItem('stage', `${environment.resourcesServer}/brindlex`);
    this.settings.setItem('stageLabel', stage);
    this.settings.setItem('resourcesHeight', resourcesHeight);
    this.settings.setItem('doNotAsk', doNotAsk);
  }

  getExternalDeviceInfo() {
    const info = this.deviceInfo.getInfo();
    const { platform, version, uuid, manufacturer, vendorType, serial, macAddress, imei, advertisingId, os } = info;
    return {
      platform,
      version,
      uuid,
      manufacturer,
      vendorType,
      serial,
      macAddress,
      imei,
      advertisingId,
      os,
      androidId: 'androidId',
      model: host.getDeviceName() || info.model,
      carrier: info.currentCarrier,
      connectionType: info.connection?.type,
      memory: this.deviceInfo.extDeviceInfo.memory,
      architecture: navigator.platform.split(' ').at(-1),
      applicationVersion,
    };
  }
}
