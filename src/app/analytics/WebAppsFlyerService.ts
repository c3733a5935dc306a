import type { IAppsFlyerService } from './IAppsFlyerService';

/** A page has no attribution kit. */
export class WebAppsFlyerService implements IAppsFlyerService {
  async initialize() {}

  getAppsflyerId() {
    return '';
  }

  getSdkVersion() {
    return '';
  }

  checkFirstLaunch(_conversionData: unknown) {
    return false;
  }
}
