import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { Random } from '#core/Random';
import type { ButtonNode } from '#engine/nodes/ButtonNode';
import type { ControlNode } from '#engine/nodes/ControlNode';
import { ParallelInterval } from '#engine/scene/actions/ParallelInterval';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { WonJackpotsProvider } from '../../framework/components/jackpots/JackpotPanelDataProvider';
import { JackpotPanelModule } from '../../framework/components/jackpots/JackpotPanelModule';
import { JackpotWinComponent } from '../../framework/components/jackpots/panelComponents';
import { InfoTooltipComponent } from '../../framework/components/tooltips/tooltipComponents';
import { asRows } from '../../framework/core/answers/iconMatrices';
import type { SpinResponse } from '../../framework/core/answers/SpinResponse';
import { StartGameResponse } from '../../framework/core/answers/StartGameResponse';
import { FooterType, StandardSlotParams } from '../../framework/core/config/StandardSlotParams';
import type { Machine } from '../../framework/core/game/Machine';
import { StartGameResponseDto } from '../../framework/net/api/gameRecords';
import { DefaultStartGameResponseConverter } from '../../framework/net/conversion/converters';
import { DefaultProviderFactory } from '../../framework/net/conversion/DefaultResponseProviderRegistrar';
import { IProviderFactory } from '../../framework/net/conversion/ProviderFactory';
import { DefaultReelEngineSelector } from '../../framework/reels/components/engineComponents';
import { RandomIconsComponent } from '../../framework/reels/components/RandomIconsComponent';
import {
  MultiEngineReelEngineComponent,
  ReelEngineComponentBase,
} from '../../framework/reels/components/ReelEngineComponentBase';
import type { IReelsSoundModel } from '../../framework/reels/sounds/ReelsSoundModel';
import { IDenominationHelper } from '../../framework/wins/extraWins/DefaultDenominationPaytables';
import { LitCell } from '../../framework/wins/lines/ColoringLine';
import { blinkLines } from '../../framework/wins/presentation/blinkActions';
import { payLinesOf } from '../../framework/wins/presentation/winCells';
import { RandomWinSoundComponent } from '../../framework/wins/sounds/winSounds';
import type { EngineWin } from '../../framework/wins/spins/EngineActions';
import { RegularSpinComponent } from '../../framework/wins/spins/RegularSpinComponent';
import { SlotComponentsExtensions } from '../common/assembly/SlotComponentsExtensions';
import { StandardSlotBootstrapper } from '../common/assembly/StandardSlotBootstrapper';
import { StandardSlotModule } from '../common/assembly/StandardSlotModule';
import { FreeSpinsReelsComponent } from '../common/FreeSpinsReelsComponent';
import { slot125Jackpots } from './Slot125.scene';
import { Slot125DenominationPanelComponent } from './Slot125DenominationPanelComponent';
import { Slot125InfoTooltip } from './Slot125InfoTooltip';
import { Slot125JackpotPanelComponent, Slot125WonJackpotsProvider } from './Slot125JackpotPanelComponent';
import { Slot125DenominationHelper, Slot125SlotConfig } from './Slot125SlotConfig';
import { Slot125AllLinesWinScaleAction, Slot125WinScaleAction } from './winActions';

const jackpotProgressiveIds = slot125Jackpots.map((_, id) => id + 1);

export class Slot125SlotParams extends StandardSlotParams {
  override footerType = FooterType.BigButtons;
}

const drawIcon = (random: Random, icons: readonly number[]) => icons[random.next(icons.length)]!;

/** On the first visit the reels show icons of the configuration. */
export class Slot125StartGameResponseConverter extends DefaultStartGameResponseConverter {
  private readonly random = new Random();

  constructor(private readonly slotConfig: () => Slot125SlotConfig) {
    super();
  }

  override map(source: StartGameResponseDto, model: StartGameResponse) {
    super.map(source, model);
    const { reelCount, lineCount } = new Slot125SlotParams();
    const icons = this.slotConfig().regularSpinFakeIcons;
    model.initialReels ??= asRows(
      Array.from({ length: lineCount }, () => Array.from({ length: reelCount }, () => drawIcon(this.random, icons))),
    );
  }
}

