import { GameStageBase } from '#app/stages/GameStageBase';
import { ReloginTarget } from '#app/stages/params/PreLobbyMode';
import type { SecretStoreStageParams } from '#app/stages/params/SecretStoreStageParams';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';
import { runAndForget } from '#core/tasks/tasks';
import { SecretStoreController, SecretStoreScreen } from './SecretStoreController';

export class SecretStoreStage extends GameStageBase<SecretStoreStageParams> {
  declare screen: SecretStoreScreen;
  override reloginTarget = ReloginTarget.SecretStore;

  private readonly controls = inject(IUiControlFactory);
  private readonly controllers = inject(IControllerFactory);

  override async preLoad(parameters: SecretStoreStageParams) {
    await super.preLoad(parameters);
    this.screen = this.owns(
      await this.controls.createAndInitializeAsync(SecretStoreScreen, { token: this.cancellationToken }),
    );
  }

  override async onLoad() {
    await super.onLoad();
    // The news of the lobby has no place over the store.
    this.owns(this.blockingQueue.holdNews());
  }

  override async onRun() {
    const store = this.controllers
      .createEx(SecretStoreController, this.screen, this.parameters.inAppMessages)
      .withContext(this.screen);
    runAndForget(store.runAsync(this.cancellationToken), this, 'The secret store has failed');
  }
}
