import type { ISlotRequestFacade } from '#app/stages/slot/ISlotRequestFacade';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { CancellationTokenSource } from '#core/tasks/CancellationToken';
import { IResourceFactory } from '#engine/content/IResourceFactory';
import { Game } from '#engine/scene/Game';
import type { IResponseConverter } from '../net/conversion/ProviderFactory';
import type { SpinFacade } from '../net/spin/SpinFacade';
import { ISpinResponseWrapper } from '../net/spin/SpinResponseWrapper';
import type { IIconActivator } from '../reels/anticipation/IIconActivator';
import type { IReelEngine } from '../reels/engine/IReelEngine';
import type { IReelsConfig } from '../reels/engine/ReelsConfig';
import type { IIconEnumerator } from '../reels/enumerators/IIconEnumerator';
import type { IIconRenderObject } from '../reels/icons/IconRenderObject';
import type { IIconModel } from '../reels/icons/IIconModel';
import type { MultiEngineResponseHolder, ReelMapping } from '../reels/modes/multiEngine';
import type { IReelsSoundModel } from '../reels/sounds/ReelsSoundModel';
import type { GameFeatureManager } from '../screen/bets/GameFeatureManager';
import type { ISlotUiControlFactory } from '../screen/controls/ISlotUiControlFactory';
import type { SlotFooterController } from '../screen/footer/SlotFooterController';
import type { LineModel } from '../wins/lines/LineModel';
import type { LinesSceneObject } from '../wins/lines/LinesSceneObject';
import type { BaseActionPlanBuilder } from '../wins/plans/BaseActionPlanBuilder';
import type { IGameConfig } from './config/GameConfig';
import type { IMultiEngineSlotParams } from './config/IMultiEngineSlotParams';
import { ISlotParams } from './config/ISlotParams';
import { ISlotSceneProvider } from './game/SlotSceneProvider';
import { ISlotStateProvider } from './game/SlotStateProvider';
import type { GameSubTypeMessage } from './messages/slotMessages';
import { IGameStateMachine } from './states/ResponseGameStateMachine';

/**
 * What the components of an open machine share. A component puts what it makes here in `processEnvironment`, and the
 * others read it from `initialize` on.
 */
export class MachineEnvironment {
  readonly game = inject(Game);
  readonly eventAggregator = inject(IEventAggregator);
  readonly slotParams = inject(ISlotParams);
  readonly slotState = inject(ISlotStateProvider);
  /** Its paths count from the machine's packages, as in "slot/icons.object". */
  readonly resourceFactory = inject(IResourceFactory);
  /** It is cancelled when the machine closes. */
  readonly cancellationTokenSource = new CancellationTokenSource();

  // These are there before the first component is created.
  gameSubType!: GameSubTypeMessage;
  /** The configuration of the first reel engine. */
  gameConfig!: IGameConfig;
  /** One for each reel engine. */
  multiGameConfigs!: readonly IGameConfig[];

  // The reels. The lists have an entry for each engine, and the single fields are those of the main one.
  reelEngine!: IReelEngine;
  reelEngines: readonly IReelEngine[] = [];
  reelConfig!: IReelsConfig;
  multiReelsConfigs: readonly IReelsConfig[] = [];
  iconModel!: IIconModel;
  multiIconModels: readonly IIconModel[] = [];
  iconEnumerator!: IIconEnumerator;
  multIconEnumerators: readonly IIconEnumerator[] = [];
  iconRenderObject!: IIconRenderObject;
  multiIconRenderObjects: readonly IIconRenderObject[] = [];
  animIconRenderObject!: IIconRenderObject;
  multiAnimIconRenderObjects: readonly IIconRenderObject[] = [];
  anticipatorActivator: IIconActivator[] = [];
  multiSlotParams!: IMultiEngineSlotParams;
  multiResponseHolder!: MultiEngineResponseHolder;
  reelMappings: readonly ReelMapping[] = [];
  regularSpinSoundModel!: IReelsSoundModel;
  freeSpinSoundModel!: IReelsSoundModel;

  // The win lines.
  lineModel!: LineModel;
  lineRenderObject!: LinesSceneObject;
  /** By engine, on machines whose engines have lines of their own. */
  multiLineModels: readonly LineModel[] | undefined;
  multiLinesRenderObjects: readonly LinesSceneObject[] | undefined;
  actionPlanBuilder: BaseActionPlanBuilder | undefined;
  wildActivator: IIconActivator | undefined;

  // The requests.
  readonly responseWrapper = inject(ISpinResponseWrapper);
  responseConverter!: IResponseConverter;
  spinFacade!: SpinFacade;
  slotRequestFacade!: ISlotRequestFacade;

  // The slot screen.
  betManager!: GameFeatureManager;
  footer!: SlotFooterController;
  slotUiControlFactory!: ISlotUiControlFactory;

  private readonly scenes = inject(ISlotSceneProvider);
  private readonly stateMachine = inject(IGameStateMachine);

  get enginesCount() {
    return this.multiSlotParams.params.length;
  }

  get multiReelEngines(): { readonly reelEngines: readonly IReelEngine[] } {
    return this;
  }

  get gameScene() {
    return this.scenes.gameScene;
  }

  get slotScene() {
    return this.scenes.slotScene;
  }

  get soundsScene() {
    return this.scenes.soundScene;
  }

  /** Returns nothing on a machine whose builder is of another class, or which has none. */
  getActionPlanBuilder<T extends BaseActionPlanBuilder>(type: abstract new () => T): T | undefined {
    return this.actionPlanBuilder instanceof type ? this.actionPlanBuilder : undefined;
  }

  getGameStateMachine() {
    return this.stateMachine;
  }
}
