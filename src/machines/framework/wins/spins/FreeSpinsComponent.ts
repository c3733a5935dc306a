import { inject } from '#core/di/inject';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import type { IReelsSoundModel } from '../../reels/sounds/ReelsSoundModel';
import type { ILandingCalculatorFactory } from '../../reels/stop/ILandingCalculatorFactory';
import { WildFreeSpinNoWinLineAction } from '../wilds/wildLineActions';
import { ISlotActionProvider, SlotActionNames } from './ISlotActionProvider';
import { SpinComponentBase } from './SpinComponentBase';

const { MAKE_REQUEST, STOP, SCATTER, EXTRA_WIN, FREE_SPIN, END_OF_FREE_SPINS, RESPINS } = GameStateMachineStates;
const freeSpinsMusic = 'free_spins_bg';

/** Starts and stops the reels of free spins and re-spins, and shows their wins between them. */
export class FreeSpinsComponent extends SpinComponentBase {
  protected readonly spinKind = 'freeSpin';
  private readonly ownStart = inject.optional(ISlotActionProvider, SlotActionNames.START_FREE_SPIN);
  private readonly ownReSpinStart =
    inject.optional(ISlotActionProvider, SlotActionNames.RE_SPIN_START) ?? this.ownStart;

  override initialize() {
    super.initialize();
    this.setWayAction(FREE_SPIN, MAKE_REQUEST, () => this.ownStart?.getAction() ?? this.createStartSpinAnimation());
    this.setWayAction(RESPINS, MAKE_REQUEST, () => this.ownReSpinStart?.getAction() ?? this.createStartSpinAnimation());
    const lines = (response: SpinResponse) => this.buildFreeSpinLineAction(response, this.soundModel);
    for (const to of [FREE_SPIN, END_OF_FREE_SPINS, RESPINS]) this.setWayAction(STOP, to, lines);
    // The lines of a scatter answer have been shown before its popups.
    this.setWayAction(EXTRA_WIN, FREE_SPIN, (response) => (response.isScatter ? this.beginAction() : lines(response)));
    this.setWayAction(SCATTER, FREE_SPIN, () => this.beginAction());
    const commonScatter = this.gameStateMachine.getWay(STOP, SCATTER).action;
    this.setWayAction(
      STOP,
      SCATTER,
      (response) => (this.isFreeSpins && this.createScatterAnimation(response)) || commonScatter,
    );
  }

  /** The music of the free spins, while it plays. */
  protected get fsSound() {
    const music = this.machineEnvironment.soundsScene.findById(freeSpinsMusic)?.extractSound();
    return music?.isPlaying ? music : undefined;
  }

  /** Plays between the start popup and the first free spin. */
  protected getBeginFreeSpinsEnterAction(): AbstractAction | undefined {
    return undefined;
  }

  /** Shows the scatters that win more free spins. Without an action they are shown like the first ones. */
  protected createScatterAnimation(_response: SpinResponse): AbstractAction | undefined {
    return undefined;
  }

  protected buildFreeSpinLineAction(response: SpinResponse, _sounds: IReelsSoundModel): AbstractAction {
    return this.createFreeSpinAnimation(response);
  }

  protected createFreeSpinAnimation(response: SpinResponse): AbstractAction {
    return this.createShortLineAnimation(response, this.soundModel);
  }

  private beginAction() {
    return this.isFreeSpins ? undefined : this.getBeginFreeSpinsEnterAction();
  }
}
export class MultiEngineFreeSpinAnimationComponent extends FreeSpinsComponent {}

/** Stops the reels of free spins with the given landing animators, in place of all that the machine registers. */
export class LandingFreeSpinLineAnimationComponent extends FreeSpinsComponent {
  constructor(protected override readonly landingAnimators: ILandingCalculatorFactory[]) {
    super();
  }
}

export class WildFreeSpinAnimationComponent extends FreeSpinsComponent {
  private readonly playedNonWilds: number[] = [];

  protected override createFreeSpinAnimation(response: SpinResponse): AbstractAction {
    const { gameConfig, freeSpinSoundModel } = this.machineEnvironment;
    const config = gameConfig.freeSpinConfig;
    return this.overWins(response, (win) => {
      const shown = { ...win, config, winSound: freeSpinSoundModel.getWinSound() };
      return new WildFreeSpinNoWinLineAction(shown, this.fsSound, this.playedNonWilds);
    });
  }
}
