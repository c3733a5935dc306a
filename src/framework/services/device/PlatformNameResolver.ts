import type { IVarnicaDeviceInfo } from '#core/host/IVarnicaDeviceInfo';
import { PlatformType } from '#core/host/PlatformType';

const NAMES: Partial<Record<PlatformType, string>> = {
  [PlatformType.IOS]: 'Apple',
  [PlatformType.Android]: 'Google',
  [PlatformType.WP8]: 'Windows 8',
  [PlatformType.W10]: 'Windows 10',
};
const OWN_MARKETPLACES = ['TOLV', 'Amazon'];

export class PlatformNameResolver {
  static getPlatformByDeviceInfo({
    platformType,
    platformName,
  }: Pick<IVarnicaDeviceInfo, 'platformType' | 'platformName'>): string {
    return OWN_MARKETPLACES.includes(platformName) ? platformName : (NAMES[platformType] ?? 'Web');
  }
}
