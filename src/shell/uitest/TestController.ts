import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { ExternalApi } from '#core/host/ExternalApi';
import { IDeviceStorage } from '#core/storage/IDeviceStorage';
import { IUserServiceFacade } from '#net/accounts/UserServiceFacade';
import { IDebugDisplay, IServicePopupLauncher } from './developerServices';

/** Carries out what hot keys and automation commands share. */
export class TestController {
  private readonly scope = inject(ILifetimeScope);
  private readonly userService = inject(IUserServiceFacade);
  private readonly deviceStorage = inject(IDeviceStorage);
  private readonly externalApi = inject(ExternalApi);

  get debugDisplay(): IDebugDisplay {
    return this.scope.resolve(IDebugDisplay);
  }

  /** Starts again as a new installation. */
  resetApp() {
    this.clearAuthContext();
    (this.deviceStorage as Partial<Storage>).clear?.();
    this.externalApi.reloadApp();
  }

  async showServicePopupAsync() {
    await this.scope.resolve(IServicePopupLauncher).showAsync();
  }

  /** The device forgets its sign-in; the account stays on the server. */
  clearAuthContext() {
    this.userService.logout();
  }
}
export { TestController as ITestController };
