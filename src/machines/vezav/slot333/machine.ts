import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import type { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { int, list } from '#core/records/fields';
import { registerExternalBonusGames } from '../../bonus/external/BonusGameController';
import { bonus333 } from '../../bonus/further/bonus333';
import * as kit from '../../kit';
import * as reels from './reels';
import * as reSpins from './reSpins';
import { slot333Chips, slot333JackpotChips, slot333Pots, slot333Scene } from './Slot333.scene';

const { STOP, SCATTER, FREE_SPIN, FREE_SPIN_RECOVERY, END_OF_FREE_SPINS } = kit.GameStateMachineStates;
const SLOT_STOP = 'SLOT_STOP';
const scatterIcon = 1;

export class Slot333ChipIconsConfig implements kit.IMachineConfigSection, kit.IChipIconIds {
  chipIconIds = list(int, slot333Chips);
  jackpotChipIconIds = list(int, slot333JackpotChips);
}

export class Slot333SlotParams extends kit.StandardSlotParams {
  override bonusIcons = [new kit.IconDescr(10)];
  override isCustomFreeSpinsCounter = true;
}

/** The machine counts its free spins by itself. */
export class FooterWithoutFreeSpinCounter extends kit.FreeSpinCounterFooter {
  override toIdleSpin() {
    if (this.slotFooter) super.toIdleSpin();
  }
}
export class Slot333FreeSpinsCounterObjectProvider implements kit.IFreeSpinsCounterObjectProvider {
  private readonly nodes = kit.slotNodes(slot333Scene);

  getCounterObject() {
    return this.nodes.fs_counter;
  }
}
class ShowCounterWorker extends kit.workerOn(kit.IFreeSpinsCounterController, (counter) => {
  counter.setStartFreeSpins();
  counter.setShowState();
}) {}
class UpdateCounterWorker extends kit.workerOn(kit.IFreeSpinsCounterController, (counter) =>
  counter.updateCurrentFreeSpins(),
) {}
class HideCounterWorker extends kit.workerOn(kit.IFreeSpinsCounterController, (counter) => counter.setDefaultState()) {}

/** The number of free spins that the last spin has won. */
export class Slot333FreeSpinsCalculator implements kit.IFreeSpinsCalculator {
  private readonly responses = inject(kit.IResponseProvider);

  getFreeSpinsQuantity() {
    const { current, previous } = this.responses;
    const won = current.freeSpins.count - kit.SpinResponseTools.getFreeSpinsBefore(current, previous);
    if (won <= 1) return 0;
    return current.totalFreeSpins > current.freeSpins.count && !current.isBonus ? won + 1 : won;
  }
}

/** The icons of a bonus sound as in regular spins, also when a free spin has brought them. */
export class Slot333BonusComponent extends kit.BonusComponent {
  private readonly regularSounds = inject(kit.ISoundModelProvider, kit.ReelSoundModelType.REGULAR);

  protected override createBonusAnimation(response: kit.SpinResponse) {
    const winSound = this.regularSounds.getSoundModel().getWinSound();
    return this.overWins(response, (win) => new kit.BonusLinesAnimation({ ...win, winSound }));
  }
}

export class Slot333JackpotPanelModule extends kit.JackpotPanelModule {
  constructor() {
    super(slot333Pots);
  }
}

export class Slot333Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot333SlotParams;

  protected override registerConfiguration(builder: ContainerBuilder) {
    this.section(builder, kit.Slot326BaseConfig);
    this.section(builder, kit.Slot326ReSpinsConfig);
    this.section(builder, Slot333ChipIconsConfig);
    builder.register(kit.IChipIconIds, (scope) => scope.resolve(Slot333ChipIconsConfig));
    this.section(builder, reels.Slot333FakeReelsConfig);
    this.section(builder, reels.Slot333AnticipationSpinConfig, kit.IAnticipationSpinConfig);
    builder.registerType(kit.FooterComponent, FooterWithoutFreeSpinCounter).as(kit.FreeSpinsFooterController);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new Slot333JackpotPanelModule());
  }

  protected override registerBonus(builder: ContainerBuilder) {
    builder.registerType(Slot333BonusComponent).as(kit.BonusComponent);
    builder.registerModule(new kit.ExternalBonusGameModule(bonus333.type));
    registerExternalBonusGames(builder, bonus333);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    const chipsIn = (scope: ILifetimeScope) => scope.resolve(kit.IChipIconIds).chipIconIds;
    builder.register(
      kit.IconAnimationsComponent,
      (scope) => new kit.IconAnimationsComponent([scatterIcon, ...chipsIn(scope)], 'anim', ['anticipation']),
    );
    const { Slot333LandingAnimatorComponent, Slot333LandingAnimator } = reels;
    const landing = (count: number, most: number, icons: readonly number[]) => {
      const mostByReel = Array<number>(5).fill(most);
      return new Slot333LandingAnimatorComponent(Slot333LandingAnimator, [0], false, count, mostByReel, icons);
    };
    builder.register(kit.ILandingCalculatorFactory, () => landing(3, 1, [scatterIcon]));
    builder.register(kit.ILandingCalculatorFactory, (scope) => landing(6, 3, chipsIn(scope)));
    builder.registerModule(new kit.AnticipationModule());
    builder.registerType(reels.Slot333AnticipatorCalculator).as(kit.IAnticipatorCalculator);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    builder.registerType(kit.DefaultCashIconsController).as(kit.ICashIconsController);
    builder.registerType(kit.Slot326ChipIconsComponent).as(kit.ISlotComponent);
  }

  protected override registerExtraFreeSpins(builder: ContainerBuilder) {
    builder.registerModule(new kit.FreeSpinPopupsCommonModule());
    builder.registerModule(new kit.SeparateFreeSpinPopupsModule());
    builder.registerType(Slot333FreeSpinsCalculator).as(kit.IFreeSpinsCalculator);
    builder.registerType(Slot333FreeSpinsCounterObjectProvider).as(kit.IFreeSpinsCounterObjectProvider);
    builder.registerType(kit.Slot286FreeSpinsCounterController).as(kit.IFreeSpinsCounterController);
  }

  protected override registerWorkers(builder: ContainerBuilder) {
    builder
      .register(kit.IWorker, (scope) =>
        scope.create(
          reels.Slot333SlotStopWorker,
          scope.resolve(kit.ISoundModelProvider, kit.ReelSoundModelType.REGULAR),
        ),
      )
      .keyed(kit.IWorker, SLOT_STOP);
    const { IS_FREE_SPINS } = kit.ConditionConstants;
    const begin = kit.inSequence(kit.FreeSpinsStartPopupWorker, ShowCounterWorker);
    kit.showInStates(builder, {
      [STOP]: [SLOT_STOP, kit.MysteryWorker, kit.FakeReelsUpdateWorker],
      [SCATTER]: [kit.onCondition(IS_FREE_SPINS, begin)],
      [FREE_SPIN_RECOVERY]: [ShowCounterWorker],
      [FREE_SPIN]: [UpdateCounterWorker],
      [END_OF_FREE_SPINS]: [kit.FreeSpinsEndPopupWorker, HideCounterWorker],
    });
  }

  protected override registerSlotSpecificModule(builder: ContainerBuilder) {
    builder.registerModule(new kit.BoardsModule(reSpins.Slot333ReSpinsController));
    builder.registerType(kit.LateReSpinsWinMessageComponent).as(kit.WinMessageComponent);
    this.registerFakeReels(builder);
    const { IS_FREE_SPINS } = kit.ConditionConstants;
    const { Slot333RespinsStartWorker: start, Slot333FooterRespinsStartWorker: startWithFooter } = reSpins;
    kit.replaceInStates(builder, {
      BeginRespins: [
        kit.ShiningChipsWorker,
        kit.ReSpinsPreProcessWorker,
        kit.onCondition(IS_FREE_SPINS, start, startWithFooter),
      ],
      RespinsRecovery: [reSpins.Slot333RespinsRestoreWorker],
      EndOfRespins: [kit.ReSpinsProcessWorker, kit.ReSpinsEndWorker, kit.FakeReelsUpdateWorker],
    });
  }

  protected registerFakeReels(builder: ContainerBuilder) {
    const regularIcons = [3, 4, 5, 6, 7, 8, 9];
    builder.register(kit.IMysteryReplacer, (scope) =>
      scope.create(kit.ReelMysteryReplacer, scope.resolve(reels.Slot333FakeReelsConfig).mysteryIconId),
    );
    builder.registerType(kit.RandomMysteryIconProvider, regularIcons).as(kit.IMysteryIconProvider);
    builder.registerType(reels.Slot333MysteryFakeReelsProvider).as(kit.IFakeReelsProvider);
    builder.registerType(kit.MultiEngineFakeReelsController).as(kit.IFakeReelsController);
    builder.registerType(kit.DefaultConfigReelsPreparer).as(kit.IConfigReelsPreparer);
    builder.registerType(kit.MysteryRecoveryComponent).as(kit.ISlotComponent);
  }
}

export class Slot333Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    const list = kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .removeComponent(kit.FreeSpinsStartPopupComponent)
      .replaceComponent(kit.RandomIconsComponent, reels.Slot333RandomIconsComponent)
      .addComponent(kit.DefaultReelEngineSelector, [0])
      .addComponents(
        kit.SwitcherInitComponent,
        reels.Slot333IconsOrderComponent,
        kit.AnticipationComponent,
        kit.TooltipButtonComponent,
        kit.RandomWinSoundComponent,
      );
    kit.SlotComponentsExtensions.addDefaultJackpotComponents(list);
  }
}

export const machine: kit.Machine = { module: Slot333Module, bootstrapper: Slot333Bootstrapper };
