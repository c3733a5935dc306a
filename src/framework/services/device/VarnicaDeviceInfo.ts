import { ClientType, ClientTypeTools } from '#core/host/ClientType';
import { ExternalApiBase } from '#core/host/ExternalApiBase';
import { DeviceType, type IVarnicaDeviceInfo } from '#core/host/IVarnicaDeviceInfo';
import { PlatformType, PlatformTypeTools } from '#core/host/PlatformType';

/** What some browsers tell of the memory. */
interface MemoryReports {
  readonly navigator?: { readonly deviceMemory?: number };
  readonly performance?: { readonly memory?: { readonly usedJSHeapSize: number; readonly jsHeapSizeLimit: number } };
}
const reports = globalThis as MemoryReports;
const GIGABYTE = 2 ** 30;

/** The device as the variables of the host describe it. A platform that knows more overrides it. */
export class VarnicaDeviceInfo implements IVarnicaDeviceInfo {
  protected readonly host = ExternalApiBase.instance;

  readonly platformType: PlatformType =
    PlatformTypeTools.tryParse(this.variable('platformType') ?? '') ??
    (this.host.isNative() ? PlatformType.Android : PlatformType.WEB);
  readonly platformName: string = this.variable('platformName') ?? PlatformType[this.platformType];
  readonly marketType: string = this.variable('marketType') ?? '';
  readonly clientType: ClientType = ClientTypeTools.tryParse(this.variable('client_type_id') ?? '') ?? ClientType.WEB;
  readonly applicationVersion: string = this.variable('applicationVersion') ?? '1.0';
  readonly systemArchitecture: string = this.variable('systemArchitecture') ?? 'unknown';
  readonly hardwareDeviceType: DeviceType = this.host.isNative() ? DeviceType.Phone : DeviceType.Unknown;
  readonly gaid = this.variable('gaid');
  readonly ramTotal = Number(this.variable('ramTotal')) || (reports.navigator?.deviceMemory ?? 0) * GIGABYTE;

  get ramUsageByApp(): number {
    return reports.performance?.memory?.usedJSHeapSize ?? 0;
  }

  get ramAvailable(): number {
    return (reports.performance?.memory?.jsHeapSizeLimit ?? 0) - this.ramUsageByApp;
  }

  get availableDeviceFreeSpace(): number {
    return Number(this.variable('availableDeviceFreeSpace')) || 0;
  }

  private variable(name: string): string | undefined {
    const value = this.host.getVar(name);
    return typeof value === 'string' || typeof value === 'number' ? String(value) : undefined;
  }
}