export class Slot125ProviderFactory extends DefaultProviderFactory {
  constructor() {
    super();
    const converter = new Slot125StartGameResponseConverter(inject.lazy(Slot125SlotConfig));
    this.register(StartGameResponseDto, StartGameResponse, converter);
  }
}

export class Slot125RandomIconsComponent extends RandomIconsComponent {
  private readonly slotConfig = inject(Slot125SlotConfig);

  protected override getIconsRandomFunc(engineIndex: number) {
    const { regularSpinFakeIcons, freeSpinsFakeIcons } = this.slotConfig;
    return () => drawIcon(this.random, engineIndex ? freeSpinsFakeIcons : regularSpinFakeIcons);
  }
}

export class Slot125TooltipComponent extends InfoTooltipComponent {
  private readonly denominationPanel = inject(Slot125DenominationPanelComponent);

  protected override createTooltip(tooltip: ControlNode, button: ButtonNode | undefined) {
    const { game } = this.machineEnvironment;
    return new Slot125InfoTooltip(game, tooltip, button, this.touchAreaProvider.touchArea, this.denominationPanel);
  }
}

/** These reels carry no low icons. */
export class Slot125FreeSpinReelsComponent extends FreeSpinsReelsComponent {}

/** Wins are shown by their icons, whose cells are lit meanwhile. */
export class Slot125RegularSpinComponent extends RegularSpinComponent {
  protected override createLineAnimation(response: SpinResponse, sounds: IReelsSoundModel) {
    return this.overWins(response, (win) => this.createScaleAction(win, sounds, Slot125AllLinesWinScaleAction));
  }
  protected override createAutoSpinsLineAnimation(response: SpinResponse, sounds: IReelsSoundModel) {
    return this.overWins(response, (win) => this.createScaleAction(win, sounds, Slot125WinScaleAction));
  }

  private createScaleAction(win: EngineWin, sounds: IReelsSoundModel, type: typeof Slot125WinScaleAction) {
    const { engine, winLines, viewReels, config } = win;
    const turns = type === Slot125WinScaleAction && winLines.length ? [winLines] : winLines.map((line) => [line]);
    return new ParallelInterval([
      new type(engine, winLines, viewReels, config, sounds.getWinSound()),
      new SequenceInterval(turns.map((lines) => this.lightLines(win, lines))),
    ]);
  }
  private lightLines({ lineModel, lineRenderer, config }: EngineWin, lines: EngineWin['winLines']) {
    const cells = new Set(lines.flatMap(({ iconsIndexes }) => iconsIndexes));
    const lit = [...cells].map((position) => new LitCell(lineModel.getSymbolBoundLine(position)));
    const { blinkDuration, blinkIterations } = config;
    return blinkLines(lineRenderer, [...lit, ...payLinesOf(lines, lineModel)], blinkDuration, blinkIterations);
  }
}

export class Slot125Module extends StandardSlotModule {
  protected override readonly slotParams = Slot125SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot125SlotConfig);
    builder.registerType(Slot125DenominationHelper).asSelf().as(IDenominationHelper);
    builder.registerType(MultiEngineReelEngineComponent).as(ReelEngineComponentBase);
    builder.registerType(Slot125RandomIconsComponent).as(RandomIconsComponent);
  }
  protected override registerNetApi(builder: ContainerBuilder) {
    builder.registerType(Slot125ProviderFactory).as(IProviderFactory);
  }
  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new JackpotPanelModule(slot125Jackpots, jackpotProgressiveIds));
    builder.registerType(Slot125WonJackpotsProvider).as(WonJackpotsProvider);
  }
  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot125RegularSpinComponent).as(RegularSpinComponent);
  }
}

export class Slot125Bootstrapper extends StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .addComponent(DefaultReelEngineSelector, [0])
      .addComponents(Slot125FreeSpinReelsComponent, JackpotWinComponent)
      .addComponent(Slot125JackpotPanelComponent, [jackpotProgressiveIds])
      .addComponents(Slot125DenominationPanelComponent, Slot125TooltipComponent, RandomWinSoundComponent);
  }
}

export const machine: Machine = { module: Slot125Module, bootstrapper: Slot125Bootstrapper };
