import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { GameStateMachineStates } from '../../core/states/GameStateMachineStates';
import { TransitionIndex } from '../../core/states/TransitionIndex';
import { FreeSpinToRespin, StopToReSpin } from '../../core/states/transitions';
import { SpinComponentBase } from '../spins/SpinComponentBase';
import { BaseActionPlanBuilder } from './BaseActionPlanBuilder';

const { IDLE, MAKE_REQUEST, STOP, REGULAR_SPIN, SCATTER, BONUS, EXTRA_WIN } = GameStateMachineStates;
const { FREE_SPIN, END_OF_FREE_SPINS, RESPINS } = GameStateMachineStates;

type BuilderClass = new () => BaseActionPlanBuilder;

/** Plays the spins of a machine that has no spin components, with the wins that its builder plans. */
export class ActionPlanComponent extends SpinComponentBase {
  protected readonly spinKind = 'regular';
  protected readonly builderClass: BuilderClass = BaseActionPlanBuilder;
  private readonly builderScope = inject(ILifetimeScope);

  processEnvironment() {
    this.machineEnvironment.actionPlanBuilder = this.builderScope.resolve(this.builderClass);
  }

  override initialize() {
    super.initialize();
    const builder = this.machineEnvironment.actionPlanBuilder!;
    const values = ({ winLines, viewReels }: SpinResponse) =>
      [winLines, viewReels, this.spinConfigOf(0), this.soundModel] as const;
    const allLines = (response: SpinResponse) => builder.buildFreeSpinsLineAnimation(...values(response));

    for (const from of [IDLE, FREE_SPIN, RESPINS]) {
      this.setWayAction(from, MAKE_REQUEST, () => this.createStartSpinAnimation());
    }
    for (const to of [FREE_SPIN, END_OF_FREE_SPINS, RESPINS, BONUS]) this.setWayAction(STOP, to, allLines);
    this.setWayAction(STOP, SCATTER, (response) => this.buildScatterLineAnimation(response));
    this.setWayAction(EXTRA_WIN, FREE_SPIN, (response) => (response.isScatter ? undefined : allLines(response)));
    this.setWayAction(REGULAR_SPIN, IDLE, (response) => {
      if (!this.machineEnvironment.slotState.isAutospins) return builder.buildLineAnimation(...values(response));
      return this.skipsLines ? undefined : builder.buildAutoSpinsLineAnimation(...values(response));
    });
  }
}

/** `class Slot101ActionPlanComponent extends TypedActionPlanComponent(Slot101ActionPlanBuilder) {}` */
export const TypedActionPlanComponent = (builder: BuilderClass): typeof ActionPlanComponent =>
  class extends ActionPlanComponent {
    protected override readonly builderClass = builder;
  };

/** Shows the wins on the ways to a re-spin as those of a free spin, with the regular sounds. */
export class ReSpinLinesAnimationComponent extends SlotComponentBase {
  override initialize() {
    this.createReSpinAnimation();
  }

  protected createReSpinAnimation() {
    const ways = [
      TransitionIndex.fromType(FreeSpinToRespin, FREE_SPIN, RESPINS),
      TransitionIndex.fromType(StopToReSpin, STOP, RESPINS),
    ];
    for (const way of ways) {
      this.gameStateMachine.getTransition(way).setLazyAnimation(() => {
        const { actionPlanBuilder, gameConfig, regularSpinSoundModel } = this.machineEnvironment;
        const { winLines, viewReels } = this.currentResponse;
        return actionPlanBuilder?.buildFreeSpinsLineAnimation(
          winLines,
          viewReels,
          gameConfig.freeSpinConfig,
          regularSpinSoundModel,
        );
      });
    }
  }
}
