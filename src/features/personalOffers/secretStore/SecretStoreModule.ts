import { ISecretStorePreloader, preloadPatience } from '#app/stages/IPreloader';
import { ISecretStoreStage } from '#app/stages/stageOpeners';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, withTimeout } from '#core/tasks/tasks';
import type { InAppMessage } from '#framework/api/inapp/InAppMessage';
import { InAppEvents } from '#framework/enums/InAppEvents';
import { IInAppDataProvider } from '#framework/services/inapp/InAppDataProvider';

class SecretStorePreloader implements ISecretStorePreloader {
  inAppMessages: readonly InAppMessage[] = [];

  private readonly inApps = inject(IInAppDataProvider);

  async loadAsync(token: CancellationToken) {
    const read = () => withTimeout(this.inApps.getInnAppsAsync(InAppEvents.Login, undefined, token), preloadPatience);
    this.inAppMessages = (await guardAsync(this, 'Could not read the in-app messages', read)) ?? [];
  }
}

const openSecretStore: ISecretStoreStage = async (stages) =>
  stages.getStage((await import('./SecretStoreStage')).SecretStoreStage);

export class SecretStoreModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(SecretStorePreloader).as(ISecretStorePreloader);
    builder.registerInstance(openSecretStore).as(ISecretStoreStage);
  }
}
