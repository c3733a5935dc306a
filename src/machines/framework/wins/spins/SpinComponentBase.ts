import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import type { SpinResponse, WinLine } from '../../core/answers/SpinResponse';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import type { SpinConfig } from '../../core/config/GameConfig';
import { StartSpinAction } from '../../reels/actions/startActions';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import { MultiEngineResponseHolder } from '../../reels/modes/multiEngine';
import type { IReelsSoundModel } from '../../reels/sounds/ReelsSoundModel';
import { ILandingCalculatorFactory } from '../../reels/stop/ILandingCalculatorFactory';
import { SequentialAnticipatedSlotStopActionWithLandingAnimation } from '../../reels/stop/SequentialAnticipatedSlotStopActionWithLandingAnimation';
import { IFastSpinDataProvider } from '../../screen/fastSpin/IFastSpinDataProvider';
import type { ILinesRenderer } from '../lines/ILinesRenderer';
import type { LineModel } from '../lines/LineModel';
import { WinLineAction } from '../presentation/BaseAnimWinLineAction';
import { ScatterLinesAnimation } from '../presentation/featureLineAnimations';
import { iconIdsOf } from '../presentation/winCells';
import { type IReelsStopper, ReelsStopSelector, type SpinKind } from './ReelsStopSelector';
import { SlotSceneConstants } from './SlotSceneConstants';

/** What one reel engine shows of an answer, and what it needs for that. */
export interface EngineWin {
  readonly engine: IReelEngine;
  readonly viewReels: ReelIcons;
  readonly winLines: readonly WinLine[];
  readonly lineModel: LineModel;
  readonly lineRenderer: ILinesRenderer;
  readonly config: SpinConfig;
}

/**
 * The base of the components that say what a spin shows. Their actions work over all active reel engines, and are
 * built anew for each answer. A machine overrides the one that it does differently:
 *
 *     export class Slot180RegularSpinComponent extends RegularSpinComponent {
 *       protected override createLineAnimation(response: SpinResponse, sounds: IReelsSoundModel) {
 *         return this.overWins(response, (win) => new Slot180WinLinesAnimation(…));
 *       }
 *     }
 */
export abstract class SpinComponentBase extends SlotComponentBase implements IReelsStopper {
  protected abstract readonly spinKind: SpinKind;
  protected readonly landingAnimators = inject.all(ILandingCalculatorFactory);
  private readonly dividedResponse = inject(MultiEngineResponseHolder);
  private readonly stopSelector = inject(ReelsStopSelector);
  private readonly fastSpin = inject.optional(IFastSpinDataProvider);

  override initialize() {
    this.stopSelector.add(this.spinKind, this);
  }

  createSlotStopAction(response: SpinResponse): AbstractAction {
    const { anticipatorActivator } = this.machineEnvironment;
    return this.overEngines(
      (engine, index) =>
        new SequentialAnticipatedSlotStopActionWithLandingAnimation(
          index,
          engine,
          engine.iconsOf(response),
          this.spinConfigOf(index),
          this.gameConfigOf(index).anticipationConfig,
          this.soundModel,
          anticipatorActivator[index],
          this.landingAnimators,
        ),
    );
  }

  /** Auto spins have the timings and sounds of free spins. */
  protected get soundModel(): IReelsSoundModel {
    const { freeSpinSoundModel, regularSpinSoundModel } = this.machineEnvironment;
    return this.spinsByItself ? freeSpinSoundModel : regularSpinSoundModel;
  }
  protected get wildIconIds() {
    return iconIdsOf(this.machineEnvironment.slotParams.wildIcons);
  }
  protected get scatterIconIds() {
    return iconIdsOf(this.machineEnvironment.slotParams.scatterIcons);
  }
  protected get bonusIconIds() {
    return iconIdsOf(this.machineEnvironment.slotParams.bonusIcons);
  }
  /** Fast auto spins do not wait for their lines. */
  protected get skipsLines() {
    return this.machineEnvironment.slotState.isAutospins && !!this.fastSpin?.isFastSpinFeatureEnabled;
  }

  protected createStartSpinAnimation(): AbstractAction {
    const { anticipatorActivator } = this.machineEnvironment;
    let sound = this.soundModel.getStartSpinSound();
    return this.overEngines((engine, index) => {
      const { anticipationConfig } = this.gameConfigOf(index);
      const [activator, lines, config] = [anticipatorActivator[index], this.linesOf(index), this.spinConfigOf(index)];
      const action = new StartSpinAction(engine, activator, anticipationConfig, lines, sound, config);
      sound = undefined; // One sound serves all engines.
      return action;
    });
  }
  /** The whole win at a glance, for a spin that the next one follows by itself. */
  protected createShortLineAnimation(response: SpinResponse, sounds: IReelsSoundModel): AbstractAction {
    return this.overWins(response, (win) => new WinLineAction(...valuesOf(win), sounds.getWinSound()));
  }
  protected buildScatterLineAnimation(response: SpinResponse): AbstractAction {
    return this.overWins(response, (win) => this.createScatterLines(win, this.soundModel));
  }
  protected createScatterLines(win: EngineWin, sounds: IReelsSoundModel): AbstractAction {
    return new ScatterLinesAnimation(
      ...valuesOf(win),
      sounds.getWinSound(),
      sounds.getStartSpinSound(),
      this.scatterIconIds,
    );
  }

  protected setWayAction(from: string, to: string, create: (response: SpinResponse) => AbstractAction | undefined) {
    this.gameStateMachine.getWay(from, to).setLazyAnimation(() => create(this.currentResponse));
  }
  protected overEngines(create: (engine: IReelEngine, index: number) => AbstractAction): AbstractAction {
    const { reelEngines } = this.machineEnvironment;
    return new ParallelInterval(reelEngines.flatMap((engine, index) => (engine.active ? [create(engine, index)] : [])));
  }
  protected overWins(response: SpinResponse, create: (win: EngineWin) => AbstractAction): AbstractAction {
    const { reelEngines, multiLineModels, lineModel } = this.machineEnvironment;
    const winLines = reelEngines.length > 1 ? this.dividedResponse.subWinLines : [response.winLines];
    return this.overEngines((engine, index) =>
      create({
        engine,
        viewReels: engine.iconsOf(response),
        winLines: winLines[index]!,
        lineModel: multiLineModels?.[index] ?? lineModel,
        lineRenderer: this.linesOf(index),
        config: this.spinConfigOf(index),
      }),
    );
  }
  protected spinConfigOf(engineIndex: number): SpinConfig {
    const { freeSpinConfig, regularSpinConfig } = this.gameConfigOf(engineIndex);
    return this.spinsByItself ? freeSpinConfig : regularSpinConfig;
  }

  private get spinsByItself() {
    return this.isFreeSpins || this.machineEnvironment.slotState.isAutospins;
  }
  private gameConfigOf(engineIndex: number) {
    return this.machineEnvironment.multiGameConfigs[engineIndex] ?? this.machineEnvironment.gameConfig;
  }
  private linesOf(engineIndex: number): ILinesRenderer {
    return this.machineEnvironment.multiLinesRenderObjects?.[engineIndex] ?? this.machineEnvironment.lineRenderObject;
  }
}

/** The values with which the constructors of most win animations begin. */
export const valuesOf = (win: EngineWin, animation: string = SlotSceneConstants.REPEATED_ANIM_NAME) =>
  [win.engine, win.viewReels, win.winLines, win.lineModel, win.lineRenderer, win.config, animation] as const;
