import type { ICommonLobbyController } from '#app/lobby/hosted/lobbyFeatures';
import type { ILobbyTopPanel } from '#app/lobby/ILobbyTopPanel';
import { LobbyStageOnRunEvent } from '#app/lobby/lobbyEvents';
import type { IStage } from '#app/stages/IStage';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { ILifetimeScopeFactory, type ModuleClass } from '#app/ui/controllers/ILifetimeScopeFactory';
import type { UiController } from '#app/ui/controllers/UiController';
import { listens, on } from '#core/bus/handles';
import { stopAndDispose } from '#core/controllers/Controller';
import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { runAndForget } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { FeatureType } from '#framework/enums/FeatureType';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import {
  type Challenges2IndicatorMode,
  type IChallenges2IndicatorManager,
  type IQuestIndicatorLauncher,
  QuestSidePanelControllerParams,
} from '#machines/framework/screen/stage/slotFeatures';
import { Challenges2Gate } from '../Challenges2FeatureController';

export interface Challenges2IndicatorParams {
  readonly mode: Challenges2IndicatorMode;
  readonly coinsAnimationContainer?: ContainerNode;
}

/** Builds the single indicator, whose code loads with the first one. */
export class Challenges2IndicatorControllerFactory {
  private readonly controllers = inject(IControllerFactory);

  async createIndicatorAsync(canvas: ContainerNode, parameters: Challenges2IndicatorParams) {
    const { Challenges2IndicatorController } = await import('./Challenges2IndicatorController');
    return this.controllers.createEx(Challenges2IndicatorController, parameters).withCanvas(canvas).buildAsync();
  }
}
export { Challenges2IndicatorControllerFactory as IChallenges2IndicatorControllerFactory };

/** The controller lives as long as the node that holds it. */
function startIn(holder: ContainerNode, controller: UiController, release = () => {}) {
  const end = () => {
    stopAndDispose(controller);
    release();
  };
  if (holder.isDisposed) return end();
  holder.disposed.add(end, controller);
  return controller.start();
}

export class Challenges2IndicatorManager implements IChallenges2IndicatorManager {
  private readonly indicatorControllerFactory = inject(Challenges2IndicatorControllerFactory);
  private readonly gate = inject(Challenges2Gate);
  private readonly features = inject(IFeaturesChecker);

  /** Quests that open with a level-up get their indicator then. */
  async initializeIndicatorAsync(
    holder: ContainerNode,
    isInLobby: boolean,
    coinsAnimationContainer: ContainerNode,
    mode: Challenges2IndicatorMode,
  ) {
    if (!this.gate.isFeatureReady) {
      const opening = this.features.onFeaturesStatusUpdated.add(() => {
        if (!this.gate.isFeatureReady) return;
        opening.dispose();
        const task = this.initializeIndicatorAsync(holder, isInLobby, coinsAnimationContainer, mode);
        runAndForget(task, this, 'Could not show the quests that have opened');
      }, this);
      holder.disposed.add(() => opening.dispose(), opening);
      return;
    }
    startIn(
      holder,
      await this.indicatorControllerFactory.createIndicatorAsync(holder, { mode, coinsAnimationContainer }),
    );
  }
}

type LoadPanel = () => Promise<{
  readonly panel: new (parameters: QuestSidePanelControllerParams) => UiController;
  readonly module: ModuleClass;
}>;
const loadModules = () => import('./scoped/questsIndicatorModules');
const loadPanels = () => import('./sidePanels');
export const loadSlotPanel: LoadPanel = async () => ({
  panel: (await loadPanels()).QuestSlotSidePanelController,
  module: (await loadModules()).QuestsIndicatorSlotScopedModule,
});
const loadLobbyPanel: LoadPanel = async () => ({
  panel: (await loadPanels()).QuestLobbySidePanelController,
  module: (await loadModules()).QuestsIndicatorLobbyScopedModule,
});

/** Opens one kind of side panel, with the scope in which its services live. */
export class QuestSidePanelLauncher implements IQuestIndicatorLauncher {
  private readonly scope = inject(ILifetimeScope);
  private readonly scopes = inject(ILifetimeScopeFactory);
  private readonly features = inject(IFeaturesChecker);
  private readonly gate = inject(Challenges2Gate);

  constructor(private readonly loadPanelAsync: LoadPanel) {}

  async initializeQuestPanelAsync(parameters: QuestSidePanelControllerParams) {
    const { holder } = parameters;
    if (!this.features.isEnabled(FeatureType.QuestsIndicator) || !this.gate.isFeatureReady) return;
    const { panel, module } = await this.loadPanelAsync();
    if (holder.isDisposed) return;
    const scope = this.scopes.getCustomLifeTimeScope(module, this.scope);
    try {
      const builder = scope.resolve(IControllerFactory).createEx(panel, parameters).withCanvas(holder);
      startIn(holder, await builder.buildAsync(), () => scope.dispose());
    } catch (error) {
      scope.dispose();
      throw error;
    }
  }
}

/** Opens the side panel of the lobby, after the first frame, which does not wait for its scripts. */
export class QuestLobbyPanelLauncher extends QuestSidePanelLauncher implements ICommonLobbyController {
  private holder: ContainerNode | undefined;

  constructor() {
    super(loadLobbyPanel);
    const failure = 'An error occured while trying to initialize Quests indicators.';
    listens(this, on(LobbyStageOnRunEvent, this.openAsync, failure));
  }

  load(_stage: IStage<any, any>, topPanel: ILobbyTopPanel | undefined) {
    this.holder = topPanel?.indicatorsContainer;
  }

  /** The panel ends with the lobby's top panel. */
  unload() {
    this.holder = undefined;
  }

  private async openAsync() {
    const { holder } = this;
    if (holder) await this.initializeQuestPanelAsync(new QuestSidePanelControllerParams(holder, holder));
  }
}
