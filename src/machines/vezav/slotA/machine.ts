import * as kit from '../../kit';
import { slotAScene } from './SlotA.scene';

export class SlotASlotParams extends kit.StandardSlotParams {
  override wildIcons = [new kit.IconDescr(2), new kit.IconDescr(11)];
}

/** Clouds pass over the reels while these stop on a shower of wilds. */
export class SlotACloudsComponent extends kit.SlotComponentBase {
  private readonly nodes = kit.slotNodes(slotAScene);

  override subscribe() {
    this.gameStateMachine.makeRequest.paramedEntered.add(({ viewReels }) => {
      if (kit.iconsOnReels(viewReels, [11]).length) this.nodes.rain.postStateMachineEvent('rain');
    }, this);
    this.gameStateMachine.stop.exited.add(() => this.nodes.rain.postStateMachineEvent('default'), this);
  }
}

export class SlotAModule extends kit.StandardSlotModule {
  protected override readonly slotParams = SlotASlotParams;
}

export class SlotABootstrapper extends kit.StandardSlotBootstrapper {
  override addComponentsInternal() {
    super.addComponentsInternal();
    this.bootstrapper
      .replaceComponent(kit.WildActivatorComponent, kit.WildActivatorSubstituteComponent)
      .moveBefore(kit.FreeSpinsFooterController, kit.FooterEventsComponent)
      .insertAfter(SlotACloudsComponent, kit.FeatureAnchorComponent);
  }
}

export const machine: kit.Machine = { module: SlotAModule, bootstrapper: SlotABootstrapper };
