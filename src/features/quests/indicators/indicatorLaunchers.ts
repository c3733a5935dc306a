import { type ICommonLobbyController } from '#app/lobby/hosted/lobbyFeatures';
import { type IStage } from '#app/stages/IStage';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { type UiController } from '#app/ui/controllers/UiController';
import { stopAndDispose } from '#core/controllers/Controller';
import { inject } from '#core/di/inject';
import { runAndForget } from '#core/tasks/tasks';
import { type ContainerNode } from '#engine/nodes/ContainerNode';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import type {
  IChallenges2IndicatorManager,
  IQuestIndicatorLauncher,
  QuestSidePanelControllerParams,
} from '#machines/framework/screen/stage/slotFeatures';
import { Challenges2Gate } from '../Challenges2FeatureController';

abstract class IndicatorLauncherBase {
  private readonly controllers = inject(IControllerFactory);
  private readonly gate = inject(Challenges2Gate);

  /** The indicator lives as long as the node that holds it. */
  protected async launchAsync(load: () => Promise<new () => UiController>, holder: ContainerNode) {
    if (!this.gate.isFeatureReady) return;
    const type = await load();
    if (holder.isDisposed) return;
    const controller = await this.controllers.createEx(type).withCanvas(holder).buildAsync();
    if (holder.isDisposed) return stopAndDispose(controller);
    holder.disposed.add(() => stopAndDispose(controller), this);
    controller.start();
  }
}

export class Challenges2IndicatorManager extends IndicatorLauncherBase implements IChallenges2IndicatorManager {
  initializeIndicatorAsync(holder: ContainerNode) {
    return this.launchAsync(
      async () => (await import('./Challenges2IndicatorController')).Challenges2IndicatorController,
      holder,
    );
  }
}

export class QuestSidePanelLauncher
  extends IndicatorLauncherBase
  implements IQuestIndicatorLauncher, ICommonLobbyController
{
  private readonly features = inject(IFeaturesChecker);

  async initializeQuestPanelAsync({ holder }: QuestSidePanelControllerParams) {
    if (this.features.isEnabled(FeatureType.QuestsIndicator))
      await this.launchAsync(async () => (await import('./sidePanels')).QuestSlotSidePanelController, holder);
  }
  load(_stage: IStage<any, any>, holder: ContainerNode | undefined) {
    if (!holder || !this.features.isEnabled(FeatureType.QuestsIndicator)) return;
    const launch = this.launchAsync(async () => (await import('./sidePanels')).QuestLobbySidePanelController, holder);
    runAndForget(launch, this, 'An error occured while trying to initialize Quests indicators.');
  }
  /** The panel ends with the lobby's top panel. */
  unload() {}
}
