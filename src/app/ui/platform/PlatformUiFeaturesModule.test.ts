import { expect, test } from 'vitest';
import { LifetimeScope } from '#core/di/LifetimeScope';
import { ClientType } from '#core/host/ClientType';
import { IVarnicaDeviceInfo } from '#core/host/IVarnicaDeviceInfo';
import { PlatformType } from '#core/host/PlatformType';
import { IPlatformUiFeatures } from './IPlatformUiFeatures';
import { PlatformUiFeaturesModule } from './PlatformUiFeaturesModule';

test.each([
  [PlatformType.WEB, ClientType.WEB, 'PlatformUiFeaturesBase'],
  [PlatformType.WEB, ClientType.VIP_FB, 'PlatformUiFeaturesVip'],
  [PlatformType.PWA, ClientType.WEB, 'PlatformUiFeaturesVip'],
  [PlatformType.SecretStore, ClientType.VIP_WP, 'SecretStorePlatformUiFeatures'],
])('platform %i with client type %i has the %s', (platformType, clientType, expected) => {
  const scope = new LifetimeScope('test', (builder) => {
    builder.register(IVarnicaDeviceInfo, () => ({ platformType, clientType }) as IVarnicaDeviceInfo);
    builder.registerModule(new PlatformUiFeaturesModule());
  });
  expect(scope.resolve(IPlatformUiFeatures).constructor.name).toBe(expected);
});
