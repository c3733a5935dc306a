import { handles, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { int } from '#core/records/fields';
import { type CancellationToken } from '#core/tasks/CancellationToken';
import { ControlNode } from '#engine/nodes/ControlNode';
import { ProgressBarNode } from '#engine/nodes/controls/ProgressBarNode';
import { TextRendererNode } from '#engine/nodes/text/TextRendererNode';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import { SlotEventsProgressiveBonusFinished } from '../../bonus/minigame/bonusMessages';
import { centerOn, flyAction } from '../../framework/components/bonus/flights';
import { MinigameProgressiveTools } from '../../framework/components/jackpots/jackpotRules';
import { linearAction } from '../../framework/components/linearAction';
import { ProgressiveStateExtensions } from '../../framework/components/progress/ProgressiveStateExtensions';
import { requiredNode } from '../../framework/components/requiredNode';
import { type ProgressiveState, type SpinResponse } from '../../framework/core/answers/SpinResponse';
import type { IRunnableSlotComponent } from '../../framework/core/components/ISlotComponent';
import { ListenerSlotComponent } from '../../framework/core/components/SlotComponentBase';
import { type IconIndex } from '../../framework/reels/data/cells';
import { SubstituteSystem } from '../../framework/reels/engine/systems/coverSystems';
import { type IIconModel } from '../../framework/reels/icons/IIconModel';
import { StickyWildEntityManager } from '../../framework/reels/icons/StickyWildEntityManager';
import { BetEventsBetChanged } from '../../framework/screen/bets/betMessages';
import { iconsOnReels } from '../../framework/wins/presentation/winCells';

const [progressiveIcon, collectedIcon] = [18, 19];

export class Slot111Config {
  shamrockProgressiveId = int();
  /** What each icon adds to the prize pool, in total bets. */
  shamrockValue = 0;
}

export class Slot111Helper {
  static getProgressiveState(response: SpinResponse | undefined, { shamrockProgressiveId }: Slot111Config) {
    return ProgressiveStateExtensions.find(response, shamrockProgressiveId);
  }
  static isProgressiveGameReceived(state: ProgressiveState) {
    return MinigameProgressiveTools.isMinigameProgressiveState(state);
  }
}

/** Writes what they are worth on the icons that are registered. */
export class Slot111IconsValueProvider {
  private readonly texts: TextRendererNode[] = [];

  register(iconModel: IIconModel, iconId: number) {
    for (const animated of [false, true])
      this.texts.push(...iconModel.icon(iconId, animated)!.findAllById(TextRendererNode, 'price_txt'));
  }
  setValue(amount: number) {
    for (const node of this.texts) node.text = TypeExtensions.toCommaSeparatedString(Math.round(amount));
  }
}

/** Lets the shamrocks of a spin fly to the pot, whose bar and prize pool then grow. */
export class Slot111ProgressiveComponent extends ListenerSlotComponent implements IRunnableSlotComponent {
  readonly handle = handles(
    this,
    on(SlotEventsProgressiveBonusFinished, () => this.show(undefined)),
    on(BetEventsBetChanged, this.showIconValues),
  );

  private readonly config = inject(Slot111Config);
  private readonly iconValues = new Slot111IconsValueProvider();
  private readonly scene = this.machineEnvironment.gameScene;
  private readonly bar = requiredNode(this.scene, ProgressBarNode, 'progress_box');
  private readonly prizeText = requiredNode(this.scene, TextRendererNode, 'totalwin_txt');
  private readonly shamrock = requiredNode(this.scene, ControlNode, 'shamrock');
  private readonly pot = requiredNode(this.scene, ControlNode, 'pot');
  private readonly flyingObjects = this.scene.findAllByPattern('shamrock_fly_{0}');
  private progress = 0;
  private prize = 0;

  override initialize() {
    for (const icon of [progressiveIcon, collectedIcon])
      this.iconValues.register(this.machineEnvironment.iconModel, icon);
    this.showIconValues();
    const state = Slot111Helper.getProgressiveState(this.currentResponse, this.config);
    this.show(ProgressiveStateExtensions.isFilled(state) && !this.startGameResponse.hasBonus ? undefined : state);
  }

  async run(token: CancellationToken) {
    const state = Slot111Helper.getProgressiveState(this.currentResponse, this.config);
    const icons = iconsOnReels(this.currentResponse.viewReels, [progressiveIcon]);
    if (!state || !icons.length) return;
    const { footer } = this.machineEnvironment;
    footer.toBusyStop();
    await this.runActionAsync(this.createAnimationActions(state, icons), token);
    footer.toIdleStop();
  }

  private createAnimationActions(state: ProgressiveState, icons: IconIndex[]) {
    const isBonus = Slot111Helper.isProgressiveGameReceived(state);
    return new ParallelInterval([
      StickyWildEntityManager.getIconsAnimation(this.machineEnvironment.reelEngine, icons, 'anim'),
      ...icons.map((icon) => this.getSubstituteAction(icon)),
      new SequenceInterval([
        this.getFlyingObjectsAnimation(icons, 500, 250),
        new FuncIntervalAction(() => this.shamrock.postStateMachineEvent('anim')),
        new FuncIntervalAction(() => this.pot.postStateMachineEvent(isBonus ? 'big_win' : 'win')),
        this.getUpdateProgressBarAnimation(state, isBonus),
        new FuncIntervalAction(() =>
          [this.shamrock, this.pot].forEach((node) => node.postStateMachineEvent('default')),
        ),
      ]),
    ]);
  }

  private getFlyingObjectsAnimation(icons: IconIndex[], duration: number, interval: number) {
    const flights = icons.slice(0, this.flyingObjects.length).map((icon, index) => {
      const flying = this.flyingObjects[index]!;
      centerOn(flying, StickyWildEntityManager.getIconMiddlePosition(this.machineEnvironment.reelEngine, icon));
      return new SequenceInterval([
        new DelayAction(index * interval),
        new FuncIntervalAction(() => flying.postStateMachineEvent('show')),
        flyAction(flying, this.shamrock.getWorldCenterPosition(), duration),
        new FuncIntervalAction(() => flying.postStateMachineEvent('default')),
      ]);
    });
    return new ParallelInterval(flights);
  }

  private getUpdateProgressBarAnimation(
    { currentProgress, progressiveSize, coinsPrizePool }: ProgressiveState,
    isBonus: boolean,
  ) {
    return new ParallelInterval([
      linearAction(1000, this.progress, isBonus ? progressiveSize : currentProgress, (value) =>
        this.updateProgressBar(0, value, progressiveSize),
      ),
      linearAction(1000, this.prize, coinsPrizePool, (value) => this.updatePrizePool(value)),
    ]);
  }

  private getSubstituteAction({ reel, line, drawableIndex }: IconIndex) {
    const { reelEngine: engine } = this.machineEnvironment;
    const substitute = () => {
      StickyWildEntityManager.substituteEntity(engine, reel, line, drawableIndex, collectedIcon);
      StickyWildEntityManager.forceSetIconId(engine, reel, line, collectedIcon);
      this.currentResponse.viewReels[reel]![line] = collectedIcon;
    };
    return new SequenceInterval([
      new DelayAction(engine.getAnimationDuration(drawableIndex, 'anim')),
      new FuncIntervalAction(substitute),
      new DelayAction(100),
      new FuncIntervalAction(() =>
        StickyWildEntityManager.removeEntitiesByFilter(engine.entitiesEngine, SubstituteSystem.SUBSTITUTE_MARKER),
      ),
    ]);
  }

  private show(state: ProgressiveState | undefined) {
    this.updateProgressBar(0, state?.currentProgress ?? 0, state?.progressiveSize || 1);
    this.updatePrizePool(state?.coinsPrizePool ?? 0);
  }

  private updateProgressBar(min: number, value: number, max: number) {
    this.progress = value;
    this.bar.numeric.setValues(0, (value - min) / (max - min), 1);
  }

  private updatePrizePool(prize: number) {
    this.prizeText.text = TypeExtensions.toCommaSeparatedString(Math.round((this.prize = prize)));
  }

  private showIconValues() {
    this.iconValues.setValue(this.config.shamrockValue * this.machineEnvironment.betManager.totalFeatureValue);
  }
}
