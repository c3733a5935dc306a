import { service } from '#core/di/service';

/** Tells which campaign has brought the player. */
export interface IAppsFlyerService {
  initialize(): Promise<void>;
  getAppsflyerId(): string;
  getSdkVersion(): string;
  checkFirstLaunch(conversionData: unknown): boolean;
}
export const IAppsFlyerService = service<IAppsFlyerService>('IAppsFlyerService');
