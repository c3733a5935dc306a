import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { TrackLoginStrategy } from '#net/accounts/TrackLoginStrategy';
import { UserInfoProvider } from '#net/accounts/UserInfoProvider';
import { UserServiceWirelockModule } from '#net/accounts/UserServiceWirelockModule';
import { IAgeGateController } from '../requests/failureControllers';

const UNKNOWN_AGE = 0;

export class WebUserServiceModule extends UserServiceWirelockModule {
  override load(builder: ContainerBuilder) {
    super.load(builder);
    builder.registerType(TrackLoginStrategy).singleInstance();
    builder
      .register(
        UserInfoProvider,
        (scope) =>
          new UserInfoProvider(
            async (asksPlayer, token) =>
              (await scope.resolveOptional(IAgeGateController)?.getUserAgeAsync(asksPlayer, token)) ?? UNKNOWN_AGE,
          ),
      )
      .externallyOwned();
  }
}
