import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { RespinSlotSwitcherBase } from '../../framework/components/switchers/RespinSlotSwitcherBase';
import type { IRunnableSlotComponent } from '../../framework/core/components/ISlotComponent';
import { SlotComponentBase } from '../../framework/core/components/SlotComponentBase';
import { IMultiEngineSlotParams } from '../../framework/core/config/IMultiEngineSlotParams';
import { StandardSlotParams } from '../../framework/core/config/StandardSlotParams';
import {
  MultiEngineReelEngineComponent,
  ReelEngineComponentBase,
} from '../../framework/reels/components/ReelEngineComponentBase';
import { ILineIcons } from '../../framework/reels/icons/ILineIcons';
import { IAnimReelEngine } from '../../framework/reels/modes/multiEngine';
import { ISlotModeSwitchConfig, ISlotSwitcher } from '../../framework/reels/modes/slotSwitchers';
import { CellEngineLineIcons } from '../../framework/wins/presentation/CellEngineLineIcons';
import { WinLinesAnimationBuilder } from '../../framework/wins/presentation/WinLinesAnimationBuilder';
import { Slot137AllLinesBlinkAction } from './slot137Lines';

/** In re-spins each row has an engine of its own, so that each cell spins by itself. */
export const Slot137Constants = {
  REGULAR_ENGINE_INDEX: 0,
  RESPIN_ENGINE_INDEXES: [1, 2, 3],
  /** It lies over all others, and only plays animations. */
  ANIM_ENGINE_INDEX: 4,
} as const;
const { REGULAR_ENGINE_INDEX, ANIM_ENGINE_INDEX } = Slot137Constants;

class RowParams extends StandardSlotParams {
  override lineCount = 1;
}

export class Slot137SwitchConfig implements ISlotModeSwitchConfig {
  readonly regularSlotMode = 0;
  readonly freeSpinSlotMode = 0;
  readonly respinSlotMode = 1;
}

/** Shows the current answer over the reels, for what plays above everything that lies on them. */
export class Slot137AnimReelEngine extends SlotComponentBase implements IAnimReelEngine, IRunnableSlotComponent {
  override initialize() {
    this.engine.active = false;
  }
  async run(_token: CancellationToken) {
    const { reelEngines } = this.machineEnvironment;
    this.engine.setIcons(this.engine.iconsOf(this.currentResponse));
    const haveReSpinsEnded = !!this.previousResponse?.reSpinCount && !this.currentResponse.reSpinCount;
    const regular = reelEngines[REGULAR_ENGINE_INDEX]!;
    if (haveReSpinsEnded) regular.setIcons(regular.iconsOf(this.currentResponse));
  }
  enableAnimEngine() {
    return new FuncIntervalAction(() => this.show(true));
  }
  disableAnimEngine() {
    return new FuncIntervalAction(() => this.show(false));
  }

  private get engine() {
    return this.machineEnvironment.reelEngines[ANIM_ENGINE_INDEX]!;
  }
  /** Only the icons that play are seen. */
  private show(isShown: boolean) {
    if (!isShown) this.engine.stopAllAnimations();
    this.engine.animIconRenderObject.node.visible = isShown;
  }
}

/** All lines blink while the icons rest, and then each line has its turn. A win without a pay line has been shown before. */
export class Slot137WinLinesAnimationBuilder extends WinLinesAnimationBuilder {
  protected override build() {
    return this.winLines.some(({ lineIndex }) => lineIndex) ? super.build() : new EmptyIntervalAction();
  }
  protected override allLineBlinkAction(isGeneralBlink = true) {
    const { engine, lineRenderer, config } = this;
    return new Slot137AllLinesBlinkAction(engine, this.getColoringLines(), lineRenderer, config, isGeneralBlink);
  }
}

/**
 * Registers the engines of `Slot137Constants`, and the switcher between the regular ones and those of the re-spins. The
 * machine's scene has `slot137ReelHolders`, and its list `SwitcherInitComponent` and `Slot137AnimReelEngine`.
 */
export function registerSlot137Reels(builder: ContainerBuilder, regular: new () => StandardSlotParams) {
  builder.register(IMultiEngineSlotParams, () => ({
    params: [new regular(), new RowParams(), new RowParams(), new RowParams(), new StandardSlotParams()],
    reelMappings: [0, 0, 1, 2, 0].map((line) => ({ reel: 0, line })),
  }));
  builder.registerType(MultiEngineReelEngineComponent).as(ReelEngineComponentBase);
  builder.registerType(Slot137SwitchConfig).asSelf().as(ISlotModeSwitchConfig);
  builder.registerType(RespinSlotSwitcherBase, ANIM_ENGINE_INDEX, REGULAR_ENGINE_INDEX).as(ISlotSwitcher);
  builder.registerType(Slot137AnimReelEngine).asSelf().as(IAnimReelEngine);
  builder.registerType(CellEngineLineIcons, ANIM_ENGINE_INDEX).as(ILineIcons);
}
