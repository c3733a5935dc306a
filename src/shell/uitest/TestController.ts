import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { ExternalApi } from '#core/host/ExternalApi';
import { IDeviceStorage } from '#core/storage/IDeviceStorage';
import { IUserServiceFacade } from '#net/accounts/UserServiceFacade';

// The developer tools register these two.
export interface IDebugDisplay {
  switchMode(): void;
}
// Unprovided: the developer tools are not built yet.
export const IDebugDisplay = service<IDebugDisplay>('IDebugDisplay');

export interface IServicePopupLauncher {
  showAsync(): Promise<void>;
}
// Unprovided: the developer tools are not built yet.
export const IServicePopupLauncher = service<IServicePopupLauncher>('IServicePopupLauncher');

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
