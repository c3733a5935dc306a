import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';
import { slot219Scene } from './Slot219.scene';
import { Slot219Constants } from './Slot219Constants';

const { BONUS_ENGINE_INDEX, MULTIPLIERS, GAME_STAGES_TO_ACTIVATE_BONUS_REEL } = Slot219Constants;
const { EMPTY_ICON, REEL_COUNT } = kit.Slot178Constants;

export class Slot219BonusReelParams extends kit.OneRowParams {
  override reelCount = 1;
}

export const Slot219Helper = {
  /** The icon on which the bonus reel has stopped in this series. */
  getBonusIcon: (response: kit.SpinResponse) =>
    kit.SpinResponseFeatureExtensions.getCountFeature(response)?.count || EMPTY_ICON,
  isActiveStage: ({ gameStage }: kit.SpinResponse) =>
    gameStage !== undefined && GAME_STAGES_TO_ACTIVATE_BONUS_REEL.includes(gameStage),
  /** How often the coins are paid at the end. */
  getFactor: (response: kit.SpinResponse) =>
    (Slot219Helper.isActiveStage(response) && MULTIPLIERS.get(Slot219Helper.getBonusIcon(response))) || 1,
};

/** The bonus reel is always in sight, but takes no part in the spins of the others. */
export class Slot219ReelEnginesComponent extends kit.MultiEngineReelEngineComponent {
  private readonly respinHelper = inject(kit.IRespinHelper);

  override initialize() {
    this.machineEnvironment.reelEngines[BONUS_ENGINE_INDEX]!.active = false;
  }

  protected override createReelEngine(engineIndex: number) {
    const fixesShift = !this.respinHelper.isRespinEngine(engineIndex);
    return new kit.ReelEngine(...this.valuesOf(engineIndex, fixesShift)).initialize();
  }

  protected override activeChanged(engineIndex: number) {
    if (engineIndex !== BONUS_ENGINE_INDEX) super.activeChanged(engineIndex);
  }
}

/** Does not count the cell of the bonus reel. */
export class Slot219ReSpinsActivityDetector extends kit.Slot178ReSpinsActivityEngineDetector {
  protected override getStickyCount({ stickyIndexes, viewReels }: kit.SpinResponse) {
    return stickyIndexes.filter((position) => position % viewReels.length < REEL_COUNT).length;
  }
}

/** The card of the bonus reel. */
export class Slot219DenominationPanelComponent extends kit.SlotComponentBase {
  private readonly nodes = kit.slotNodes(slot219Scene);

  override onGameSceneLoaded() {
    this.showBonusReel();
  }

  enableBonusReel(isOn: boolean) {
    for (const node of [this.nodes.bonus_reel, this.nodes.bonus_reel_shade]) {
      node.postStateMachineEvent(isOn ? 'awake' : 'asleep');
    }
  }

  /** Between the series it shows what there is to win. */
  showBonusReel(icon: number = Slot219Constants.MULTIPLIER_ICONS_IDS.at(-1)!) {
    this.engine.setIcons([[icon]]);
  }

  async spinBonusReelAsync(icon: number, token: CancellationToken) {
    const { gameConfig, multiGameConfigs, regularSpinSoundModel: sounds } = this.machineEnvironment;
    const spinConfig = Object.assign(new kit.SpinConfig(), multiGameConfigs[BONUS_ENGINE_INDEX]!.regularSpinConfig, {
      useAnticipation: false,
      continueDuration: 1500,
    });
    const { engine } = this;
    const { anticipationConfig } = gameConfig;
    await this.runActionAsync(new kit.ReelsSpinAction(engine, spinConfig), token);
    const stop = new kit.SlotStopAction({ engine, viewReels: [[icon]], spinConfig, anticipationConfig, sounds });
    await this.runActionAsync(stop, token);
    this.machineEnvironment.soundsScene.findById('bonus_reel_stop')?.extractSound()?.play();
  }

  /** The multiplier celebrates. */
  async stickBonusIconsAsync(token: CancellationToken) {
    await this.engine.startAnimationAsync(this.engine.getStopedEntity(0, 0), 'transition', token);
  }

  private get engine() {
    return this.machineEnvironment.reelEngines[BONUS_ENGINE_INDEX]!;
  }
}
