import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { Class } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { Vector2D } from '#engine/graphics/math/Vector2D';
import { AbstractIntervalAction } from '#engine/scene/actions/AbstractIntervalAction';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { type ReelIcons, toReels } from '../../core/answers/iconMatrices';
import type { SpinResponse } from '../../core/answers/SpinResponse';
import type { IRunnableSlotComponent } from '../../core/components/ISlotComponent';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import type { ReelMovementFeature } from '../../net/features/featureValues';
import { SpinResponseFeatureExtensions } from '../../net/features/SpinResponseFeatureExtensions';
import { EntityExtensions } from '../../reels/engine/EntityComponents';
import { StickyWildEntityManager } from '../../reels/icons/StickyWildEntityManager';
import { IReelsMovingHook } from '../../reels/nudging/reelsMovingHooks';
import { INudgingHelper, NudgingHelperBase, NullSlotActionsHelper } from './NudgingHelper';

const marker = 'NudgeMarker';
const pauseBefore = 300;
const timePerLine = 450;

/** Lets the reels stop as the feature "REEL_MOVEMENT" says, and then slides them to the icons that count. */
export class NudgingComponent extends SlotComponentBase implements IRunnableSlotComponent {
  protected readonly helper = inject(INudgingHelper);
  private readonly hook = inject(IReelsMovingHook);
  private finalReels: ReelIcons | undefined;

  override initialize() {
    this.helper.initReelEngine();
    this.helper.initIconEnumerator();
    this.hook.initialize(this.helper.reelEngine, this.machineEnvironment.slotScene);
    this.gameStateMachine.makeRequest.paramedEntered.add(this.stopShort, this);
  }

  override deinitialize() {
    this.hook.deinitialize();
  }

  async run(token: CancellationToken) {
    const { finalReels, currentResponse: response } = this;
    if (!finalReels) return;
    const stopped = response.viewReels;
    response.viewReels = finalReels;
    this.finalReels = undefined;
    const slides = this.getShifts(response).map(([reel, shift]) =>
      this.slide(reel, stopped[reel]!, finalReels[reel]!, shift),
    );
    const action = new SequenceInterval([new DelayAction(pauseBefore), new ParallelInterval(slides)]);
    await this.hook.executeActionsBeforeReelsMovingAsync(token);
    await ActionExtensions.startActionAsync(this.machineEnvironment.game.framePulse, action, token);
    this.helper.reelEngine.setIcons(finalReels);
    await this.hook.executeActionsAfterReelsMovingAsync(token);
  }

  private stopShort(response: SpinResponse) {
    const [movement] = SpinResponseFeatureExtensions.getReelMovementFeature(response);
    if (movement?.originalReelsWithoutModifications.length) this.finalReels = this.takeFinalReels(response, movement);
  }

  /** Leaves the icons on which the reels stop first in the answer, and returns those that count. */
  protected takeFinalReels(response: SpinResponse, movement: ReelMovementFeature): ReelIcons {
    const { viewReels } = response;
    response.viewReels = toReels(movement.originalReelsWithoutModifications);
    return viewReels;
  }

  /** For each reel that moves, by how many lines; downward is positive. */
  private getShifts(response: SpinResponse): [reel: number, shift: number][] {
    const count = response.viewReels.length;
    const [movement] = SpinResponseFeatureExtensions.getReelMovementFeature(response);
    const shifts = new Map<number, number>();
    for (const { sourcePosition: from, destinationPosition: to } of movement!.movedPositions) {
      if (from !== to && (to - from) % count === 0) shifts.set(from % count, (to - from) / count);
    }
    return [...shifts];
  }

  /** Copies of the icons slide in place of the cells, which stay where the engine has them. */
  private slide(reel: number, from: readonly number[], to: readonly number[], shift: number) {
    const { reelEngine: engine, iconEnumerator } = this.helper;
    const { visible, position } = engine.entityComponents;
    const icons = shift > 0 ? [...to.slice(0, shift), ...from] : [...from, ...to.slice(shift)];
    const copies = icons.map((icon, index) =>
      StickyWildEntityManager.getEntity(engine, reel, index - Math.max(0, shift), icon, marker),
    );
    const setSliding = (isSliding: boolean) => {
      iconEnumerator?.setNudgingActive(reel, isSliding);
      engine.stopAllAnimations();
      if (!isSliding) engine.stop(reel, to);
      for (const cell of engine.entityCache[reel]!.values()) EntityExtensions.set(cell, visible, !isSliding);
      for (const copy of copies) {
        if (isSliding) copy.register();
        else copy.dispose();
      }
    };
    const places = copies.map((copy) => EntityExtensions.get(copy, position)!);
    return new SequenceInterval([
      new FuncIntervalAction(() => setSliding(true)),
      new SlideAction(places, shift * engine.reelConfig.symbolSize.y, Math.abs(shift) * timePerLine),
      new FuncIntervalAction(() => setSliding(false)),
    ]);
  }
}

class SlideAction extends AbstractIntervalAction {
  private readonly starts: readonly number[];

  constructor(
    private readonly places: readonly Vector2D[],
    private readonly distance: number,
    duration: number,
  ) {
    super(duration);
    this.starts = places.map(({ y }) => y);
  }

  protected override update() {
    const progress = this.progressAt(this.elapsed);
    const moved = this.distance * progress * progress * (3 - 2 * progress);
    for (let index = 0; index < this.places.length; index++) this.places[index]!.y = this.starts[index]! + moved;
    return progress === 1;
  }
}

/** The machine then lists `NudgingComponent` before `FreeSpinsFooterController`. */
export function registerNudgingReels(builder: ContainerBuilder, helper: Class<INudgingHelper, []> = NudgingHelperBase) {
  builder.registerType(helper).as(INudgingHelper);
  builder.registerType(NullSlotActionsHelper).as(IReelsMovingHook);
}
