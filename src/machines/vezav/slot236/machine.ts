import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import * as kit from '../../kit';
import { Slot236LandingAnimator, Slot236LandingAnimatorComponent } from './landing';
import { Slot236EventsFreeSpinsEnd, Slot236ListenersBuilder } from './listeners';
import { Slot236OverlayEntitiesController, Slot236RandomWildsComponent } from './randomWilds';
import { slot236Scene } from './Slot236.scene';

/** The symbols that stand in stacks. */
const landingIcons = [2, 3, 4];

export class Slot236RandomWildLineAction extends kit.SingleWinLineAction {}
export class Slot236RandomWildLineSoundAction extends kit.IconBatchSoundAction {}

export class Slot236WinLinesAnimationBuilder extends kit.WinLinesAnimationBuilder {
  protected override readonly lineActionType = Slot236RandomWildLineAction;
  protected override readonly soundActionType = Slot236RandomWildLineSoundAction;

  /** A wild that has flown in counts in the place of the icon below it. */
  protected override getDrawId(reel: number, line: number) {
    const wild = kit.StickyWildEntityManager.getStickyIconEntity(this.win.engine, reel, line);
    if (!wild) return super.getDrawId(reel, line);
    return wild.getInt(this.win.engine.entitiesEngine.getComponentIndex(kit.ComponentNames.DRAWABLE_INDEX));
  }
}

export class Slot236RegularSpinComponent extends kit.RegularSpinComponent {
  protected override readonly linesAnimationType = Slot236WinLinesAnimationBuilder;
}

/** Tells the win when the random wilds have settled. */
export class Slot236WinMessageSender extends kit.WinMessageComponent implements kit.IRunnableSlotComponent {
  protected override subscribeWinAmount() {}

  async run(_token: CancellationToken) {
    this.sendWinMessage(this.currentResponse, this.previousResponse);
  }
}

/** Free spins begin without a popup, so the scene announces them. */
export class Slot236FreeSpinsPopupComponent extends kit.FreeSpinsStartPopupComponent {
  private readonly nodes = kit.slotNodes(slot236Scene);

  protected override processAfterStartFreeSpinPopupClosed() {
    super.processAfterStartFreeSpinPopupClosed();
    this.nodes.free_spins_call.postStateMachineEvent(this.currentResponse.currentFreeSpins ? 'more' : 'show');
  }

  protected override async onEndFreeSpinPopup(response: kit.SpinResponse) {
    const { eventAggregator, cancellationTokenSource } = this.machineEnvironment;
    const { totalFreeSpins, freeSpinsAmount, increasingFreeSpinMultiplier } = response;
    const message = new Slot236EventsFreeSpinsEnd(totalFreeSpins, freeSpinsAmount, increasingFreeSpinMultiplier || 1);
    await kit.sendAndWaitAsync(eventAggregator, message, cancellationTokenSource.token);
  }
}

export class Slot236Module extends kit.StandardSlotModule {
  protected override registerConfiguration(builder: ContainerBuilder) {
    builder.registerType(Slot236WinMessageSender).as(kit.WinMessageComponent);
    builder.registerType(Slot236OverlayEntitiesController).asSelf().as(kit.ILineIcons);
    builder.registerType(Slot236ListenersBuilder).as(kit.SlotListenersBuilder);
  }

  protected override registerScatter(builder: ContainerBuilder) {
    builder.registerType(Slot236FreeSpinsPopupComponent).as(kit.FreeSpinsStartPopupComponent);
  }

  protected override registerAnimationComponents(builder: ContainerBuilder) {
    builder.registerType(Slot236RegularSpinComponent).as(kit.RegularSpinComponent);
    builder.registerType(kit.IconsDrawOrderComponent, [1]);
  }

  protected override registerLandingAnimation(builder: ContainerBuilder) {
    builder.registerType(kit.IconAnimationsComponent, [1, ...landingIcons], 'anim', [kit.LANDING_ANIMATION]);
    builder
      .registerType(kit.BaseLandingAnimatorComponent, kit.ConditionalLandingAnimator, false, [1])
      .as(kit.ILandingCalculatorFactory);
    builder
      .registerType(Slot236LandingAnimatorComponent, Slot236LandingAnimator, false, landingIcons)
      .as(kit.ILandingCalculatorFactory);
  }
}

export class Slot236Bootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .removeComponent(kit.WildActivatorComponent)
      .addComponents(
        kit.StartPopupComponent,
        kit.TooltipButtonComponent,
        kit.IconAnimationsComponent,
        kit.LandingAnimatorsComponent,
        kit.IconsDrawOrderComponent,
        kit.FooterTotalWinComponent,
        kit.RandomWinSoundComponent,
        kit.FreeSpinSoundSwitcher,
      )
      .insertBefore(Slot236RandomWildsComponent, kit.SpinResultTailComponent)
      .moveAfter(kit.WinMessageComponent, Slot236RandomWildsComponent);
  }
}

export const machine: kit.Machine = { module: Slot236Module, bootstrapper: Slot236Bootstrapper };
