import { ui } from '#app/ui/controls/ui';
import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { Random } from '#core/Random';
import type { ButtonNode } from '#engine/nodes/ButtonNode';
import type { ControlNode } from '#engine/nodes/ControlNode';
import * as kit from '../../kit';
import { slot125JackpotPopup, slot125Jackpots } from './Slot125.scene';
import { Slot125DenominationPanelComponent } from './Slot125DenominationPanelComponent';
import { Slot125InfoTooltip } from './Slot125InfoTooltip';
import { Slot125JackpotPanelComponent } from './Slot125JackpotPanelComponent';
import { Slot125DenominationHelper, Slot125SlotConfig } from './Slot125SlotConfig';
import { Slot125AllLinesWinScaleAction, Slot125WinScaleAction } from './winActions';

const jackpotProgressiveIds = slot125Jackpots.map((_, id) => id + 1);

export class Slot125JackpotPopup extends ui(kit.QueuedJackpotPopup, slot125JackpotPopup) {}

export class Slot125SlotParams extends kit.StandardSlotParams {
  override footerType = kit.FooterType.BigButtons;
}

const drawIcon = (random: Random, icons: readonly number[]) => icons[random.next(icons.length)]!;

/** On the first visit the reels show icons of the configuration. */
export class Slot125StartGameResponseConverter extends kit.DefaultStartGameResponseConverter {
  private readonly random = new Random();

  constructor(private readonly slotConfig: () => Slot125SlotConfig) {
    super();
  }

  override map(source: kit.StartGameResponseDto, model: kit.StartGameResponse) {
    super.map(source, model);
    const { reelCount, lineCount } = new Slot125SlotParams();
    const icons = this.slotConfig().regularSpinFakeIcons;
    model.initialReels ??= kit.asRows(
      Array.from({ length: lineCount }, () => Array.from({ length: reelCount }, () => drawIcon(this.random, icons))),
    );
  }
}

export class Slot125ProviderFactory extends kit.DefaultProviderFactory {
  constructor() {
    super();
    const converter = new Slot125StartGameResponseConverter(inject.lazy(Slot125SlotConfig));
    this.register(kit.StartGameResponseDto, kit.StartGameResponse, converter);
  }
}

export class Slot125RandomIconsComponent extends kit.RandomIconsComponent {
  private readonly slotConfig = inject(Slot125SlotConfig);

  protected override getIconsRandomFunc(engineIndex: number) {
    const { regularSpinFakeIcons, freeSpinsFakeIcons } = this.slotConfig;
    return () => drawIcon(this.random, engineIndex ? freeSpinsFakeIcons : regularSpinFakeIcons);
  }
}

export class Slot125TooltipComponent extends kit.InfoTooltipComponent {
  private readonly denominationPanel = inject(Slot125DenominationPanelComponent);

  protected override createTooltip(tooltip: ControlNode, button: ButtonNode | undefined) {
    const { game } = this.machineEnvironment;
    return new Slot125InfoTooltip(game, tooltip, button, this.touchAreaProvider.touchArea, this.denominationPanel);
  }
}

/** These reels carry no low icons. */
export class Slot125FreeSpinReelsComponent extends kit.FreeSpinsReelsComponent {}

export class Slot125RegularSpinComponent extends kit.RegularSpinComponent {
  protected override createLineAnimation(response: kit.SpinResponse, sounds: kit.IReelsSoundModel) {
    const winSound = sounds.getWinSound();
    return this.overWins(response, (win) => new Slot125AllLinesWinScaleAction({ ...win, winSound }));
  }

  protected override createAutoSpinsLineAnimation(response: kit.SpinResponse, sounds: kit.IReelsSoundModel) {
    const winSound = sounds.getWinSound();
    return this.overWins(response, (win) => new Slot125WinScaleAction({ ...win, winSound }));
  }
}

export class Slot125Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot125SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, Slot125SlotConfig, kit.PooledJackpotsConfig);
    builder.registerType(Slot125DenominationHelper).asSelf().as(kit.IDenominationHelper);
    builder.registerType(kit.MultiEngineReelEngineComponent).as(kit.ReelEngineComponentBase);
    builder.registerType(Slot125RandomIconsComponent).as(kit.RandomIconsComponent);
  }

  protected override registerNetApi(builder: ContainerBuilder) {
    builder.registerType(Slot125ProviderFactory).as(kit.IProviderFactory);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(slot125Jackpots, jackpotProgressiveIds));
    builder.registerType(kit.PooledWonJackpotsProvider).as(kit.WonJackpotsProvider);
    builder.register(kit.IJackpotPopupFactorySelector, (scope) => ({
      createPopupAsync: (popupType, token) =>
        scope.create(kit.JackpotPopupFactory, popupType, Slot125JackpotPopup).createPopupAsync(token),
    }));
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot125RegularSpinComponent).as(kit.RegularSpinComponent);
  }
}

export class Slot125Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .addComponent(kit.DefaultReelEngineSelector, [0])
      .addComponents(Slot125FreeSpinReelsComponent, kit.JackpotWinComponent)
      .addComponent(Slot125JackpotPanelComponent, [jackpotProgressiveIds])
      .addComponents(Slot125DenominationPanelComponent, Slot125TooltipComponent, kit.RandomWinSoundComponent);
  }
}

export const machine: kit.Machine = { module: Slot125Module, bootstrapper: Slot125Bootstrapper };
