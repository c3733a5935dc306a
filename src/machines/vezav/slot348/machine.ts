import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import * as kit from '../../kit';
import { FreeSpinsReSpinsCounter, Slot348Footer } from './counter';
import * as freeSpins from './freeSpins';
import * as icons from './icons';
import { Slot348BackgroundSoundsComponent, Slot348ReSpinsModule } from './reSpins';
import { Slot348IconsConfig, slot348PotNames } from './Slot348Config';

const States = kit.GameStateMachineStates;
const { wildIconId, cashIconsIds, reSpinEmptyIconId } = new Slot348IconsConfig();

export class Slot348SlotParams extends kit.StandardSlotParams {
  override wildIcons = [2, wildIconId].map((id) => new kit.IconDescr(id));
}

export class Slot348Module extends kit.StandardSlotModule {
  protected override readonly slotParams = Slot348SlotParams;

  override load(builder: ContainerBuilder) {
    super.load(builder);
    builder.registerModule(new kit.FreeSpinsModule());
    builder.registerModule(new Slot348ReSpinsModule());
    this.registerBeginFreeSpins(builder);
    this.registerWalkingIcons(builder);
    this.registerFooter(builder);
    this.registerSounds(builder);
  }

  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(kit.MaxLinesBetManager).as(kit.GameFeatureManager);
  }

  protected override registerNetApi(builder: ContainerBuilder) {
    builder.registerType(icons.Slot348ReSpinIconsModifier).as(kit.IStartGameMappingModifier);
  }

  protected override registerCashIcons(builder: ContainerBuilder) {
    builder
      .registerType(icons.Slot348CashIconsController)
      .as(kit.ICashIconsController)
      .as(kit.ITypedCashIconsController);
    builder.registerType(icons.Slot348RandomIconsComponent).as(kit.RandomIconsComponent);
    builder.registerType(icons.Slot348ReelEngineComponent).as(kit.ReelEngineComponentBase);
    builder.registerType(kit.MultiEngineFakeReelsProvider).as(kit.IFakeReelsProvider);
  }

  protected override registerJackpots(builder: ContainerBuilder) {
    builder.registerModule(new kit.JackpotPanelModule(slot348PotNames));
    kit.showInState(builder, States.STOP, icons.Slot348JackpotIconsWorker);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    kit.registerLandingIcons(builder, { Scatter: [1] });
    builder.registerModule(new kit.AnticipationModule());
  }

  protected registerBeginFreeSpins(builder: ContainerBuilder) {
    const begin = kit.TransitionIndex.create(States.SCATTER, States.FREE_SPIN, kit.ScatterToFreeSpin);
    this.worker(builder, 'BEGIN_FREE_SPINS', freeSpins.Slot348BeginFreeSpinsWorker, begin);
    kit.replaceInStates(builder, {
      [States.FREE_SPIN_RECOVERY]: [freeSpins.Slot348BeginFreeSpinsWorker],
      [States.END_OF_FREE_SPINS]: [freeSpins.Slot348EndFreeSpinsWorker],
    });
  }

  protected registerWalkingIcons(builder: ContainerBuilder) {
    builder.registerModule(new kit.WalkingIconsModule());
    builder.registerType(kit.StickWalkingIconsStateController).as(kit.IStateMachineStateController);
    builder.registerType(freeSpins.Slot348ConditionRegistrar).as(kit.IConditionRegistrar);
    builder.registerType(freeSpins.Slot348WalkingIconDataProvider).as(kit.IWalkingIconDataProvider);
    builder.registerType(freeSpins.Slot348WalkingIconsView).as(kit.IWalkingIconsView);
    builder.register(
      kit.IWalkingIconsController,
      () => new kit.Slot261BlockFooterDecorator(new kit.WalkingIconsController()),
    );
  }

  protected registerSounds(builder: ContainerBuilder) {
    builder.registerType(kit.ReelSoundModelsComponent, '_2');
  }

  protected registerFooter(builder: ContainerBuilder) {
    builder.registerType(freeSpins.Slot348WinMessageComponent).as(kit.WinMessageComponent);
    builder.registerType(FreeSpinsReSpinsCounter).asSelf().as(kit.RespinCounterPanelComponent);
    builder.registerType(kit.FooterComponent, Slot348Footer).as(kit.FreeSpinsFooterController);
  }
}

export class Slot348Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    const list = kit.SlotComponentsExtensions.applyCommonStart(this.withCommonEdits())
      .addComponent(kit.DefaultReelEngineSelector, [0])
      .addComponents(
        kit.SwitcherInitComponent,
        kit.AnticipationComponent,
        kit.InfoTooltipComponent,
        icons.Slot348CashIconsComponent,
        freeSpins.Slot348WalkingIconsComponent,
        kit.RandomWinSoundComponent,
        Slot348BackgroundSoundsComponent,
      )
      .addComponent(kit.FullReelsComponent, [cashIconsIds, reSpinEmptyIconId]);
    kit.SlotComponentsExtensions.addDefaultJackpotComponents(list);
  }
}

export const machine: kit.Machine = { module: Slot348Module, bootstrapper: Slot348Bootstrapper };
